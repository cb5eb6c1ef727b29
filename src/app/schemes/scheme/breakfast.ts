import { formatDate } from '@angular/common';
import type { BreakfastRecord, PupilSchemeStatus } from '../../core/api/schemes';
import { RowRules } from '../../core/http/edited-record';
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
export const breakfastMarks = (
  pupils: readonly Row[],
  saved: readonly PupilSchemeStatus[] | undefined,
): BreakfastMark[] =>
  pupils.map((pupil) => {
    const row = saved?.findLast(({ student_id }) => sameCode(student_id, pupil['id']));
    const code = Number(row?.status ?? (saved ? NO : YES));
    return { pupil, code, indexId: row?.IndId ?? '', isLocked: !!row && code === YES };
  });

export const MARK_RULES: RowRules<BreakfastMark> = {
  id: ({ pupil }) => pupil['id'],
  value: ({ code }) => code,
  isChanged: ({ isChosen }) => !!isChosen,
  isFinal: ({ isLocked }) => isLocked,
  over: (own, { indexId }) => ({ ...own, indexId }),
};

/** Of the school's pupils those of the section. */
export const pupilsIn = (pupils: readonly Row[], { classId, section }: SectionContext) =>
  pupils.filter(
    (pupil) => parseInt(pupil['class_studying_id']) === Number(classId) && sameCode(pupil['class_section'], section),
  );

export function breakfastRecords(
  marks: readonly BreakfastMark[],
  { school, teacher, year }: { school: Code; teacher: Code; year: string | null },
): BreakfastRecord[] {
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
