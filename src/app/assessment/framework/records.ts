import { Code, sameCode } from '../../core/http/envelope';
import { Accepted, AssessmentWindow, QvAnswer, WindowPupil } from './answers';

/** The test of what the assessment API tells of results and scores, whatever its `status` is. */
export const hasData = <Asked>(answer: QvAnswer<Asked> | undefined): answer is Accepted<Asked> =>
  answer?.dataStatus === true || sameCode(answer?.dataStatus, 1);

/** The test of its other answers. */
export const accepted = <Asked>(answer: QvAnswer<Asked> | undefined): answer is Accepted<Asked> =>
  hasData(answer) && sameCode(answer.status ?? 200, 200);

/** The first window that has all that is asked for, such as its `id`, or its class, subject and term. */
export const findWindow = (windows: readonly AssessmentWindow[], wanted: Partial<AssessmentWindow>) =>
  windows.find((window) =>
    Object.entries(wanted).every(([name, value]) => sameCode(window[name as keyof AssessmentWindow], value)),
  );

/** Open from the first to the last day, both included; a row without both dates is closed. */
export function isOpen({ start_date, end_date }: Pick<AssessmentWindow, 'start_date' | 'end_date'>, now = new Date()) {
  if (!start_date || !end_date) return false;
  const midnight = (date: string) => {
    const [year, month, day] = date.split('-').map(Number);
    return new Date(year, month - 1, day);
  };
  const today = new Date(now.getFullYear(), now.getMonth(), now.getDate());
  return midnight(start_date) <= today && today <= midnight(end_date);
}

export function weekOfMonth(now = new Date()): number {
  const firstWeekday = new Date(now.getFullYear(), now.getMonth(), 1).getDay();
  return Math.ceil((now.getDate() + firstWeekday - 1) / 7);
}

/** Lists that some servers send as JSON text; anything else is no list. */
export function parsedList<T = any>(value: readonly T[] | Code): T[] {
  if (typeof value !== 'string') return Array.isArray(value) ? value : [];
  try {
    return parsedList(JSON.parse(value));
  } catch {
    return [];
  }
}

/** The rows of a settings file, which may carry them in `records`. */
export const rowsInFile = <T>(file: readonly T[] | { records?: readonly T[] } | null | undefined): T[] =>
  parsedList<T>(Array.isArray(file) ? file : (file as { records?: readonly T[] } | null | undefined)?.records);

/** Local time without padding, as the assessment results carry it. */
export function timeText(now = new Date()): string {
  const date = [now.getFullYear(), now.getMonth() + 1, now.getDate()].join('-');
  return `${date} ${[now.getHours(), now.getMinutes(), now.getSeconds()].join(':')}`;
}

/** Of the window, the class and, when one is chosen, the section. */
export const inClass = (
  pupil: Pick<WindowPupil, 'assess_id' | 'class_studying_id' | 'class_section'>,
  { assess_id, SelectedClass, selectedSec }: { assess_id: Code; SelectedClass: Code; selectedSec?: Code },
) =>
  sameCode(pupil.assess_id, assess_id) &&
  sameCode(pupil.class_studying_id, SelectedClass) &&
  (!selectedSec || selectedSec === 'undefined' || sameCode(pupil.class_section, selectedSec));

/** Girls, then boys, then pupils of another gender code; each group by name. */
export function studentOrder<T extends { gender?: Code; name?: Code }>(pupils: readonly T[]): T[] {
  const place = ({ gender }: T) => (sameCode(gender, 2) ? 0 : sameCode(gender, 1) ? 1 : 2);
  const name = (pupil: T) => String(pupil.name ?? '').toLowerCase();
  const compare = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);
  return [...pupils].sort((a, b) => place(a) - place(b) || compare(name(a), name(b)));
}
