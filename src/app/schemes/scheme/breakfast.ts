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

/** A class without any saved mark has breakfast; once it has some, whoever has none does not. */
export const breakfastMarks = (pupils: readonly Row[], saved: readonly Row[]): BreakfastMark[] =>
  pupils.map((pupil) => {
    const row = saved.find(({ student_id }) => sameCode(student_id, pupil['id']));
    const code = Number(row?.['status'] ?? (saved.length ? NO : YES));
    return { pupil, code, indexId: row?.['IndId'] ?? '', isLocked: !!row && code === YES };
  });

/** The marks to send. What another phone has saved meanwhile stays, unless the user has chosen and may still change it. */
export function beside(saved: readonly Row[], marks: readonly BreakfastMark[]): BreakfastMark[] {
  const pupils = marks.map(({ pupil }) => pupil);
  return breakfastMarks(pupils, saved).map((stored, i) => {
    const stays = stored.indexId !== '' && (stored.isLocked || !marks[i].isChosen);
    return stays ? stored : { ...marks[i], indexId: stored.indexId };
  });
}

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
