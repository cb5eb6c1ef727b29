import type { SavedLeave } from '../../core/api/staff';
import { Code } from '../../core/http/envelope';

/** What the teacher fills in. */
export type LeaveForm = Omit<SavedLeave, 'to_date' | 'LeaveDays' | 'ApplicationStatus'> & { to_date: string };

export const FORENOON = '1';
export const AFTERNOON = '2';

/** The calendars that the server keeps. */
const PUBLIC_HOLIDAYS = 1;
export const RESTRICTED_HOLIDAYS = 2;

export interface LeaveRule {
  /** Besides the type and the first day. */
  asks: readonly (keyof LeaveForm)[];
  /** The most days of one application. */
  cap?: number;
  /** By which table the server finds the approver. */
  Src?: 1 | 2;
  calendar?: typeof PUBLIC_HOLIDAYS | typeof RESTRICTED_HOLIDAYS;
  /** A longer leave may come with a document. */
  document?: true;
  /** Not held against the balance. */
  unpaid?: true;
}

const REASONED = ['to_date', 'reasonVal'] as const;

const RULES: Record<string, LeaveRule> = {
  1: { asks: ['session1', 'reasonVal'], cap: 0.5, Src: 2 },
  2: { asks: ['session1', 'to_date', 'session2'], cap: 10, Src: 1, calendar: PUBLIC_HOLIDAYS },
  3: { asks: ['to_date'], cap: 3, Src: 1, calendar: RESTRICTED_HOLIDAYS },
  4: { asks: REASONED, Src: 2 },
  5: { asks: REASONED, cap: 180, Src: 1, calendar: PUBLIC_HOLIDAYS },
  6: { asks: REASONED, cap: 60, Src: 2, document: true },
  7: { asks: REASONED, cap: 365, Src: 2, document: true },
  8: { asks: REASONED, Src: 2, document: true },
  9: { asks: REASONED, Src: 2, document: true },
  10: { asks: REASONED, Src: 2, document: true },
  11: { asks: REASONED, Src: 2 },
  12: { asks: REASONED, Src: 2, document: true, unpaid: true },
  13: { asks: REASONED, Src: 2 },
  14: { asks: REASONED, Src: 2 },
  15: { asks: REASONED, Src: 2 },
  16: { asks: REASONED, Src: 2, document: true },
};

/** Nobody can apply for a type that has no rule. */
const UNKNOWN: LeaveRule = { asks: REASONED, cap: 0 };

export const ruleOf = (type: Code): LeaveRule => RULES[String(type)] ?? UNKNOWN;

const DAY = 24 * 60 * 60 * 1000;

/** Both days count; none when the last comes before the first. */
export const calendarDays = (first: string, last: string): number =>
  Math.max(0, (Date.parse(last) - Date.parse(first)) / DAY + 1);

/** Weekends and holidays count like any other day. */
export function leaveDays({ LeaveTypeId, from_date, session1, to_date, session2 }: LeaveForm): number {
  const type = String(LeaveTypeId);
  if (type === '1') return 0.5;
  if (!from_date || !to_date) return 0;
  const days = calendarDays(from_date, to_date);
  if (type !== '2') return days;
  if (!session1 || !session2) return 0;
  return days - (String(session1) === AFTERNOON ? 0.5 : 0) - (String(session2) === FORENOON ? 0.5 : 0);
}

export const takesDocument = (type: Code, days: number) => !!ruleOf(type).document && days > 3;

/** Why nobody would be asked to approve such a leave; undefined when it is fine. */
export function refusalOf(type: Code, days: number, balance: Code): string | undefined {
  const { cap, unpaid } = ruleOf(type);
  if (days <= 0) return 'Invalid count of leave days';
  if (cap !== undefined && days > cap) return `should not apply exceed of ${cap} days`;
  if (!unpaid && days > Number(balance)) return 'You have insufficient leave balance. Please apply on Loss of Pay';
  return undefined;
}
