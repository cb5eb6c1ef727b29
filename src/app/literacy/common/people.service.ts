import { inject, Injectable } from '@angular/core';
import { OVERTAKEN } from '../../core/feedback/overtaken';
import { Code, ResponseEnvelope, Row, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { UnansweredService } from '../../core/http/unanswered.service';
import { RecordForm } from '../../core/questions/record-form';
import { dayText } from '../../core/ui/day';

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

/** A saved person whose form is open. */
export interface Correction {
  id: Code;
  form: RecordForm;
  /** The record as it was opened, and what was sent since without an answer. */
  known: Row[];
  /** The record as the server has it, in the form's fields. Undefined when that can't be known. */
  stored: () => Promise<Row | undefined>;
  post: (answers: Row) => Promise<ResponseEnvelope | undefined>;
}

/** Saves people so that nobody is there twice and nothing of another phone is undone. */
@Injectable({ providedIn: 'root' })
export class PeopleService {
  private readonly unanswered = inject(UnansweredService);
  private readonly turns = inject(SaveTurns);
  /** Whom a form was about when it was sent first. */
  private readonly sent = new WeakMap<RecordForm, readonly string[]>();

  /** Somebody new. What was corrected after a save without an answer goes into the row that has arrived. */
  async add(people: People, form: RecordForm, record: Row): Promise<ResponseEnvelope | undefined> {
    const { key, id, school, name, phone, age, listed, post } = people;
    const whoIn = (row: Row) => [name, phone, age].map((field) => dayText(row[field], 'yyyy-MM-dd').toLowerCase());
    const who = whoIn(record);
    const before = this.sent.get(form);
    // One of the three may have been corrected; else the form is about somebody else by now.
    const isSame = who.filter((text, place) => text === before?.[place]).length >= 2;
    const first = isSame ? before! : who;
    this.sent.set(form, first);

    const kind = [key, ...first].join('/');
    const sentTo = async () => (await this.unanswered.sent<{ record: Row }>(kind))?.record ?? record;
    const answer = await this.unanswered.add(
      kind,
      { [school]: record[school], who },
      {
        rows: async () => listed(await sentTo()),
        id,
        isSent: (row, sent) => JSON.stringify(whoIn(row)) === JSON.stringify(sent['who']),
        post: () => post(record),
        correct: (row) => post({ ...record, [id]: row[id] }),
      },
    );
    if (answer?.dataStatus) this.sent.delete(form);
    return answer;
  }

  /** What another phone has changed in the record meanwhile stays. */
  correct(key: string, { id, form, known, stored, post }: Correction): Promise<ResponseEnvelope | undefined> {
    return this.turns.take(`${key}/${id}`, async () => {
      const now = await stored();
      const answers = now && merged(form, known, now);
      if (answers) return post(answers);
      return now && { dataStatus: false, message: OVERTAKEN };
    });
  }
}

/**
 * A saved person as corrected here, with what another phone has changed on the server since. `known` is how the form was
 * opened, and what was sent from it without an answer. Nothing when both have changed one field: then the form shows the
 * other phone's.
 */
export function merged(form: RecordForm, known: Row[], stored: Row): Row | undefined {
  const own = form.getRawValue();
  const versions = [own, ...known];
  const others = Object.keys(own).filter(
    (field) => field in stored && !versions.some((version) => sameCode(version[field], stored[field])),
  );
  const record = { ...own, ...Object.fromEntries(others.map((field) => [field, stored[field]])) };
  if (others.every((field) => sameCode(own[field], known[0][field]))) {
    known.push(own);
    return record;
  }
  form.patchValue(record);
  known.splice(0, known.length, stored);
  return undefined;
}
