import { inject, Injectable } from '@angular/core';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, sameCode } from '../../core/http/envelope';
import { AuthenticationService } from '../../core/session/authentication.service';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { QUEUE_KEYS, QueueKey } from '../../core/storage/key-value-store.service';
import { QvAnswer, ResultRow, StoredScore, Submitted } from './answers';
import { ApiService } from './api.service';
import { ClassPupil, OpenClassService, reopened } from './open-class.service';
import { QUEUES, QueueRules } from './queue-rules';
import { accepted, parsedList } from './records';
import { QueueRow, ResultStore, sentRow } from './result-store.service';
import { SavedResults, ScoreQueue } from './results';
import { correctsScore, hasId, withIds } from './scores';

export type { QueueRow };

/**
 * What became of results that were to be sent. "sent": the server, or the upload in its place, has taken them.
 * "refused": the server said no. "unanswered": nobody said anything. "few": not enough wait yet. "busy": the queue is
 * being sent at the moment, and these follow. "offline": nothing was tried. But for "sent" they stay on the device.
 */
export interface Sending {
  state: 'sent' | 'refused' | 'unanswered' | 'few' | 'busy' | 'offline';
  answer?: QvAnswer<Submitted>;
  /** Rows that the server did not take although it took the batch: their pupils are there to be recorded again. */
  refused?: QueueRow[];
  /** The server said no, and an upload took its place. */
  uploaded?: boolean;
}

/** How a pupil stands: in the opened class, and by the results that are kept here, each with its answers. */
export interface Standing {
  pupil: ClassPupil;
  results: QueueRow[];
}

/** What is said when a result can only wait on the device. */
export type OfflineWord = 'none' | 'red' | 'amber';

/**
 * Owns the queues of results. Whoever records a result puts it here first; a row counts as sent only once the server
 * has accepted that very row. Every change reads and writes the stored queue in one step, so nothing that is recorded
 * meanwhile gets lost. What the server says of a pupil reaches the opened class, whoever sent.
 */
@Injectable({ providedIn: 'root' })
export class OfflineQueueService {
  private readonly results = inject(ResultStore);
  private readonly apiService = inject(ApiService);
  private readonly savedResults = inject(SavedResults);
  private readonly classes = inject(OpenClassService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly turns = new Turns<QueueKey>();
  /** Results that the server took out of their batch, until they are recorded anew. */
  private takenOut: QueueRow[] = [];
  /** How the pupils stood before results that were sent alone and refused. */
  private readonly undone = new Map<string, Standing>();
  /** The `queue_id`s of results that the server has: they don't wait again when a later one is refused. */
  private readonly delivered = new Set<string | undefined>();

  /** How many results wait to be sent, in all queues. */
  readonly unsent = this.results.unsent;

  constructor() {
    inject(AuthenticationService).ended.subscribe(() => {
      this.takenOut = [];
      this.undone.clear();
      this.delivered.clear();
    });
  }

  /** The results of a queue, sent ones too, without the answers to their questions. */
  rows = (key: QueueKey) => this.results.rows(key);
  count = () => this.results.count();

  /**
   * Stores results until they are sent, and tells so when the device is offline. False when they can't be stored. As a
   * rule a result takes the place of the one before it for the same pupil and window, and the ids of its stored scores.
   */
  async add(key: QueueKey, results: QueueRow[], offline: OfflineWord = 'red'): Promise<boolean> {
    const { replaces, scoreId } = QUEUES[key];
    const added = results
      .filter((row, place) => replaces === 'none' || !results.slice(place + 1).some((later) => samePupil(later, row)))
      .map((row) => ({ ...unmarked(row), queue_id: newId() }) as QueueRow);
    const goes = ({ isPost, refusals }: QueueRow) =>
      replaces === 'none' ? !isPost && !!refusals : !isPost || replaces === 'all';
    const gone = (row: QueueRow) => goes(row) && added.some((result) => samePupil(result, row));
    const replace = (rows: QueueRow[]) => {
      const scores = (row: QueueRow) => rows.filter((own) => gone(own) && samePupil(own, row)).flatMap(scoresOf);
      return [...rows.filter((row) => !gone(row)), ...added.map((row) => withScoreIds(row, scores(row), scoreId))];
    };
    const stored = await this.results.change(key, replace, added);
    this.takenOut = this.takenOut.filter((row) => !added.some((result) => samePupil(result, row)));
    if (!stored) this.alertService.error('The result could not be stored on this device. Please free some space');
    else if (!this.network.isOnline()) this.sayStored(offline);
    return stored;
  }

  sayStored(word: OfflineWord) {
    if (word === 'red') this.alertService.error('Offline, Data stored in local!!');
    if (word === 'amber') this.alertService.warning('Data stored in local');
  }

  /** Sends all that waits, in these queues or in every one, and tells once how it went. */
  async sendAll(...keys: QueueKey[]): Promise<void> {
    const sent = async (key: QueueKey) => {
      const sendings = await this.turns.take(key, () => this.empty(key));
      return QUEUES[key].quiet ? sendings.filter(({ refused, uploaded }) => refused?.length || uploaded) : sendings;
    };
    this.tell((await Promise.all((keys.length ? keys : QUEUE_KEYS).map(sent))).flat());
  }

  /** For a page that records: sends one batch, the oldest first, once enough wait. With `all` the rest follows. */
  async sendBatch(key: QueueKey, { all = false } = {}): Promise<Sending> {
    if (!this.network.isOnline()) return { state: 'offline' };
    if (!all && this.turns.isTaken(key)) return { state: 'busy' };
    const { page, upload, pageUpload = upload } = QUEUES[key];
    return this.turns.take(key, async () => {
      const waiting = (await this.results.waiting(key)).sort((a, b) => Number(isBad(a)) - Number(isBad(b)));
      const batch = waiting.slice(0, all ? Infinity : page.size);
      if (batch.length < page.from && !batch.some(correctsScore)) return { state: 'few' };
      const sendings = await this.send(key, batch, page.size, pageUpload);
      this.tell(sendings);
      return {
        ...(sendings.find(({ state }) => state === 'sent') ?? sendings[0]),
        refused: sendings.flatMap(({ refused = [] }) => refused),
      };
    });
  }

  /** For a result that is about to be sent alone. */
  async standing(key: QueueKey, pupil: ClassPupil): Promise<Standing> {
    const results = (await this.rows(key)).filter((row) => samePupil(row, pupil));
    return { pupil, results: await this.results.withAnswers(key, results) };
  }

  /**
   * Sends a pupil's waiting result ahead of the others, by a request of the caller's; an earlier one goes before it. Once
   * it is refused nobody else sends it: the pupil stands as before.
   */
  async sendOne(
    key: QueueKey,
    before: Standing,
    post: (row: ResultRow) => Promise<QvAnswer<Submitted> | undefined>,
  ): Promise<Sending> {
    if (!this.network.isOnline()) return { state: 'offline' };
    const isOwn = (row: QueueRow) => samePupil(row, before.pupil);
    return this.turns.take(key, async () => {
      // It may have gone out with a batch meanwhile, and have been refused there.
      const takenOut = this.takenOut.filter(isOwn);
      const waiting = takenOut.length ? [] : (await this.results.waiting(key)).filter(isOwn);
      const rows = await this.withStoredIds(key, waiting);
      if (!rows) return { state: 'unanswered' };
      let sending: Sending = { state: 'sent', refused: takenOut };
      for (const row of await this.results.withAnswers(key, rows)) {
        const answer = await post(unmarked(row));
        sending = accepted(answer) ? await this.settle(key, [row], answer) : undelivered(answer);
        if (sending.state === 'refused') await this.countRefusal(key, [row]);
        if (sending.state !== 'sent') break;
      }
      const refused = sending.state === 'refused' ? rows.at(-1) : sending.refused?.at(-1);
      if (refused) await this.takeBack(key, refused, before);
      else if (rows.length) this.tell([sending]);
      return sending;
    });
  }

  private async takeBack(key: QueueKey, refused: QueueRow, known: Standing) {
    // What the pupil had then may have been refused since.
    const before = known.results.map((row) => this.undone.get(row.queue_id!)).findLast(Boolean) ?? known;
    this.undone.set(refused.queue_id!, before);
    const leaves = QUEUES[key].leaves;
    const asItIs = (row: QueueRow) => (!this.delivered.has(row.queue_id) ? [row] : leaves ? [] : [sentRow(row)]);
    let isLatest = false;
    const takeOut = (rows: QueueRow[]) => {
      const own = rows.filter((row) => samePupil(row, refused)).map((row) => row.queue_id);
      isLatest = own.every((id) => [refused, ...known.results].some((row) => row.queue_id === id));
      const back = isLatest ? before.results.filter((row) => !own.includes(row.queue_id)).flatMap(asItIs) : [];
      return [...back, ...rows.filter((row) => row.queue_id !== refused.queue_id)];
    };
    await this.results.change(key, takeOut, before.results);
    if (!isLatest) return; // a later result says how the pupil stands
    this.takenOut.push(refused);
    await this.classes.update(QUEUES[key].record, (own) => (samePupil(own, refused) ? before.pupil : own));
  }

  private async empty(key: QueueKey): Promise<Sending[]> {
    const sendings: Sending[] = [];
    const tried = new Set<string | undefined>();
    do {
      const rows = (await this.results.waiting(key)).filter((row) => !tried.has(row.queue_id));
      if (!rows.length) break;
      for (const row of rows) tried.add(row.queue_id);
      sendings.push(...(await this.send(key, rows, QUEUES[key].batch, QUEUES[key].upload)));
    } while (sendings.at(-1)?.state === 'sent');
    if (sendings.length) await this.results.change(key, (rows) => rows); // takes in what was only noted
    return sendings;
  }

  /**
   * Sends the rows batch after batch, until one can't be delivered. Rows that were refused twice go alone, after the
   * others: a bad one doesn't hold up the rest for good.
   */
  private async send(key: QueueKey, rows: QueueRow[], size: number, upload: QueueRules['upload']): Promise<Sending[]> {
    if (!this.network.isOnline()) return [{ state: 'offline' }];
    const known = await this.withStoredIds(key, rows);
    if (!known) return [{ state: 'unanswered' }];
    const sendings: Sending[] = [];
    const whole = await this.results.withAnswers(key, known);
    const alone = whole.filter(isBad).sort((a, b) => a.refusals! - b.refusals!);
    const together = whole.filter((row) => !isBad(row));
    let refusedAlone = 0;
    while (together.length || alone.length) {
      if (!this.network.isOnline()) return [...sendings, { state: 'offline' }];
      const single = !together.length;
      const batch = single ? alone.splice(0, 1) : together.splice(0, size);
      const current = batch.filter((row) => this.results.stillWaits(key, row));
      if (!current.length) continue;
      const sending = await this.deliver(key, current, upload);
      sendings.push(sending);
      if (sending.state === 'refused') await this.countRefusal(key, current);
      const goesOn = sending.state === 'sent' || (single && sending.state === 'refused' && ++refusedAlone < 5);
      if (!goesOn) break;
    }
    return sendings;
  }

  /** Kept with the rows: the app may be started anew before each try. */
  private countRefusal(key: QueueKey, refused: QueueRow[]) {
    const ids = new Set(refused.map((row) => row.queue_id));
    return this.results.change(key, (rows) =>
      rows.map((row) => (ids.has(row.queue_id) ? { ...row, refusals: (row.refusals ?? 0) + 1 } : row)),
    );
  }

  /**
   * Scores that the server has already, from another phone or by a save whose answer got lost, get their ids before they
   * are sent: otherwise they would be filed a second time. Undefined when the server can't be asked.
   */
  private async withStoredIds(key: QueueKey, rows: QueueRow[]): Promise<QueueRow[] | undefined> {
    const { scoreId, record } = QUEUES[key];
    if (!scoreId || rows.every((row) => scoresOf(row).every(hasId))) return rows;
    const saved = await this.savedResults.scores(key as ScoreQueue, { anew: true });
    if (!saved) return undefined;
    const stored = new Map(saved.map((own) => [pupilKey(own.student_id, own.assess_id), parsedList(own.scores)]));
    const known = <T extends ClassPupil>(row: T) =>
      withScoreIds(row, stored.get(pupilKey(row.user_id, row.assess_id)) ?? [], scoreId);
    await this.results.change(key, (all) => all.map((row) => (row.isPost ? row : known(row))));
    await this.classes.update(record, known);
    return rows.map(known);
  }

  private async deliver(key: QueueKey, batch: QueueRow[], upload: QueueRules['upload']): Promise<Sending> {
    const rules = QUEUES[key];
    const rows = batch.map((row) => this.outgoing(row, rules));
    const answer = await this.apiService[rules.operation](rows);
    if (accepted(answer)) return this.settle(key, batch, answer);
    const uploaded = !!upload && (await this.apiService[upload](rows));
    return uploaded ? { ...(await this.settle(key, batch)), uploaded } : undelivered(answer);
  }

  /**
   * Marks the rows of a batch as sent. Those that the server refused leave the queue, and their pupils are there to be
   * recorded again unless there is a later result of theirs.
   */
  private async settle(key: QueueKey, batch: QueueRow[], answer?: QvAnswer<Submitted>): Promise<Sending> {
    const { leaves, scoreId, record } = QUEUES[key];
    const refused = refusedRows(batch, answer);
    for (const row of batch) if (!refused.includes(row)) this.delivered.add(row.queue_id);
    const scores = scoreId ? parsedList(answer?.result) : [];
    if (answer && !leaves && !refused.length && !scores.length) {
      await this.results.markSent(key, batch);
      return { state: 'sent', answer };
    }
    const ids = (rows: QueueRow[]) => new Set(rows.map((row) => row.queue_id));
    const [sent, gone] = [ids(batch), ids(leaves ? batch : refused)];
    const stored = (row: ClassPupil) =>
      scores.filter(({ student_id, assess_id }) => samePupil(row, { user_id: student_id, assess_id }));
    let open = refused;
    await this.results.change(key, (rows) => {
      open = refused.filter(({ queue_id, ...row }) => {
        const later = rows.slice(rows.findIndex((own) => own.queue_id === queue_id) + 1);
        return !later.some((own) => !gone.has(own.queue_id) && samePupil(own, row));
      });
      return rows
        .filter((row) => !gone.has(row.queue_id))
        .map((row) => withScoreIds(row, stored(row), scoreId))
        .map((row) => (sent.has(row.queue_id) ? { ...sentRow(row), ...(!answer && { isUploaded: true }) } : row));
    });
    this.takenOut.push(...open);
    if (open.length || scores.length) {
      await this.classes.update(record, (pupil) =>
        open.some((row) => samePupil(row, pupil)) ? reopened(pupil) : withScoreIds(pupil, stored(pupil), scoreId),
      );
    }
    return { state: 'sent', answer, refused };
  }

  /** One message for all that was sent. */
  private tell(sendings: Sending[]) {
    const refused = sendings.flatMap((sending) => sending.refused ?? []).length;
    if (refused) this.alertService.error(`Results refused by the server: ${refused}. Please record them again`);
    else if (sendings.some(({ state }) => state === 'sent')) this.alertService.success(SAVED);
    if (sendings.some(({ state }) => state === 'offline')) this.alertService.error('Offline!!');
  }

  private outgoing(row: QueueRow, { sends, leaves, tellsPlace }: QueueRules): ResultRow {
    if (leaves) return unmarked(row);
    if (!sends) return { ...unmarked(row), readyToPost: 1, ...(tellsPlace && { index: row.index }) };
    const scores = row.scores && scoresOf(row).map(({ was, ...score }) => score);
    const fields = sends.map((field) => [field, field === 'scores' ? scores : row[field]]);
    return { ...Object.fromEntries(fields), udise_code: this.session.udise_code() } as ResultRow;
  }
}

const isBad = ({ refusals = 0 }: QueueRow) => refusals >= 2;

const newId = () => `${Date.now()}-${Math.random().toString(36).slice(2)}`;

const SAVED = 'Assessment successfully Saved!!';

/** Of the same pupil and window. */
export const samePupil = (a: ClassPupil, b: ClassPupil) =>
  sameCode(a.user_id, b.user_id) && sameCode(a.assess_id, b.assess_id);

const pupilKey = (...ids: Code[]) => ids.map((id) => String(id ?? '').trim()).join();

const undelivered = (answer?: QvAnswer<Submitted>): Sending => ({ state: answer ? 'refused' : 'unanswered', answer });

function unmarked(row: QueueRow): ResultRow {
  const { queue_id, isPost, isUploaded, isOld, readyToPost, index, refusals, reopened, ...own } = row;
  return own;
}

const scoresOf = (row: QueueRow) => parsedList(row.scores);

/** For each failure the first row of the batch that it names. */
function refusedRows(batch: QueueRow[], answer?: QvAnswer<Submitted>): QueueRow[] {
  const left = [...batch];
  return parsedList(answer?.failures).flatMap(({ assess_id, student_id }) => {
    const place = left.findIndex((row) => samePupil(row, { assess_id, user_id: student_id }));
    return place < 0 ? [] : left.splice(place, 1);
  });
}

/** A result, or a pupil of the opened class, with the server's ids of the scores. */
const withScoreIds = <T extends ClassPupil>(row: T, stored: StoredScore[], kind: QueueRules['scoreId']): T =>
  kind && stored.length && row.scores ? { ...row, scores: withIds(row.scores, stored, kind) } : row;
