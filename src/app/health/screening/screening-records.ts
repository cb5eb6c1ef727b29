import type { HealthAnswer, HealthScreening, ReferralFlags, SavedHealthAnswer } from '../../core/api/health';
import { Code } from '../../core/http/envelope';
import { HealthFilters } from './question-master';

/** What the pupil list hands to the screening page, and gets back. */
export interface HealthScreeningParams {
  schoolid: Code;
  class: Code;
  section: Code;
  studentname: string;
  studentid: Code;
  /** 1 for a pupil who was screened before. */
  status: Code;
  /** 1 for a boy, 2 for a girl. */
  studentgender: Code;
  menu: Code;
  pageId: number;
  filters: HealthFilters;
}

/** What a page was opened with, as JSON. Empty when it can't be read. */
export function readParams<T extends object>(data: string | undefined): T {
  try {
    return { ...JSON.parse(data ?? '{}') };
  } catch {
    return {} as T;
  }
}

/** In `serverSts` of a pupil's summary: it waits on the device, or the server has it. */
export const WAITS = '2';
export const ACCEPTED = '3';

/** A pupil's row of `healthStdScrnDetails`. */
export interface HealthScreeningSummary extends ReferralFlags {
  id: number;
  StudId: string;
  ScreenDate: string;
  school_id: string;
  sec: string;
  class_studying_id: string;
  scrnStstus: string;
  serverSts: string;
}

export type ScreenedPupil = Pick<HealthScreeningParams, 'schoolid' | 'class' | 'section' | 'studentid' | 'studentname'>;

/** A 1 to any of the questions refers the child. In the order of the summary's columns. */
export function refCalc(
  answers: readonly SavedHealthAnswer[],
  flag: (refers: boolean) => Code = Number,
): ReferralFlags {
  const found = new Set(answers.filter(({ ResChar }) => Number(ResChar) === 1).map(({ Qid }) => Number(Qid)));
  const any = (...questions: number[]) => flag(questions.some((id) => found.has(id)));
  return {
    pmoa: any(3, 4, 6, 12),
    rbsk: flag(found.size > 0),
    mentalHealth: any(61, 54, 59, 60),
    dentalSpeciallist: any(30),
    cwsn: any(3, 6, 19, 36, 40, 44, 47, 61, 52, 54, 62, 65),
  };
}

const asText = (refers: boolean) => String(Number(refers));

/** The body of `HealthScrnSave`. The sync sends the rows as they are kept, and says who sends them. */
export function screeningBody(
  sender: Code,
  day: string,
  StuId: Code,
  answers: readonly HealthAnswer[],
  isSync: boolean,
): HealthScreening {
  const details = {
    IndxID: null,
    ScreeningDate: day,
    ScrenerId: sender,
    StuId,
    ...refCalc(answers, isSync ? asText : undefined),
    AcYear: '2023-24',
    ...(isSync && { ReferredStatus: sender }),
  };
  const own = answers.map(({ StuId, Qid, ResChar, isactive }) =>
    isSync ? { StuId, Qid, ResChar, isactive } : { Qid, ResChar, isactive: String(isactive) },
  );
  return { StudDetails: [details], HealthDetails: own };
}
