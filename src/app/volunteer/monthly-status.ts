import { TimelineStatus, VolunteerWithMonths } from '../core/api/volunteer';
import { Code, rowsWithin, sameCode, Save } from '../core/http/envelope';
import { MONTHS } from '../core/ui/day';
import { Badge } from './volunteer-table.component';

/** A month that can be chosen, as the data file has it. */
export interface MonthOption {
  Mnth: string;
  value: Code;
}

/** What a teacher says of a centre's month after a look at its photos. */
export const PHOTO_STATUSES = [
  { value: '1', label: 'High Attendance' },
  { value: '2', label: 'Good Attendance' },
  { value: '3', label: 'Less Attendance' },
  { value: '4', label: 'Irrelavant Photos' },
];

/** The same for a month without attendance marks. */
export const UNMARKED_STATUSES = [
  { value: '5', label: 'High Attendance' },
  { value: '6', label: 'Good Attendance' },
  { value: '7', label: 'Less Attendance' },
  { value: '8', label: 'No Attendance' },
];

export const monthOptions = (months: readonly MonthOption[]) =>
  months.map(({ Mnth, value }) => ({ label: Mnth, value }));

const monthName = (months: readonly MonthOption[], month: Code) =>
  months.find(({ value }) => sameCode(value, month))?.Mnth ?? MONTHS[Number(month) - 1] ?? '';

const isAmong = (statuses: readonly { value: string }[], status: Code) =>
  statuses.some(({ value }) => sameCode(value, status));

/** The months that a volunteer has a status for. The colour tells which page gave it. */
export const statusBadges = (months: readonly MonthOption[], { AtndStatus }: VolunteerWithMonths): Badge[] =>
  rowsWithin(AtndStatus).flatMap(({ Mnth, Status }) => {
    const text = monthName(months, Mnth);
    if (isAmong(PHOTO_STATUSES, Status)) return { text };
    return isAmong(UNMARKED_STATUSES, Status) ? { text, isLight: true } : [];
  });

/** All months that were given any status, in one colour. */
export const monthBadges = (months: readonly MonthOption[], { AtndStatus }: VolunteerWithMonths): Badge[] =>
  rowsWithin(AtndStatus).map(({ Mnth }) => ({ text: monthName(months, Mnth) }));

/** A month of a volunteer's centre, and the teacher who gives it a status. */
export interface CentreMonth {
  teacher: Code;
  volunteer: Code;
  year: number;
  month: Code;
}

export const statusBody = ({ teacher, volunteer, year, month }: CentreMonth, status: Code): Save<TimelineStatus[]> => ({
  records: [
    { IndxId: '', TchrId: teacher ?? '', VolId: volunteer, Year: String(year), Mnth: month, Status: String(status) },
  ],
});
