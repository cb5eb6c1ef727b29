import { computed } from '@angular/core';
import { Code, sameCode } from '../http/envelope';

/** The same for names that look alike, whatever blanks are in them. */
const nameKey = (name: Code) =>
  String(name ?? '')
    .toLowerCase()
    .replace(/\s+/g, '');

/**
 * Gives the name that a list shows for each of its people. One that somebody else in it has, too, has the person's number
 * behind it, as in "Arun M (4101000012)": take one that people know. Such a name is to be shown or spoken, never sent.
 */
export function distinctNames<T>(list: () => readonly T[], who: (person: T) => [name: Code, number: Code]) {
  const namesakes = computed(() => Map.groupBy(list().map(who), ([name]) => nameKey(name)));
  return (person: T): string => {
    const [name, number] = who(person);
    const text = String(name ?? '');
    // Not the same person, listed twice.
    const isShared = namesakes()
      .get(nameKey(name))
      ?.some(([, other]) => !sameCode(other, number));
    return number && isShared ? `${text} (${number})` : text;
  };
}
