import type { SavedWellnessSession, WellnessSessionSave } from '../../core/api/health';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';

export const healthTopic: readonly PickerOption[] = [
  { value: '1', label: 'ஆரோக்கியமாக வளருதல் / Growing Up Healthy' },
  { value: '2', label: 'உணர்வு நல்வாழ்வு மற்றும் மனநலம் / Emotional Well-being and Mental Health' },
  { value: '3', label: 'ஒருவருக்கொருவர் இடையேயான உறவுகள் / Interpersonal Relationships' },
  { value: '4', label: 'மதிப்புகள் மற்றும் பொறுப்பான குடியுரிமை / Values and Citizenship' },
  { value: '5', label: 'பாலின சமத்துவம் / Gender Equality' },
  { value: '6', label: 'ஊட்டச்சத்து, ஆரோக்கியம் மற்றும் சுகாதாரம் / Nutrition, Health and Sanitation' },
  {
    value: '7',
    label: 'போதைப் பொருட்களைத் தவறாக பயன்படுத்துவதைத்தடுத்தல் மற்றும் கையாளுதல் / Prevention and Management of Substance Misuse',
  },
  { value: '8', label: 'ஆரோக்கியமான வாழ்க்கையை மேம்படுத்துதல் / Promotion of Healthy lifestyle' },
  { value: '9', label: 'இனப்பெருக்க நலம் மற்றும் ஹெச்.ஐ.வி தடுப்பு நடவடிக்கைகள் / Reproductive Health and HIV Prevention' },
  {
    value: '10',
    label: 'வன்முறை மற்றும் காயங்களுக்கு எதிரான கவனமும் பாதுகாப்பும் / Safety and Security Against Violence and Injuries',
  },
  {
    value: '11',
    label:
      'இணையம், இணைய சாதனங்கள் மற்றும் ஊடகங்களின் பாதுகாப்பான பயன்பாட்டை ஊக்குவித்தல் / Promotion of Safe Use of Internet and Social Media Behaviour',
  },
];

/** Up to two hours. */
export const DURATION = /^([01]:([0-5]\d|60)|2:00)$/;

/** Puts the colon into digits that were typed without one: the third one brings it, a fourth one moves it. */
export const timeFormat = (typed: string): string =>
  typed.replace(/^(.):(...)$/, '$1$2').replace(/^([^:]{1,2})([^:]{2})$/, '$1:$2');

function minutesOf(duration: Code): number {
  const [hours, minutes] = String(duration ?? '').split(':');
  return Number(hours) * 60 + Number(minutes || 0);
}

/** A session about to be saved. */
export type PlannedSession = Pick<WellnessSessionSave, 'conDate' | 'theme' | 'Class' | 'Section' | 'duration'>;
/** One of those before it. */
type EarlierSession = Pick<SavedWellnessSession, 'conduct_date' | 'theme' | 'Class' | 'Section' | 'duration'>;

const sameSection = (session: PlannedSession, row: EarlierSession) =>
  (['theme', 'Class', 'Section'] as const).every((field) => sameCode(row[field], session[field]));

const onDay = ({ conDate }: PlannedSession, saved: readonly EarlierSession[]) =>
  saved.filter((row) => String(row.conduct_date).slice(0, 10) === conDate);

/** Of a class section one session a day is held about a theme. */
export const isAmong = (session: PlannedSession, saved: readonly EarlierSession[]) =>
  onDay(session, saved).some((row) => sameSection(session, row));

const MOST_MINUTES = 6 * 60;

/** What speaks against one more session beside those that the teacher has saved. */
export function objectionTo(session: PlannedSession, saved: readonly EarlierSession[]): string | undefined {
  const sameDay = onDay(session, saved);
  const minutes = sameDay.reduce((sum, row) => sum + minutesOf(row.duration), minutesOf(session.duration));
  if (sameDay.length >= 3 && minutes > MOST_MINUTES) return 'Maximum time limit 6:00hrs per day';
  return isAmong(session, saved) ? 'Duplicate values' : undefined;
}

/** How many pupils of a section the day's marks have as present. */
export function presentStudent(marks: readonly Row[], of: { udise: Code; classId: Code; section: Code }) {
  const present = marks.filter(
    (mark) =>
      sameCode(mark['CLASS'], of.classId) &&
      sameCode(mark['SECTION'], of.section) &&
      sameCode(mark['UDISE_CODE'], of.udise) &&
      sameCode(mark['PRST_ABST'], 1),
  );
  const Boy = present.filter((mark) => sameCode(mark['gender'], 1)).length;
  return { Total: present.length, Girl: present.length - Boy, Boy };
}
