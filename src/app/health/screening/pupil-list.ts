import { Code, sameCode } from '../../core/http/envelope';
import { ACCEPTED, HealthScreeningSummary, WAITS } from './screening-records';

/** The tile of the road to pupils of other teachers' classes. */
export const OTHER_CLASSES = 'Other Class Screening';

/** What the class list, or the screening page, hands to the pupil list. */
export interface SectionChoice {
  schoolid: Code;
  class: Code;
  section: Code;
  menu: Code;
  /** 1 from the class list: the counts show first. */
  id?: Code;
}

/** As the roster and the lists of assigned sections have them. */
export interface PupilToScreen {
  studentid: Code;
  StudNam: string;
  /** 1 for a boy, 2 for a girl. */
  Gendr: Code;
  UNIQUEID: Code;
  MblNo: Code;
}

export interface ListedPupil extends PupilToScreen {
  /** 1 for whoever is screened. */
  status: 1 | '';
  waits: boolean;
  isAccepted: boolean;
}

export const isOf = (summary: HealthScreeningSummary, { class: classId, section }: SectionChoice) =>
  sameCode(summary.class_studying_id, classId) && sameCode(summary.sec, section);

/** The pupils with what their summaries tell: who is screened, and whether that waits here or the server has it. */
export const withSummaries = (
  pupils: readonly PupilToScreen[],
  summaries: readonly HealthScreeningSummary[],
): ListedPupil[] =>
  pupils.map((pupil) => {
    const summary = summaries.find(({ StudId }) => sameCode(StudId, pupil.studentid));
    const state = summary?.serverSts;
    return { ...pupil, status: summary ? 1 : '', waits: state === WAITS, isAccepted: state === ACCEPTED };
  });

const MAN = 1;
const WOMAN = 2;

/** The genders that a teacher screens in a class. */
function screened(classId: Code, teacherGender: Code): readonly number[] {
  const [number, teacher] = [Number(classId), Number(teacherGender)];
  if (![MAN, WOMAN].includes(teacher) || !(number >= 1 && number <= 12)) return [];
  if (number <= 5) return [MAN, WOMAN];
  if (teacher === MAN) return [MAN];
  return number <= 8 ? [MAN, WOMAN] : [WOMAN];
}

export function stdFilter<T extends Pick<PupilToScreen, 'Gendr'>>(
  pupils: readonly T[],
  classId: Code,
  teacherGender: Code,
): T[] {
  const genders = screened(classId, teacherGender);
  // Small children are screened whatever the list says about them.
  if (genders.length && Number(classId) <= 5) return [...pupils];
  return pupils.filter(({ Gendr }) => genders.some((gender) => sameCode(gender, Gendr)));
}
