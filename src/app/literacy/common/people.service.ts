import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { ResponseEnvelope, Row } from '../../core/http/envelope';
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
  /** The whole record of a row, where the list tells only a part. */
  whole?: (row: Row) => Promise<Row | undefined>;
  post: (record: Row) => Promise<ResponseEnvelope | undefined>;
}

/** Whom a form was about when it was sent last. */
interface Person {
  /** What `UnansweredService` has them under. */
  kind: string;
  /** As it was typed. */
  name: string;
  /** The name, the birthday or age, and the phone number. */
  who: readonly string[];
}

/** Saves somebody new so that nobody is there twice. */
@Injectable({ providedIn: 'root' })
export class PeopleService {
  private readonly unanswered = inject(UnansweredService);
  private readonly alertService = inject(AlertService);
  private readonly sent = new WeakMap<RecordForm, Person>();

  /** What was corrected after a save without an answer goes into the row that has arrived. */
  async add(people: People, form: RecordForm, record: Row): Promise<ResponseEnvelope | undefined> {
    const { id, school, post } = people;
    const person = await this.personOf(people, form, record);
    const answer = await this.unanswered.add(
      person.kind,
      { [school]: record[school], who: whoIn(record, people) },
      {
        rows: () => this.listed(people, person, record),
        id,
        isSent: (row, { who }) => whoIn(row, people).join() === who.join(),
        entered: record,
        post: () => post(record),
        correct: (row) => post({ ...record, [id]: row[id] }),
      },
    );
    if (answer?.dataStatus) this.sent.delete(form);
    return answer;
  }

  /** Who is where the record was sent to. A busy server names nobody, either: after a lost answer that isn't believed. */
  private async listed(people: People, { kind }: Person, record: Row): Promise<readonly Row[] | undefined> {
    const sent = await this.unanswered.sent<{ record: Row & { who: string[] }; before: string[] }>(kind);
    let rows = await people.listed(sent?.record ?? record);
    if (!sent || !rows) return rows;
    if (!rows.length) rows = sent.before.length ? undefined : await people.listed(sent.record);
    return rows && wholeOf(rows, sent.record.who, people);
  }

  private async personOf(people: People, form: RecordForm, record: Row): Promise<Person> {
    const who = whoIn(record, people);
    const kind = (await this.kindOfCorrected(people, form, record, who)) ?? (await this.kindOf(people, record, who));
    const person = { who, kind, name: record[people.name] };
    this.sent.set(form, person);
    return person;
  }

  /**
   * One of the three may have been corrected since the form was sent; else it is about somebody else by now. What was sent
   * moves to the corrected name: whoever leaves the form, and enters the person anew, is to find it, too.
   */
  private async kindOfCorrected({ key, name }: People, form: RecordForm, record: Row, who: string[]) {
    const before = this.sent.get(form);
    const sent = before && (await this.unanswered.sent(before.kind));
    if (!sent) return undefined;
    if (who.filter((text, place) => text === before.who[place]).length < 2) return undefined;
    // A couple may have one age and one phone number.
    if (who[0] !== before.who[0] && !(await this.isSamePerson(before.name, record[name]))) return undefined;
    const kind = kindText(key, who);
    if (await this.unanswered.sent(kind)) return before.kind;
    await this.unanswered.note(kind, sent);
    await this.unanswered.settled(before.kind);
    return kind;
  }

  /**
   * The same name and birthday may be two people: where nobody knows the real day, many have the first one that the calendar
   * offers.
   */
  private async kindOf({ key, name }: People, record: Row, who: string[]) {
    const kind = kindText(key, who);
    const phone = who[2];
    const own = `${kind}/${phone}`;
    if (await this.unanswered.sent(own)) return own;
    const earlier = await this.unanswered.sent<{ record: { who: string[] } }>(kind);
    if (!earlier || earlier.record.who[2] === phone) return kind;
    return (await this.isSamePerson(`${record[name]}, with another phone number,`)) ? kind : own;
  }

  private isSamePerson(sent: string, entered = 'this'): Promise<boolean> {
    const text = `${sent} was sent before, and no answer came. Is ${entered} the same person?`;
    return this.alertService.confirm('Sent before', text, 'Yes', 'No', { backdropDismiss: false });
  }
}

const kindText = (key: string, [named, born]: readonly string[]) => [key, named, born].join('/');

const whoIn = (row: Row, { name, age, phone }: People): string[] =>
  [name, age, phone].map((field) => dayText(row[field], 'yyyy-MM-dd').trim().toLowerCase());

/** In a family two may have one name and one phone number: who could be meant is looked at whole. */
async function wholeOf(rows: readonly Row[], who: readonly string[], people: People): Promise<Row[] | undefined> {
  const mayBe = (row: Row) => whoIn(row, people).every((text, place) => !text || text === who[place]);
  const whole = await Promise.all(rows.map((row) => (people.whole && mayBe(row) ? people.whole(row) : row)));
  return whole.every((row) => row !== undefined) ? whole : undefined;
}
