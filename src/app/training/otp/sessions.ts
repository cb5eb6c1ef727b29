import { formatDate } from '@angular/common';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** Venue kinds: a school, found by its UDISE code, or another place in a district. */
export const SCHOOL = '1';
export const OTHER = '2';

export const SESSIONS: readonly PickerOption[] = [
  { value: '1', label: 'Full Day' },
  { value: '2', label: 'Half Day' },
  ...[1, 2, 3, 4, 5, 6, 7, 8].map((n) => ({ value: String(n + 2), label: `Session ${n}` })),
];

/** One code, worded for who opens a session and for who joins it. */
export const TRAINERS_PURPOSES: readonly PickerOption[] = [
  { value: '1', label: 'To Train' },
  { value: '2', label: 'To Facilitate' },
  { value: '3', label: 'To Coordinate' },
];
export const PARTICIPANTS_PURPOSES: readonly PickerOption[] = [
  { value: '1', label: 'To Attend' },
  { value: '2', label: 'To Conduct' },
  { value: '3', label: 'To Visit' },
];

export const labelOf = (options: readonly PickerOption[], code: Code) =>
  options.find(({ value }) => sameCode(value, code))?.label ?? '';

/** As in "05-06-2023 ( Monday )". */
export const dayLine = () => formatDate(new Date(), "dd-MM-yyyy '(' EEEE ')'", 'en');

/** Codes are texts in forms, and the times of the pickers have no blank. */
export const textOf = (value: Code) => String(value ?? '');
const timeOf = (value: Code) => textOf(value).slice(0, 19).replace(' ', 'T');

/** The trainer's session, as the server has it, for the form. */
export const enteredBefore = (session: Row) => ({
  name: textOf(session['TrainerName']),
  program: textOf(session['PgrmType']),
  session: textOf(session['PgrmDuration']),
  purpose: textOf(session['Purpose']),
  venue: sameCode(session['SchlOtherYn'], OTHER) ? OTHER : SCHOOL,
  udisecode: textOf(session['UdiseCode']),
  district: textOf(session['VenueDist']),
  location: textOf(session['VenueLocation']),
  start_time: timeOf(session['StartTime']),
  end_time: timeOf(session['EndTime']),
});

export type EnteredSession = ReturnType<typeof enteredBefore>;

/** `school` is the venue's; without one, the session takes place elsewhere and belongs to the trainer's own. */
export const sessionRecord = (entered: EnteredSession, index: Code, school: Row | undefined, ownSchool: Code) => ({
  IndxId: index,
  TrainerName: entered.name,
  PgrmType: entered.program,
  PgrmDuration: entered.session,
  Purpose: entered.purpose,
  SchlOtherYn: entered.venue,
  VenueSchlId: school ? school['SclId'] : ownSchool,
  VenueLocation: school ? school['SclNam'] : entered.location,
  VenueDist: school ? school['DistID'] : entered.district,
  StartTime: entered.start_time.replace('T', ' '),
  EndTime: entered.end_time.replace('T', ' '),
  PgrmCate: '1',
});
