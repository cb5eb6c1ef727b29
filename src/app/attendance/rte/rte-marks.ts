import type { AttendanceMark } from '../../core/api/attendance';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { partsOf } from '../../core/school/attendance-store.service';
import { boysFirst } from '../../core/school/boys-first';

/** A class section as the pages hand it to each other. */
export interface RteSection {
  SchlD: Code;
  ClsID: Code;
  Sectn: Code;
  session: Code;
}

export const PRESENT = '1';
export const ABSENT = '2';

/** A pupil's key in the store. */
export const markKey = (day: string, session: Code, pupil: Code) => `RTE#${day}#${session}#${pupil}`;

export const isBoy = (pupil: Row) => sameCode(pupil['Gendr'], 1);
const isGirl = (pupil: Row) => sameCode(pupil['Gendr'], 2);

/** One entry for each pupil: the last row, where the first one stood. */
export const onePerPupil = (rows: readonly Row[]): Row[] => [
  ...new Map(rows.map((row) => [String(row['UNIQUEID']), row])).values(),
];

export const inOrder = (pupils: readonly Row[]) => boysFirst(pupils, 'Gendr', 'StudNam');

const countOf = (marks: readonly Row[], code: string) =>
  marks.filter((mark) => sameCode(mark['AttendanceStatus'], code)).length;

export const presence = (marks: readonly Row[]) => ({
  present: countOf(marks, PRESENT),
  absent: countOf(marks, ABSENT),
});

/** The day's marks of a section as the store wants them summed up. The names are the store's. */
export function summaryCounts(marks: readonly Row[]) {
  const counts = (code: string) =>
    [marks, marks.filter(isBoy), marks.filter(isGirl)].map((some) => countOf(some, code));
  const [present, presentBoys, presentGirls] = counts(PRESENT);
  const [absent, absentBoys, absentGirls] = counts(ABSENT);
  const [missing, missingBoys, missingGirls] = counts('3');
  return {
    EStuTotalPresent: present,
    EStupresentBoys: presentBoys,
    EStupresentGirls: presentGirls,
    EStuTotalAbsent: absent,
    EStuabsentBoys: absentBoys,
    EstuabsentGirls: absentGirls,
    EStuTotalNA: missing,
    EStuNAPresent: missingBoys,
    EStuNAAbsent: missingGirls,
  };
}

/** Of what the store has for a class, the marks of free-place pupils in one section, as rows of the local table. */
export const marksFromStore = (marks: readonly AttendanceMark[], { ClsID, Sectn }: Row): Row[] =>
  marks
    .filter((mark) => partsOf(mark).family === 'RTE')
    .filter((mark) => sameCode(mark.CLASS, ClsID) && sameCode(mark.SECTION, Sectn))
    .map((mark) => ({
      AttendanceStatus: mark.PRST_ABST,
      UserName: mark.EUser,
      Stud_UNIQUEID: partsOf(mark).person,
    }));
