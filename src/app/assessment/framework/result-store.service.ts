import { computed, inject, Injectable, signal } from '@angular/core';
import { KeyValueStoreService, QUEUE_KEYS, QueueKey } from '../../core/storage/key-value-store.service';
import { ClassPupil } from './open-class.service';

/** A pupil's result. Once sent it stays for the pages to read, with `isPost` true; baseline rows leave. */
export interface QueueRow extends ClassPupil {
  isPost?: boolean;
  /** Sent as a file only: the server may not know of it yet. */
  isUploaded?: boolean;
  /** Since it was sent the server has told of this pupil: what it says may be another device's, and newer. */
  isOld?: boolean;
  /** How often it was refused while it waits. */
  refusals?: number;
  /** Tells this very row from a later one of the same pupil. Never sent. */
  queue_id?: string;
}

interface Queue {
  remainingdata: QueueRow[];
}

/**
 * The queues of results as the device keeps them. The answers of a test (`questionset`) are much, and only the server
 * reads them: each row's lie apart until it is sent, so that the queue itself can be written often.
 */
@Injectable({ providedIn: 'root' })
export class ResultStore {
  private readonly store = inject(KeyValueStoreService);

  /** The rows that wait, by their `queue_id`. */
  private readonly waitingIds = signal<Partial<Record<QueueKey, ReadonlySet<string>>>>({});
  /** How many results wait to be sent, in all queues. */
  readonly unsent = computed(() => Object.values(this.waitingIds()).reduce((sum, ids) => sum + ids.size, 0));

  async count() {
    await Promise.all(QUEUE_KEYS.map((key) => this.waiting(key)));
  }

  /** Without their answers. */
  async rows(key: QueueKey): Promise<QueueRow[]> {
    const [queue, sent] = await Promise.all([
      this.store.getData<Queue>(key),
      this.store.getData<string[]>(sentOf(key)),
    ]);
    return (queue?.remainingdata ?? []).map(markedIn(sent));
  }

  async waiting(key: QueueKey): Promise<QueueRow[]> {
    const rows = (await this.rows(key)).map((row, index) => ({ ...row, index })).filter(isUnsent);
    this.note(key, rows);
    return rows;
  }

  /** Whether the row, read a while ago, was neither sent nor replaced since. */
  stillWaits(key: QueueKey, row: QueueRow) {
    return !!this.waitingIds()[key]?.has(idOf(row));
  }

  async withAnswers(key: QueueKey, rows: readonly QueueRow[]): Promise<QueueRow[]> {
    const answers = await this.store.getUnsent(rows.map((row) => answersOf(key, row)));
    return rows.map((row, i) => (answers[i] === undefined ? row : { ...row, questionset: answers[i] }));
  }

  /** Marks rows as sent, in a short note: many of them go out before the queue itself is written anew. */
  async markSent(key: QueueKey, rows: readonly QueueRow[]) {
    const ids = rows.map(idOf);
    await this.store
      .update<string[]>(sentOf(key), (sent) => [...(sent ?? []), ...ids])
      .catch((error: unknown) => console.error(`What was sent of ${key} could not be noted`, error));
    const left = [...(this.waitingIds()[key] ?? [])].filter((id) => !ids.includes(id));
    this.waitingIds.update((waiting) => ({ ...waiting, [key]: new Set(left) }));
  }

  /** What the server has taken, unless it has told of it already. */
  async sent(key: QueueKey): Promise<QueueRow[]> {
    return (await this.rows(key)).filter((row) => row.isPost && !row.isUploaded && !row.isOld);
  }

  async outdate(key: QueueKey, rows: readonly QueueRow[]) {
    const ids = new Set(rows.map(idOf));
    if (ids.size)
      await this.change(key, (all) => all.map((row) => (ids.has(idOf(row)) ? { ...row, isOld: true } : row)));
  }

  /** Changes the queue in one step; `added` are the rows that come with answers. False when there is no room. */
  async change(key: QueueKey, change: (rows: QueueRow[]) => QueueRow[], added: QueueRow[] = []): Promise<boolean> {
    const answers = added.filter((row) => row.questionset !== undefined);
    let before: QueueRow[] = [];
    let after: QueueRow[] = [];
    let sent: string[] = [];
    try {
      await this.store.changeUnsent([key, sentOf(key)], ([queue, noted]) => {
        sent = noted ?? [];
        before = (queue as Queue | undefined)?.remainingdata ?? [];
        after = change(before.map(markedIn(sent))).map(bare);
        return [[key, { remainingdata: after }], ...answers.map((row) => [answersOf(key, row), row.questionset])];
      });
    } catch (error) {
      console.error(`The queue ${key} could not be stored`, error);
      return false;
    }
    this.note(key, after.filter(isUnsent));
    this.tidy(
      key,
      sent,
      before.filter((row) => isUnsent(row) && !this.stillWaits(key, row)),
    );
    return true;
  }

  /** Nobody waits for it: what stays behind does no harm. */
  private async tidy(key: QueueKey, noted: string[], done: QueueRow[]) {
    try {
      if (noted.length) {
        await this.store.update<string[]>(sentOf(key), (ids) => (ids ?? []).filter((id) => !noted.includes(id)));
      }
      if (done.length) await this.store.removeUnsent(done.map((row) => answersOf(key, row)));
    } catch (error) {
      console.error(`What was sent of ${key} could not be removed`, error);
    }
  }

  private note(key: QueueKey, rows: QueueRow[]) {
    this.waitingIds.update((ids) => ({ ...ids, [key]: new Set(rows.map(idOf)) }));
  }
}

const isUnsent = (row: QueueRow) => !row.isPost;

const sentOf = (key: QueueKey) => `${key}/sent`;

const markedIn = (sent: string[] | null = []) => {
  const ids = new Set(sent);
  return (row: QueueRow): QueueRow => (ids.has(idOf(row)) ? sentRow(row) : row);
};

export const sentRow = (row: QueueRow): QueueRow => ({ ...row, isPost: true, readyToPost: 2 });

const idOf = (row: QueueRow) => row.queue_id ?? '';

const answersOf = (key: QueueKey, row: QueueRow) => `${key}/${idOf(row)}`;

const bare = ({ questionset, ...row }: QueueRow) => row as QueueRow;
