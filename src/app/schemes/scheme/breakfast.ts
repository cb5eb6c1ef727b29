import { formatDate } from '@angular/common';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { BREAKFAST, ITEMS, SectionContext } from './scheme-list';

export const YES = 1;
export const NO = 2;
export const CHOICES = [
  { code: YES, name: 'YES' },
  { code: NO, name: 'NO' },
  { code: 3, name: 'Not Applicable' },
];

export interface BreakfastMark {
  pupil: Row;
  code: number;
  /** Of the saved mark. */
  indexId: Code;
  /** What was saved as "YES" stays. */
  isLocked: boolean;
  /** By the user, since the page was opened. */
  isChosen?: boolean;
}

/** While the server refuses the list, nothing is saved: the class has breakfast. Else whoever has no mark does not. */
export const breakfastMarks = (pupils: readonly Row[], saved: readonly Row[] | undefined): BreakfastMark[] =>
  pupils.map((pupil) => {
    const row = saved?.find(({ student_id }) => sameCode(student_id, pupil['id']));
    const code = Number(row?.['status'] ?? (saved ? NO : YES));
    return { pupil, code, indexId: row?.['IndId'] ?? '', isLocked: !!row && code === YES };
  });

/** As the server has it: nothing for a pupil without a mark. */
export const savedCode = ({ code, indexId }: BreakfastMark) => (indexId === '' ? '' : code);

/** What was chosen here beside what the server has by now: that stays where it is final, or comes from another phone. */
export const beside = (
  saved: readonly BreakfastMark[],
  marks: readonly BreakfastMark[],
  isFromElsewhere: (mark: BreakfastMark) => boolean,
): BreakfastMark[] =>
  marks.map((mark) => {
    const stored = saved.find(({ pupil }) => sameCode(pupil['id'], mark.pupil['id']));
    if (!stored) return mark;
    const mayReplace = stored.indexId === '' || (mark.isChosen && !stored.isLocked && !isFromElsewhere(stored));
    const stays = stored.code !== mark.code && !mayReplace;
    return stays ? stored : { ...mark, indexId: stored.indexId };
  });

/** Of the school's pupils those of the section. */
export const pupilsIn = (pupils: readonly Row[], { classId, section }: SectionContext) =>
  pupils.filter(
    (pupil) => parseInt(pupil['class_studying_id']) === Number(classId) && sameCode(pupil['class_section'], section),
  );

export function breakfastRecords(
  marks: readonly BreakfastMark[],
  { school, teacher, year }: { school: Code; teacher: Code; year: string | null },
) {
  const item = ITEMS[BREAKFAST];
  const day = formatDate(new Date(), 'yyyy/MM/dd', 'en');
  return marks.map(({ pupil, code, indexId }) => ({
    IndexId: Number(indexId) > 0 ? indexId : '',
    StudentId: pupil['id'],
    Item: item,
    Status: code,
    SchoolId: school,
    AcYear: year ?? [],
    LastAction: teacher,
    IssueDate: day,
    scheme_id: BREAKFAST,
    item_id: item,
  }));
}
