import type { OpenTrainingSession, TrainingSessionSave, VenueSchool } from '../../core/api/training';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { dayText } from '../../core/ui/day';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { clock, todayAt } from '../times';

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
export const dayLine = (day: string) => dayText(day, "dd-MM-yyyy '(' EEEE ')'");

/** A row without an id is no session. */
export const sessionsIn = <Session extends { IndxId?: Code }>(answer: ResponseEnvelope<Session[]> | undefined) =>
  (rowsOf(answer) as Session[]).filter(({ IndxId }) => IndxId);

/** Codes are texts in forms, and the times of the pickers are those of this place. */
export const textOf = (value: Code) => String(value ?? '');
const timeOf = (value: Code) => dayText(value, "yyyy-MM-dd'T'HH:mm:ss");

/** The trainer's session, as the server has it, for the form. */
export const enteredBefore = (session: OpenTrainingSession) => ({
  name: textOf(session.TrainerName),
  program: textOf(session.PgrmType),
  session: textOf(session.PgrmDuration),
  purpose: textOf(session.Purpose),
  venue: sameCode(session.SchlOtherYn, OTHER) ? OTHER : SCHOOL,
  udisecode: textOf(session.UdiseCode),
  district: textOf(session.VenueDist),
  location: textOf(session.VenueLocation),
  start_time: timeOf(session.StartTime),
  end_time: timeOf(session.EndTime),
});

export type EnteredSession = ReturnType<typeof enteredBefore>;

/**
 * `school` is the venue's; without one, the session takes place elsewhere and belongs to the trainer's own. A new session
 * is today's.
 */
export const sessionRecord = (
  entered: EnteredSession,
  index: Code,
  school: VenueSchool | undefined,
  ownSchool: Code,
): TrainingSessionSave => ({
  IndxId: index,
  TrainerName: entered.name,
  PgrmType: entered.program,
  PgrmDuration: entered.session,
  Purpose: entered.purpose,
  SchlOtherYn: entered.venue,
  VenueSchlId: school ? school.SclId : ownSchool,
  VenueLocation: school ? school.SclNam : entered.location,
  VenueDist: school ? school.DistID : entered.district,
  StartTime: sentTime(entered.start_time, !index),
  EndTime: sentTime(entered.end_time, !index),
  PgrmCate: '1',
});

const sentTime = (time: string, isNew: boolean) => (isNew ? todayAt(time) : time).replace('T', ' ');

/** What a session is about, to be compared. */
export const contentOf = ({ venue, udisecode, district, location, start_time, end_time, ...about }: EnteredSession) => [
  [about.name, about.program, about.session, about.purpose, clock(start_time), clock(end_time)],
  venue === OTHER ? [district, location] : udisecode,
];
