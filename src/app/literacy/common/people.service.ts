import { inject, Injectable } from '@angular/core';
import { ResponseEnvelope, Row, sameCode } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';
import { dayText } from '../../core/ui/day';
import { Answers } from './question';

/** How one kind of people is saved and found again. */
export interface People {
  /** What `UnansweredService` remembers. */
  key: string;
  /** The fields that hold the server's id, the school, the name, the phone number, and the birthday or age. */
  id: string;
  school: string;
  name: string;
  phone: string;
  age: string;
  /** The server's rows of the record's school, undefined when they can't be had. */
  listed: (record: Row) => Promise<readonly Row[] | undefined>;
  post: (record: Row) => Promise<ResponseEnvelope | undefined>;
}

/** Saves people so that nobody is there twice and nothing of another phone is undone. */
@Injectable({ providedIn: 'root' })
export class PeopleService {
  private readonly unanswered = inject(UnansweredService);
  /** What was sent last from a form and is not settled yet, once it was found on the server with its id. */
  private readonly tries = new WeakMap<Answers, { place: string; found?: Row }>();

  /** When the last save got no answer, looks first whether the person has arrived: then the save carries the id. */
  async add(people: People, form: Answers, record: Row): Promise<ResponseEnvelope | undefined> {
    const arrived = await this.arrived(people, form, record);
    if (arrived === undefined) return undefined;
    const id = arrived && { [people.id]: arrived[people.id] };
    // No more of a person stays on the device than it takes to find them.
    const { school, name, phone, age } = people;
    const sent = { ...Object.fromEntries([school, name, phone, age].map((field) => [field, record[field]])), ...id };

    const before = this.tries.get(form)?.place;
    const place = placeOf(people, record);
    this.tries.set(form, { place, found: id ? sent : undefined });
    const answer = await this.unanswered.send(place, sent, () => people.post({ ...record, ...id }));
    if (before && before !== place) await this.unanswered.settled(before);
    // Whoever is there already stays so when a correction is refused.
    if (answer?.dataStatus || (answer && !id)) this.tries.delete(form);
    return answer;
  }

  /** The server's row of this new person, null when there is none, undefined when that can't be known. */
  async arrived(people: People, form: Answers, record: Row): Promise<Row | null | undefined> {
    const own = this.tries.get(form);
    const sent = own?.found ?? (await this.unanswered.sent<Row>(own?.place ?? placeOf(people, record)));
    if (!sent || !isSamePerson(people, sent, record, !!own)) {
      this.tries.delete(form); // it is about somebody else now
      return null;
    }
    if (sent[people.id]) return sent;
    const rows = await people.listed(sent);
    // Birthdays come back with a time.
    const isSent = (row: Row) =>
      [people.name, people.phone, people.age].every((field) =>
        sameCode(dayText(row[field], 'yyyy-MM-dd'), dayText(sent[field], 'yyyy-MM-dd')),
      );
    return rows && (rows.findLast(isSent) ?? null);
  }

  async settled(people: People, form: Answers, record: Row) {
    await this.unanswered.settled(this.tries.get(form)?.place ?? placeOf(people, record));
    this.tries.delete(form);
  }
}

/** Each has their own: somebody else may be saved before the next try. */
const placeOf = ({ key, name }: People, record: Row) => `${key}/${String(record[name]).toLowerCase()}`;

/** In the same form one thing may have been corrected since. Families share a phone number, and some a name. */
function isSamePerson({ name, phone, age }: People, sent: Row, record: Row, isSameForm: boolean): boolean {
  const text = (row: Row, field: string) => String(row[field] ?? '').toLowerCase();
  const kept = [name, phone, age].filter((field) => sameCode(text(sent, field), text(record, field)));
  return kept.length >= (isSameForm ? 2 : 3);
}

/**
 * The record as it was changed here, with what another phone has changed on the server since. `known` is how it was
 * opened, and what was sent from here without an answer.
 */
export function merged(record: Row, known: readonly Row[], stored: Row): Row {
  const isUntouched = (field: string) => known.every((version) => sameCode(version[field], record[field]));
  const changed = Object.keys(record).filter(
    (field) => field in stored && !sameCode(stored[field], record[field]) && isUntouched(field),
  );
  return { ...record, ...Object.fromEntries(changed.map((field) => [field, stored[field]])) };
}
