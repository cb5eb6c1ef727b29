import { inject, Injectable } from '@angular/core';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { AssessmentWindow, KnownResult, Listed, QvAnswer, SchoolScore } from './answers';
import { ApiService } from './api.service';
import { ClassPupil } from './open-class.service';
import { SkipReason } from './pupil-dialogs.service';
import { QUEUES, queuesOf } from './queue-rules';
import { hasData, isOpen, parsedList } from './records';
import { QueueRow, ResultStore } from './result-store.service';

/** The server's words for what a result says. */
const WORDS: Record<string, string | undefined> = {
  Assessed: 'assessed',
  Partial: 'partial',
  Absent_today: 'absent',
  Long_Absent: 'long_absent',
  CWSN_student: 'cwsn',
};

/** A row of the queue, sent or not, as the server would tell it. */
export const queuedResult = ({ user_id, assess_id, status_of_assessed, grade, scores }: QueueRow): KnownResult => ({
  student_id: user_id,
  assess_id,
  status: WORDS[status_of_assessed ?? ''],
  grade,
  scores,
});

const LASTING = ['grade', 'IndexId', 'scores'] as const;
const isThere = (value: unknown) => value !== undefined && value !== null && value !== '';

/**
 * All that is known of a pupil in a window. The last result decides; what lasts (the grade, the server's ids, the scores)
 * comes from the last that has it. The queue's rows belong after the server's.
 */
export function resultOf(
  { user_id }: Pick<ClassPupil, 'user_id'>,
  assess_id: Code,
  results: readonly KnownResult[],
): KnownResult | undefined {
  const own = results.filter((row) => sameCode(row.student_id, user_id) && sameCode(row.assess_id, assess_id));
  const last = own.at(-1);
  if (!last) return undefined;
  const lasting = LASTING.map((field) => [field, own.findLast((row) => isThere(row[field]))?.[field]]);
  return { ...last, ...Object.fromEntries(lasting) };
}

type State = Pick<ClassPupil, 'isAssessed' | 'isSkipped'> & { status_of_assessed?: string; color_class: string };

const STATES: Record<string, State | undefined> = {
  assessed: state(true, 'Assessed', 'green'),
  absent: state(false, 'Absent', 'yellow'),
  long_absent: state(true, 'Long absent', 'lightblue'),
  cwsn: state(true, 'Cwsn', 'lightblue'),
};

function state(isAssessed: boolean, status_of_assessed: string, color: string): State {
  return { isAssessed, isSkipped: !isAssessed, status_of_assessed, color_class: `assess-status-${color}` };
}

/** What the status of a result makes of a pupil: done or skipped, and how the lists show it. */
export const stateOf = (status: unknown): State | undefined => STATES[String(status)];

export const NOT_DONE: State = { isAssessed: false, isSkipped: false, color_class: '' };

const SKIPPED = {
  Absent_today: { status: 'absent', color_class: 'assess-status-yellow' },
  Long_Absent: { status: 'long_absent', color_class: 'assess-status-lightblue' },
  CWSN_student: { status: 'cwsn', color_class: 'assess-status-lightblue' },
};

/** What a reason for skipping makes of a pupil on the page that records. */
export const skippedAs = (reason: SkipReason) => ({
  isAssessed: false,
  isSkipped: true,
  skippedReason: reason,
  status_of_assessed: reason,
  ...SKIPPED[reason],
});

/** The lists store girls as 2 and boys as 1; the school's lists tell it in words. */
export const genderCode = (gender: unknown) => (['Female', '2'].includes(String(gender)) ? 2 : 1);

/** Where what the server has of a class is kept. */
const SAVED = {
  Formativeassessmenta: 'formative_Assessment_res',
  Formativeassessmenta_A: 'formative_Assessment_res_A',
  Colasticassessment: 'coscholastic_Assessment_res',
  Summativeassessmenta: 'summative_Assessment_res',
} as const;
type SavedClass = keyof typeof SAVED;

/** The queues of results with scores. */
export type ScoreQueue = 'remainguserformative_A' | 'remaingusercolastic';

/** What the server has recorded of the school's pupils, kept until the logout. Undefined when it can't be asked. */
@Injectable({ providedIn: 'root' })
export class SavedResults {
  private readonly apiService = inject(ApiService);
  private readonly session = inject(UserSessionService);
  private readonly store = inject(KeyValueStoreService);
  private readonly results = inject(ResultStore);
  /** Whoever asks meanwhile finds what has come. */
  private readonly turns = new Turns<SavedClass>();

  /** Of a weekly or termly test. Asks for all windows given that are open today, once nothing is kept of this one. */
  tests(
    record: 'Formativeassessmenta' | 'Summativeassessmenta',
    window: AssessmentWindow,
    windows: readonly AssessmentWindow[],
    pupils: readonly ClassPupil[],
  ): Promise<KnownResult[] | undefined> {
    return this.turns.take(record, async () => {
      const kept = await this.kept(record);
      const isOf = (id: Code) => (row: KnownResult) => sameCode(row.assess_id, id);
      if (kept.some(isOf(window.id))) return kept;
      const ids = [...new Set([window, ...windows.filter((row) => isOpen(row))].map((row) => row.id))];
      const student_ids = pupils.map((pupil) => pupil.user_id).reverse();
      const asked = { student_ids: student_ids.join(), access_ids: ids.toReversed().join() };
      const fetched = await this.fetch(record, () => this.apiService.QV_GetAssResult_new(asked));
      if (!fetched?.length) return fetched && kept;
      const told = ids.filter((id) => fetched.some(isOf(id)));
      return this.keep(record, [...kept.filter((row) => !told.some((id) => isOf(id)(row))), ...fetched]);
    });
  }

  /** A result for each pupil and window, with its scores; `anew` as the server has them at this moment. */
  scores(queue: ScoreQueue, { anew = false } = {}): Promise<KnownResult[] | undefined> {
    const record = queue === 'remainguserformative_A' ? 'Formativeassessmenta_A' : 'Colasticassessment';
    const ask = () =>
      queue === 'remainguserformative_A'
        ? this.apiService.QV_GetAssResult_faa({ term_id: 5, school_id: this.session.school() })
        : this.apiService.QV_GetAssResult_scholastic({ term_id: 5, school_id: this.session.schoolKey() });
    return this.turns.take(record, async () => {
      const kept = await this.kept(record);
      if (kept.length && !anew) return kept;
      let fetched = await this.fetch(record, ask);
      // A busy server names nothing, either: what was sent may be there all the same.
      if (anew && fetched?.length === 0) fetched = await this.fetch(record, ask);
      return fetched?.length ? this.keep(record, withScores(fetched, QUEUES[queue].scoreId!)) : fetched;
    });
  }

  /**
   * None when the server refuses: then nothing is saved yet. Undefined without an answer. What this device had sent before
   * gives way to what is told.
   */
  private async fetch<T extends KnownResult | SchoolScore>(
    record: SavedClass,
    ask: () => Promise<QvAnswer<{ result: Listed<T> }> | undefined>,
  ): Promise<T[] | undefined> {
    const sent = await Promise.all(queuesOf(record).map((key) => this.results.sent(key)));
    const answer = await ask();
    if (!answer) return undefined;
    const told = hasData(answer) ? parsedList<T>(answer.result).filter((row) => isThere(row.assess_id)) : [];
    const known = new Set(told.filter((row) => row.status || ('idx_id' in row && row.idx_id)).map(keyOf));
    const isOld = ({ user_id: student_id, assess_id }: QueueRow) => known.has(keyOf({ student_id, assess_id }));
    await Promise.all(queuesOf(record).map((key, n) => this.results.outdate(key, sent[n].filter(isOld))));
    return told;
  }

  private async kept(record: SavedClass): Promise<KnownResult[]> {
    return parsedList((await this.store.getData<Row>(SAVED[record]))?.[listIn(record)]);
  }

  private keep(record: SavedClass, results: KnownResult[]): KnownResult[] {
    this.store.insertData_Replace(SAVED[record], { [listIn(record)]: results });
    return results;
  }
}

const listIn = (record: SavedClass) => (record === 'Colasticassessment' ? 'filteredArr' : SAVED[record]);

const keyOf = (row: Pick<KnownResult, 'student_id' | 'assess_id'>) =>
  [row.student_id, row.assess_id].map((id) => String(id).trim()).join();

/** The server tells a row for each saved score; the first of a pupil and window tells the status. */
export function withScores(rows: readonly SchoolScore[], field: 'project_id' | 'attribute_id'): KnownResult[] {
  const groups = Map.groupBy(rows, ({ student_id, assess_id }) => `${student_id} ${assess_id}`);
  return [...groups.values()].map((own) => ({
    student_id: own[0].student_id,
    assess_id: own[0].assess_id,
    status: own[0].status,
    scores: own.map((row) => ({
      [field]: row[field],
      score: row.total_score,
      idx_id: row.idx_id,
      ...(isThere(row.fa_proof) && { fa_proof: row.fa_proof }),
    })),
  }));
}
