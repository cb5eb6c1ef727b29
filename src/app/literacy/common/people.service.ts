import { inject, Injectable } from '@angular/core';
import { ResponseEnvelope, Row, sameCode } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';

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

  /** When the last save got no answer, looks first whether the person has arrived: then the save carries the id. */
  async add(people: People, record: Row): Promise<ResponseEnvelope | undefined> {
    const arrived = await this.arrived(people, record);
    if (arrived === undefined) return undefined;
    const records = arrived ? { ...record, [people.id]: arrived[people.id] } : record;
    // No more of a person stays on the device than it takes to find them.
    const { school, name, phone, age } = people;
    const sent = Object.fromEntries([school, name, phone, age].map((field) => [field, record[field]]));
    return this.unanswered.send(people.key, sent, () => people.post(records));
  }

  /** The server's row of this new person, null when there is none, undefined when that can't be known. */
  async arrived(people: People, record: Row): Promise<Row | null | undefined> {
    const sent = await this.unanswered.sent<Row>(people.key);
    if (!sent || !isSamePerson(people, sent, record)) return null;
    const rows = await people.listed(sent);
    const isSent = (row: Row) => [people.name, people.phone].every((field) => sameCode(row[field], sent[field]));
    return rows && (rows.findLast(isSent) ?? null);
  }

  settled = (people: People) => this.unanswered.settled(people.key);
}

/** It may have been corrected since. Families share a phone number, so the name must be the same. */
function isSamePerson({ name, phone, age }: People, sent: Row, record: Row): boolean {
  return sameCode(sent[name], record[name]) && [phone, age].some((field) => sameCode(sent[field], record[field]));
}

/** The record as it was changed here, with what another phone has changed on the server since it was opened. */
export function merged(record: Row, opened: Row, stored: Row): Row {
  const isNewer = (field: string) => field in stored && sameCode(record[field], opened[field]);
  const changed = Object.keys(record).filter((field) => isNewer(field) && !sameCode(stored[field], record[field]));
  return { ...record, ...Object.fromEntries(changed.map((field) => [field, stored[field]])) };
}
