import { Code, sameCode } from '../core/http/envelope';
import { dayText } from '../core/ui/day';

/** The leave tiles, where every leave page leads back to. */
export const LEAVE_TILES = '/tabs/e-sr?page=2';

/** Heads of schools; the first two sanction every type of leave. */
const APPROVERS = [26, 27, 28, 29];

export const isApprover = (teacherType: Code) => APPROVERS.some((type) => sameCode(type, teacherType));

/** The others forward what isn't a yearly leave. */
export const maySanction = (teacherType: Code, leaveType: Code) =>
  [26, 27].some((type) => sameCode(type, teacherType)) || [2, 3, 4].some((type) => sameCode(type, leaveType));

export const SANCTIONED = 4;

/** How a request stands, and the colour that says so. */
export const LEAVE_STATUS: Record<string, { label: string; colour: string } | undefined> = {
  1: { label: 'Under Processing', colour: 'blue' },
  2: { label: 'Rejected', colour: 'red' },
  3: { label: 'Pending Approval', colour: 'blue' },
  4: { label: 'Sanctioned', colour: 'green' },
  5: { label: 'Rejected by Auth', colour: 'red' },
  6: { label: 'Forwarded', colour: 'lightgreen' },
  7: { label: 'Pending Verification', colour: 'blue' },
  8: { label: 'Verified', colour: 'brown' },
  9: { label: 'Clarification Requested', colour: 'purple' },
};

/** As "05-03-2026"; casual leave begins and ends with half a day. */
export function leaveDay(date: Code, leaveType: Code, session: Code): string {
  if (!sameCode(leaveType, 2)) return dayText(date);
  return dayText(date) + (sameCode(session, 1) ? '-FN' : '-AN');
}
