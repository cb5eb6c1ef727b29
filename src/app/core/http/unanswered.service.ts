import { inject, Injectable } from '@angular/core';
import { Turns } from '../session/turns';
import { KeyValueStoreService } from '../storage/key-value-store.service';
import { ResponseEnvelope, Row } from './envelope';

/** Said once: what was corrected since, or entered after it, is not sent yet. */
export const SENT_BEFORE: ResponseEnvelope = {
  dataStatus: false,
  message: 'What you sent before has arrived. Save again to add this one, too.',
};

/** Said where a record that has arrived can't be changed any more. */
export const FIRST_COUNTS = 'Your first answers had arrived already. They count, without your last changes.';

/** How a new record is sent, and found again. */
export interface NewRecord<T, Stored extends object = Row> {
  /** The rows that the server has now; nothing when that can't be known. A refusal means none. */
  rows(): Promise<readonly Stored[] | undefined>;
  /** The field that tells one row from another. */
  id: keyof Stored & string;
  isSent(row: Stored, sent: T): boolean;
  post(): Promise<ResponseEnvelope | undefined>;
  /**
   * All that was entered, where `record` holds only what finds it again. Who enters it otherwise while it is still being sent
   * corrects it then.
   */
  entered?: unknown;
  /** Puts what was corrected since, in the same form, into the row that has arrived. */
  correct?(row: Stored): Promise<ResponseEnvelope | undefined>;
}

/** What `add` remembers. */
interface Added<T> {
  record: T;
  /** The ids that were there before. */
  before: string[];
  /** The id of the row that has arrived, once something in it was corrected. */
  corrected?: string;
}

/**
 * For saves that make a new record. When no answer came, the server may have taken it all the same: what was sent is
 * remembered, over a restart and an expired login too, so that the next save can look for it first.
 */
@Injectable({ providedIn: 'root' })
export class UnansweredService {
  private readonly store = inject(KeyValueStoreService);
  private readonly turns = new Turns<string>();
  private readonly latest = new Map<string, { record: string; answer?: ResponseEnvelope }>();

  /** What was sent last of this kind, if nobody answered. */
  sent<T>(kind: string): Promise<T | null> {
    return this.store.getData<T>(placeOf(kind));
  }

  /** Leaves a note until `settled`, for what takes several requests: the app may be closed meanwhile. */
  note(kind: string, record: unknown): Promise<void> {
    return this.store.set(placeOf(kind), record);
  }

  async send<T>(kind: string, record: unknown, post: () => Promise<T | undefined>): Promise<T | undefined> {
    await this.note(kind, record);
    const answer = await post();
    if (answer) await this.settled(kind);
    return answer;
  }

  /**
   * Sends a record that the server gives an id, once. Only a row that was not there before the first try can be the one that
   * was sent. `record` stays on the device meanwhile: of a person, no more than finds them again.
   */
  add<T, Stored extends object = Row>(
    kind: string,
    record: T,
    how: NewRecord<T, Stored>,
  ): Promise<ResponseEnvelope | undefined> {
    return this.inTurn(kind, how.entered ?? record, (isCorrected) =>
      this.addNow(kind, record, how, () => !!how.entered && isCorrected()),
    );
  }

  private async addNow<T, Stored extends object>(
    kind: string,
    record: T,
    { rows, id, isSent, post, correct }: NewRecord<T, Stored>,
    isCorrected: () => boolean,
  ) {
    const earlier = await this.sent<Added<T>>(kind);
    let stored = await rows();
    // A busy server names nothing, either: what was sent may have arrived all the same.
    if (earlier && stored && !stored.length) stored = await rows();
    if (!stored) return undefined;
    const idOf = (row: Stored) => String(row[id] ?? '');
    const isOwn = (row: Stored, { record, before, corrected }: Added<T>) =>
      corrected ? idOf(row) === corrected : !before.includes(idOf(row)) && isSent(row, record);
    const arrived = earlier && stored.find((row) => isOwn(row, earlier));
    if (!arrived) {
      const sent = { record, before: earlier?.before ?? stored.map(idOf) };
      const answer = await this.send(kind, sent, post);
      if (answer?.dataStatus && isCorrected()) await this.note(kind, sent);
      return answer;
    }

    const isSame = JSON.stringify(earlier.record) === JSON.stringify(record);
    if (correct) await this.note(kind, { ...earlier, corrected: idOf(arrived) });
    const answer = correct ? await correct(arrived) : isSame ? { dataStatus: true } : SENT_BEFORE;
    if (!correct || (answer?.dataStatus && !isCorrected())) await this.settled(kind);
    return answer;
  }

  /**
   * Like `send`, but the same record is not sent twice: before that, `isThere` tells whether the server has what was sent,
   * or nothing when that can't be known.
   */
  sendOnce<T>(
    kind: string,
    record: T,
    isThere: (sent: T) => Promise<boolean | undefined>,
    post: () => Promise<ResponseEnvelope | undefined>,
  ): Promise<ResponseEnvelope | undefined> {
    return this.inTurn(kind, record, () => this.sendNow(kind, record, isThere, post));
  }

  /**
   * One after the other of a kind. Who has left a page that was still saving may enter the same again: that has the answer
   * of the first one.
   */
  inTurn(
    kind: string,
    record: unknown,
    send: (isCorrected: () => boolean) => Promise<ResponseEnvelope | undefined>,
  ): Promise<ResponseEnvelope | undefined> {
    const before = this.turns.isTaken(kind) ? this.latest.get(kind) : undefined;
    const own: { record: string; answer?: ResponseEnvelope } = { record: JSON.stringify(record) };
    this.latest.set(kind, own);
    return this.turns.take(kind, async () => {
      const isThere = before?.answer?.dataStatus && before.record === own.record;
      return (own.answer = isThere ? before.answer : await send(() => this.latest.get(kind)!.record !== own.record));
    });
  }

  private async sendNow<T>(
    kind: string,
    record: T,
    isThere: (sent: T) => Promise<boolean | undefined>,
    post: () => Promise<ResponseEnvelope | undefined>,
  ): Promise<ResponseEnvelope | undefined> {
    const sent = await this.sent<T>(kind);
    if (sent) {
      let hasArrived = await isThere(sent);
      if (hasArrived === false) hasArrived = await isThere(sent); // the server may have been busy
      if (hasArrived === undefined) return undefined;
      if (hasArrived) {
        await this.settled(kind);
        return JSON.stringify(sent) === JSON.stringify(record) ? { dataStatus: true } : SENT_BEFORE;
      }
    }
    return this.send(kind, record, post);
  }

  /** It was found, or the user gave it up. */
  settled(kind: string): Promise<void> {
    return this.store.removeKey(placeOf(kind));
  }
}

const placeOf = (kind: string) => `unanswered/${kind}`;
