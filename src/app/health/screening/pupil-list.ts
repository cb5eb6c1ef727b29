import { Code, Row, sameCode } from '../../core/http/envelope';
import { ACCEPTED, WAITS } from './screening-records';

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

export const isOf = (summary: Row, { class: classId, section }: SectionChoice) =>
  sameCode(summary['class_studying_id'], classId) && sameCode(summary['sec'], section);

/** The pupils with what their summaries tell: who is screened, and whether that waits here or the server has it. */
export const listOf = (pupils: readonly Row[], summaries: readonly Row[]): Row[] =>
  pupils.map((pupil) => {
    const summary = summaries.find(({ StudId }) => sameCode(StudId, pupil['studentid']));
    const state = summary?.['serverSts'];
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

export function stdFilter(pupils: readonly Row[], classId: Code, teacherGender: Code): Row[] {
  const genders = screened(classId, teacherGender);
  // Small children are screened whatever the list says about them.
  if (genders.length && Number(classId) <= 5) return [...pupils];
  return pupils.filter(({ Gendr }) => genders.some((gender) => sameCode(gender, Gendr)));
}
