import { inject, Injectable } from '@angular/core';
import { patiently } from '../../core/feedback/patiently';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { Turns } from '../../core/session/turns';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { ApiService } from './api.service';
import { QueueRow } from './offline-queue.service';
import { ClassPupil } from './open-class.service';
import { SkipReason } from './pupil-dialogs.service';
import { accepted, AssessmentWindow, isOpen, listOf, QvAnswer } from './records';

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

type SavedKey =
  | 'formative_Assessment_res'
  | 'formative_Assessment_res_A'
  | 'coscholastic_Assessment_res'
  | 'summative_Assessment_res';

/** How long (ms) an opening class waits for them; what comes later serves the next opening. */
const PATIENCE = 20_000;

/** What the server has recorded of the school's pupils: asked for once, and kept until the logout. */
@Injectable({ providedIn: 'root' })
export class SavedResults {
  private readonly apiService = inject(ApiService);
  private readonly store = inject(KeyValueStoreService);
  private readonly turns = new Turns<SavedKey>();

  /** Of a weekly or termly test. Asks for all windows given that are open today, once the kept results lack this one. */
  tests(
    key: 'formative_Assessment_res' | 'summative_Assessment_res',
    window: AssessmentWindow,
    windows: readonly AssessmentWindow[],
    pupils: readonly ClassPupil[],
  ): Promise<KnownResult[]> {
    const ids = [...new Set([window, ...windows.filter((row) => isOpen(row))].map((row) => row.id))];
    return this.read(key, ids, async () => {
      const answer = await this.apiService.QV_GetAssResult_new({
        student_ids: pupils
          .map((pupil) => pupil.user_id)
          .reverse()
          .join(),
        access_ids: ids.toReversed().join(),
      });
      return rowsOf(answer);
    });
  }

  /** Of an assessment with scores: a result for each pupil and window, with the entries that the field tells apart. */
  scores(
    key: 'formative_Assessment_res_A' | 'coscholastic_Assessment_res',
    field: 'project_id' | 'attribute_id',
    ask: () => Promise<QvAnswer | undefined>,
  ): Promise<KnownResult[]> {
    return this.read(key, undefined, async () => withScores(rowsOf(await ask()), field));
  }

  /** The first window is the one that is needed. Results that name no windows cover all of them. */
  private async read(
    key: SavedKey,
    windows: readonly Code[] | undefined,
    ask: () => Promise<KnownResult[]>,
  ): Promise<KnownResult[]> {
    const list = key === 'coscholastic_Assessment_res' ? 'filteredArr' : key;
    const kept = async () => {
      const record = await this.store.getData<Row>(key);
      return { record, results: listOf<KnownResult>(record?.[list]) };
    };
    // Whoever asks meanwhile finds what has come.
    const reading = this.turns.take(key, async () => {
      const { record, results } = await kept();
      const covered: Code[] | undefined = record?.['windows'];
      if (record && (!covered || !windows || covered.some((id) => sameCode(id, windows[0])))) return results;
      const fetched = await ask();
      if (!fetched.length) return results;
      const isNew = (row: KnownResult) => !windows?.some((id) => sameCode(id, row.assess_id));
      const all = [...results.filter(isNew), ...fetched];
      this.store.insertData_Replace(key, {
        [list]: all,
        ...(windows && { windows: [...new Set([...(covered ?? []), ...windows])] }),
      });
      return all;
    });
    return (await patiently(reading, undefined, PATIENCE)) ?? (await kept()).results;
  }
}

const rowsOf = (answer: QvAnswer | undefined) =>
  accepted(answer) ? listOf<KnownResult>(answer['result']).filter((row) => isThere(row.assess_id)) : [];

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
