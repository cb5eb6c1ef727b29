import type { CalendarDay } from '../../core/api/attendance';
import { sameCode } from '../../core/http/envelope';

export interface CalendarEvent {
  title: string;
  startTime: Date;
  endTime: Date;
}

export interface Slot {
  booked: boolean;
  title: string;
  /** Who holds it, when that is known. */
  user?: { id: string; name: string };
}

const isHoliday = (row: Partial<CalendarDay>) => sameCode(row.holiday, 1);
const isBooked = (session: unknown) => session !== null && session !== undefined;

/** The days that stand in the calendar: planned, booked or free of school. */
export const eventRows = (rows: readonly CalendarDay[]) =>
  rows.filter(
    (row) => [row.planning_date, row.Ses2PlanningDate, row.session1, row.session2].some(isBooked) || isHoliday(row),
  );

/** On its day, from 09:00 to 16:00. */
export function eventOf(row: CalendarDay): CalendarEvent {
  const isFree = !isBooked(row.session1) && !isBooked(row.session2);
  return {
    title: isHoliday(row) ? 'Holiday' : isFree ? 'No Event' : String(row.date),
    startTime: new Date(`${row.date}T09:00`),
    endTime: new Date(`${row.date}T16:00`),
  };
}

/** The two slots of a working day; none on a holiday. A day without a row is free. */
export function slotsOf(row: Partial<CalendarDay> = {}): Slot[] {
  if (isHoliday(row)) return [];
  const anyBooked = isBooked(row.session1) || isBooked(row.session2);
  const slot = (session: unknown, programme: unknown, name: unknown, id: unknown): Slot => ({
    booked: isBooked(session),
    title: isBooked(session) ? String(programme ?? '') : 'No Event',
    user: anyBooked && isBooked(name) ? { id: String(id ?? ''), name: String(name) } : undefined,
  });
  return [
    slot(row.session1, row.Session1_program_type, row.Ses1UserName, row.user_id),
    slot(row.session2, row.Session2_program_type, row.Ses2UserName, row.Ses2UserId),
  ];
}
