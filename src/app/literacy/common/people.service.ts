import { inject, Injectable } from '@angular/core';
import { ResponseEnvelope, Row, sameCode } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';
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
  /** Where it is remembered what was sent last from a form, while nobody has answered. */
  private readonly places = new WeakMap<Answers, string>();

  /** When the last save got no answer, looks first whether the person has arrived: then the save carries the id. */
  async add(people: People, form: Answers, record: Row): Promise<ResponseEnvelope | undefined> {
    const arrived = await this.arrived(people, form, record);
    if (arrived === undefined) return undefined;
    const id = arrived?.[people.id];
    const records = arrived ? { ...record, [people.id]: id } : record;
    // No more of a person stays on the device than it takes to find them.
    const { school, name, phone, age } = people;
    const sent = Object.fromEntries([school, name, phone, age].map((field) => [field, record[field]]));

    const before = this.places.get(form);
    const place = placeOf(people, record);
    this.places.set(form, place);
    const answer = await this.unanswered.send(place, arrived ? { ...sent, [people.id]: id } : sent, () =>
      people.post(records),
    );
    if (before && before !== place) await this.unanswered.settled(before);
    if (answer) this.places.delete(form);
    return answer;
  }

  /** The server's row of this new person, null when there is none, undefined when that can't be known. */
  async arrived(people: People, form: Answers, record: Row): Promise<Row | null | undefined> {
    const place = this.places.get(form);
    const sent = await this.unanswered.sent<Row>(place ?? placeOf(people, record));
    if (!sent || !isSamePerson(people, sent, record, !!place)) {
      this.places.delete(form); // it is about somebody else now
      return null;
    }
    if (sent[people.id]) return sent;
    const rows = await people.listed(sent);
    const isSent = (row: Row) => [people.name, people.phone].every((field) => sameCode(row[field], sent[field]));
    return rows && (rows.findLast(isSent) ?? null);
  }

  async settled(people: People, form: Answers, record: Row) {
    await this.unanswered.settled(this.places.get(form) ?? placeOf(people, record));
    this.places.delete(form);
  }
}

/** Each has their own: somebody else may be saved before the next try. */
const placeOf = ({ key, name }: People, record: Row) => `${key}/${record[name]}`;

/** In the same form one thing may have been corrected since. Families share a phone number, and some a name. */
function isSamePerson({ name, phone, age }: People, sent: Row, record: Row, isSameForm: boolean): boolean {
  const kept = [name, phone, age].filter((field) => sameCode(sent[field], record[field]));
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
