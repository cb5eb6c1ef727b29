import type { NoonMealAttendance, NoonMealMark } from '../../core/api/schemes';
import { sameCode } from '../../core/http/envelope';

export const PRESENT = 1;
export const ABSENT = 2;

/** From 12:00 to 14:59. */
export const isMealTime = (now = new Date()) => [12, 13, 14].includes(now.getHours());

/** A pupil on the page. */
export interface MealRow extends NoonMealAttendance {
  mark: number;
  /** By the user, since the page was opened. */
  isTapped?: boolean;
}

const isStored = ({ id }: NoonMealAttendance) => id !== null && id !== undefined;

/** The day's marks are closed once the first pupil has a stored one. */
export const isClosed = (rows: readonly NoonMealAttendance[]) => !!rows.length && isStored(rows[0]);

/** The marks to begin with: those that are stored and, while the day is open, everybody else as present. */
export const startingMarks = (rows: readonly NoonMealAttendance[]): MealRow[] =>
  rows.map((row) => ({ ...row, mark: isClosed(rows) || isStored(row) ? Number(row.status) : PRESENT }));

export const toggled = (row: MealRow): MealRow => ({
  ...row,
  mark: sameCode(row.mark, PRESENT) ? ABSENT : PRESENT,
  isTapped: true,
});

/** What the user decides. */
export const marksOf = (rows: readonly MealRow[]) => rows.map(({ StudId, mark }) => [StudId, mark]);

/** The marks as they are sent, with the ids of those that the server has by now. */
export const markRecords = (
  rows: readonly MealRow[],
  stored: readonly NoonMealAttendance[],
  att_date: string,
): NoonMealMark[] =>
  rows.map(({ StudId, mark }) => {
    const id = stored.find((row) => sameCode(row.StudId, StudId))?.id ?? '';
    return { id, student_id: StudId, att_date, status: mark };
  });
