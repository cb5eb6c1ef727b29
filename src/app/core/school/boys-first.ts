import { Code, Row } from '../http/envelope';

/** Servers say it in words or as a code. */
export function genderOf(gender: Code): 'boy' | 'girl' | undefined {
  const text = String(gender ?? '').trim();
  return ['1', 'Male'].includes(text) ? 'boy' : ['2', 'Female'].includes(text) ? 'girl' : undefined;
}

/** Boys by name, then girls by name, then everybody else. Capitals sort before small letters. */
export function boysThenGirls<T extends Row>(pupils: readonly T[], gender = 'gender', name = 'name'): T[] {
  const order = ['boy', 'girl', undefined];
  const place = (pupil: T) => order.indexOf(genderOf(pupil[gender]));
  const nameOf = (pupil: T) => String(pupil[name] ?? '');
  return pupils.toSorted(
    (a, b) => place(a) - place(b) || Number(nameOf(a) > nameOf(b)) - Number(nameOf(a) < nameOf(b)),
  );
}

/** The same without everybody else: they are counted, not listed. */
export function boysFirst<T extends Row>(pupils: readonly T[], gender: string, name: string) {
  const list = boysThenGirls(pupils, gender, name).filter((pupil) => genderOf(pupil[gender]));
  const boys = list.filter((pupil) => genderOf(pupil[gender]) === 'boy').length;
  return { total: pupils.length, boys, girls: list.length - boys, list };
}
