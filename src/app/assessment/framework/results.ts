import { inject, Injectable } from '@angular/core';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { ApiService } from './api.service';
import { ClassPupil } from './open-class.service';
import { SkipReason } from './pupil-dialogs.service';
import { QUEUES } from './queue-rules';
import { accepted, AssessmentWindow, isOpen, listOf, QvAnswer } from './records';
import { QueueRow } from './result-store.service';

/** What is known of a pupil in a window: from the server, or from a row of the queue. */
export interface KnownResult extends Row {
  student_id: Code;
  assess_id: Code;
  /** assessed, partial, absent, long_absent or cwsn; anything else says nothing. */
  status?: string | null;
}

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
  status: WORDS[status_of_assessed],
  grade,
  scores,
});

const LASTING = ['grade', 'IndexId', 'scores', 'minimum_correct'];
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

const SCORES = {
  remainguserformative_A: { key: 'formative_Assessment_res_A', ask: 'QV_GetAssResult_faa' },
  remaingusercolastic: { key: 'coscholastic_Assessment_res', ask: 'QV_GetAssResult_scholastic' },
} as const;

/** The queues of results with scores. */
export type ScoreQueue = keyof typeof SCORES;
type SavedKey = 'formative_Assessment_res' | 'summative_Assessment_res' | (typeof SCORES)[ScoreQueue]['key'];

/** What the server has recorded of the school's pupils, kept until the logout. Undefined when it can't be asked. */
@Injectable({ providedIn: 'root' })
export class SavedResults {
  private readonly apiService = inject(ApiService);
  private readonly session = inject(UserSessionService);
  private readonly store = inject(KeyValueStoreService);
  /** Whoever asks meanwhile finds what has come. */
  private readonly turns = new Turns<SavedKey>();

  /** Of a weekly or termly test. Asks for all windows given that are open today, once nothing is kept of this one. */
  tests(
    key: 'formative_Assessment_res' | 'summative_Assessment_res',
    window: AssessmentWindow,
    windows: readonly AssessmentWindow[],
    pupils: readonly ClassPupil[],
  ): Promise<KnownResult[] | undefined> {
    return this.turns.take(key, async () => {
      const kept = await this.kept(key);
      const isOf = (id: Code) => (row: KnownResult) => sameCode(row.assess_id, id);
      if (kept.some(isOf(window.id))) return kept;
      const ids = [...new Set([window, ...windows.filter((row) => isOpen(row))].map((row) => row.id))];
      const answer = await this.apiService.QV_GetAssResult_new({
        student_ids: pupils
          .map((pupil) => pupil.user_id)
          .reverse()
          .join(),
        access_ids: ids.toReversed().join(),
      });
      const fetched = rowsOf(answer);
      if (!fetched?.length) return fetched && kept;
      const told = ids.filter((id) => fetched.some(isOf(id)));
      return this.keep(key, [...kept.filter((row) => !told.some((id) => isOf(id)(row))), ...fetched]);
    });
  }

  /** A result for each pupil and window, with its scores; `anew` as the server has them at this moment. */
  scores(queue: ScoreQueue, { anew = false } = {}): Promise<KnownResult[] | undefined> {
    const { key, ask } = SCORES[queue];
    return this.turns.take(key, async () => {
      const kept = anew ? [] : await this.kept(key);
      if (kept.length) return kept;
      const fetched = rowsOf(await this.apiService[ask]({ term_id: 5, school_id: this.session.school() }));
      return fetched?.length ? this.keep(key, withScores(fetched, QUEUES[queue].scoreId!)) : fetched;
    });
  }

  private async kept(key: SavedKey): Promise<KnownResult[]> {
    return listOf((await this.store.getData<Row>(key))?.[listIn(key)]);
  }

  private keep(key: SavedKey, results: KnownResult[]): KnownResult[] {
    this.store.insertData_Replace(key, { [listIn(key)]: results });
    return results;
  }
}

const listIn = (key: SavedKey) => (key === 'coscholastic_Assessment_res' ? 'filteredArr' : key);

/** None when the server refuses: then nothing is saved yet. Undefined without an answer. */
const rowsOf = (answer: QvAnswer | undefined) =>
  answer && (accepted(answer) ? listOf<KnownResult>(answer['result']).filter((row) => isThere(row.assess_id)) : []);

/** The server tells a row for each saved score; the first of a pupil and window tells the status. */
export function withScores(rows: readonly KnownResult[], field: 'project_id' | 'attribute_id'): KnownResult[] {
  const groups = Map.groupBy(rows, ({ student_id, assess_id }) => `${student_id} ${assess_id}`);
  return [...groups.values()].map((own) => ({
    student_id: own[0].student_id,
    assess_id: own[0].assess_id,
    status: own[0].status,
    scores: own.map((row) => ({
      [field]: row[field],
      score: row['total_score'],
      idx_id: row['idx_id'],
      ...(isThere(row['fa_proof']) && { fa_proof: row['fa_proof'] }),
    })),
  }));
}
