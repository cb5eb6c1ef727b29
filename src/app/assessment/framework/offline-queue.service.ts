import { computed, inject, Injectable, signal } from '@angular/core';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { AuthenticationService } from '../../core/session/authentication.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService, QUEUE_KEYS, QueueKey } from '../../core/storage/key-value-store.service';
import { ApiService } from './api.service';
import { QUEUES, QueueRules } from './queue-rules';
import { accepted, listOf, QvAnswer } from './records';

/** A pupil's result. Once sent it stays for the pages to read, with `isPost` true; baseline rows leave. */
export interface QueueRow extends Row {
  user_id: Code;
  assess_id: Code;
  isPost?: boolean;
  readyToPost?: number;
  /** Its place in the queue when it was last read to be sent. */
  index?: number;
  /** Tells this very row from a later one of the same pupil. Never sent. */
  queue_id?: string;
}

interface Queue {
  remainingdata: QueueRow[];
}

/**
 * What became of results that were to be sent. "sent": the server, or the upload in its place, has taken them.
 * "refused": the server said no. "unanswered": nobody said anything. "few": not enough wait yet. "busy": the queue is
 * being sent at the moment, and these follow. "offline": nothing was tried. But for "sent" they stay on the device.
 */
export interface Sending {
  state: 'sent' | 'refused' | 'unanswered' | 'few' | 'busy' | 'offline';
  answer?: QvAnswer;
  /** Rows that the server did not take although it took the batch: their pupils count as not recorded. */
  refused?: QueueRow[];
}

/** What is said when a result can only wait on the device. */
export type OfflineWord = 'none' | 'red' | 'amber';

/**
 * Owns the queues of results. Whoever records a result puts it here first; a row counts as sent only once the server
 * has accepted that very row. Every change reads and writes the stored queue in one step, so nothing that is recorded
 * meanwhile gets lost.
 */
@Injectable({ providedIn: 'root' })
export class OfflineQueueService {
  private readonly store = inject(KeyValueStoreService);
  private readonly apiService = inject(ApiService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly turns = new Map<QueueKey, Promise<unknown>>();

  private readonly left = signal<Partial<Record<QueueKey, number>>>({});
  /** How many results wait to be sent, in all queues. */
  readonly unsent = computed(() => Object.values(this.left()).reduce((sum, count) => sum + count, 0));

  constructor() {
    // What was being sent belongs to the session that ended, and never comes to an end itself.
    inject(AuthenticationService).ended.subscribe(() => this.turns.clear());
  }

  async rows(key: QueueKey): Promise<QueueRow[]> {
    return (await this.store.getData<Queue>(key))?.remainingdata ?? [];
  }

  async count() {
    await Promise.all(QUEUE_KEYS.map(async (key) => this.note(key, await this.rows(key))));
  }

  /**
   * Stores results until they are sent, and tells so when the device is offline. False when they can't be stored. A
   * result takes the place of the one that waits for the same pupil and window.
   */
  async add(key: QueueKey, results: QueueRow[], offline: OfflineWord = 'red'): Promise<boolean> {
    const added = results.map((row) => ({ ...withoutMarks(row), queue_id: newId() }) as QueueRow);
    const replaced = (row: QueueRow) =>
      (!row.isPost || QUEUES[key].replacesSent) && added.some((result) => samePupil(result, row));
    const stored = await this.change(key, (rows) => [...rows.filter((row) => !replaced(row)), ...added]);
    if (!stored) this.alertService.error('The result could not be stored on this device. Please free some space');
    else if (!this.network.isOnline()) this.sayStored(offline);
    return stored;
  }

  sayStored(word: OfflineWord) {
    if (word === 'red') this.alertService.error('Offline, Data stored in local!!');
    if (word === 'amber') this.alertService.warning('Data stored in local');
  }

  /** Sends what waits, batch after batch. Ends when nothing is left or a batch can't be delivered. */
  sendAll(key: QueueKey, { quiet = false } = {}): Promise<void> {
    return this.inTurn(key, async () => {
      for (;;) {
        const batch = (await this.waiting(key)).slice(0, QUEUES[key].batch);
        if (!batch.length) return;
        if (!this.network.isOnline()) {
          if (!quiet) this.alertService.error('Offline!!');
          return;
        }
        const { upload } = QUEUES[key];
        if ((await this.deliver(key, batch, upload, quiet)).state !== 'sent') return;
      }
    });
  }

  /** For a page that records: sends one batch, the oldest first, once enough wait. */
  async sendBatch(key: QueueKey): Promise<Sending> {
    if (!this.network.isOnline()) return { state: 'offline' };
    if (this.turns.has(key)) return { state: 'busy' };
    const { page, upload, pageUpload = upload } = QUEUES[key];
    return this.inTurn(key, async () => {
      const batch = (await this.waiting(key)).slice(0, page.size);
      const enough = batch.length >= page.from || batch.some(correctsScore);
      return enough ? this.deliver(key, batch, pageUpload) : { state: 'few' };
    });
  }

  /** Sends a pupil's waiting result on its own, by a request of the caller's. */
  async sendOne(key: QueueKey, result: QueueRow, post: (row: Row) => Promise<QvAnswer | undefined>): Promise<Sending> {
    if (!this.network.isOnline()) return { state: 'offline' };
    return this.inTurn(key, async () => {
      const row = (await this.waiting(key)).findLast((waiting) => samePupil(waiting, result));
      if (!row) return { state: 'sent' }; // it went out with a batch meanwhile
      const answer = await post(withoutMarks(row));
      return accepted(answer) ? this.settle(key, [row], answer) : undelivered(answer);
    });
  }

  private async deliver(key: QueueKey, batch: QueueRow[], upload: QueueRules['upload'], quiet = false) {
    const rules = QUEUES[key];
    const rows = batch.map((row) => this.outgoing(row, rules));
    const answer = await this.apiService[rules.operation](rows);
    if (accepted(answer)) return this.settle(key, batch, answer, quiet);
    const uploaded = !!upload && (await this.apiService[upload](rows));
    return uploaded ? this.settle(key, batch) : undelivered(answer);
  }

  /** Marks the rows of a batch as sent, and tells so; those that the server refused leave the queue. */
  private async settle(key: QueueKey, batch: QueueRow[], answer?: QvAnswer, quiet = false): Promise<Sending> {
    const rules = QUEUES[key];
    const refused = refusedRows(batch, answer);
    const ids = (rows: QueueRow[]) => new Set(rows.map((row) => row.queue_id));
    const [sent, gone] = [ids(batch), ids(rules.leaves ? batch : refused)];
    const done = await this.change(key, (rows) =>
      rows
        .filter((row) => !gone.has(row.queue_id))
        .map((row) => withScoreIds(row, rules, answer))
        .map((row) => (sent.has(row.queue_id) ? sentRow(row) : row)),
    );
    if (refused.length) {
      this.alertService.error(`Results refused by the server: ${refused.length}. Please record them again`);
    } else if (done && !quiet) {
      this.alertService.success(SAVED);
    }
    return { state: done ? 'sent' : 'unanswered', answer, refused };
  }

  private async waiting(key: QueueKey): Promise<QueueRow[]> {
    return (await this.rows(key)).map((row, index) => ({ ...row, index })).filter((row) => !row.isPost);
  }

  private async change(key: QueueKey, change: (rows: QueueRow[]) => QueueRow[]): Promise<boolean> {
    let remainingdata: QueueRow[] = [];
    try {
      await this.store.update<Queue>(key, (queue) => {
        remainingdata = change(queue?.remainingdata ?? []);
        return { remainingdata };
      });
    } catch (error) {
      console.error(`The queue ${key} could not be stored`, error);
      return false;
    }
    this.note(key, remainingdata);
    return true;
  }

  private note(key: QueueKey, rows: QueueRow[]) {
    this.left.update((left) => ({ ...left, [key]: rows.filter((row) => !row.isPost).length }));
  }

  private outgoing(row: QueueRow, { sends, leaves, tellsPlace }: QueueRules): Row {
    if (leaves) return withoutMarks(row);
    if (!sends) return { ...withoutMarks(row), readyToPost: 1, ...(tellsPlace && { index: row.index }) };
    const fields = sends.map((field) => [field, row[field]]);
    return { ...Object.fromEntries(fields), udise_code: this.session.udise_code() };
  }

  /** One sender at a time for each queue; the next one finds what the one before has left. */
  private inTurn<T>(key: QueueKey, send: () => Promise<T>): Promise<T> {
    const turn = (this.turns.get(key) ?? Promise.resolve()).catch(() => undefined).then(send);
    this.turns.set(key, turn);
    const ended = () => this.turns.get(key) === turn && this.turns.delete(key);
    turn.then(ended, ended);
    return turn;
  }
}

const newId = () => `${Date.now()}-${Math.random().toString(36).slice(2)}`;

const SAVED = 'Assessment successfully Saved!!';

/** Of the same pupil and window. */
export const samePupil = (a: QueueRow, b: QueueRow) =>
  sameCode(a.user_id, b.user_id) && sameCode(a.assess_id, b.assess_id);

const undelivered = (answer?: QvAnswer): Sending => ({ state: answer ? 'refused' : 'unanswered', answer });

/** Scores that the server has stored carry its id. */
const correctsScore = (row: QueueRow) =>
  listOf<Row>(row['scores']).some((score) => String(score['idx_id'] ?? '') !== '');

function withoutMarks({ queue_id, isPost, readyToPost, index, ...row }: QueueRow): Row {
  return row;
}

/** Without the answers: nobody reads them again, and the queue is written anew with every result. */
function sentRow({ questionset, ...row }: QueueRow): QueueRow {
  return { ...row, isPost: true, readyToPost: 2 } as QueueRow;
}

/** For each failure the first row of the batch that it names. */
function refusedRows(batch: QueueRow[], answer?: QvAnswer): QueueRow[] {
  const left = [...batch];
  return listOf(answer?.failures).flatMap(({ assess_id, student_id }) => {
    const place = left.findIndex((row) => samePupil(row, { assess_id, user_id: student_id }));
    return place < 0 ? [] : left.splice(place, 1);
  });
}

/** The server's ids of the stored scores: with them a later change of a score replaces the stored one. */
function withScoreIds(row: QueueRow, { scoreId }: QueueRules, answer?: QvAnswer): QueueRow {
  const stored = listOf<Row>(answer?.['result']);
  if (!scoreId || !stored.length) return row;
  const idOf = (score: Row) =>
    stored.find(
      (own) =>
        samePupil(row, { user_id: own['student_id'], assess_id: own['assess_id'] }) &&
        sameCode(own[scoreId], score[scoreId]),
    )?.['idx_id'];
  return { ...row, scores: row['scores']?.map((score: Row) => ({ ...score, idx_id: idOf(score) ?? score['idx_id'] })) };
}
