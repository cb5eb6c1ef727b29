import type { LeaveCancellation, PastLeave } from '../../core/api/staff';
import { sameCode } from '../../core/http/envelope';
import { SANCTIONED } from '../leave-request';
import { calendarDays } from '../leave/leave-rules';

/** Rejected ones can neither be changed nor cancelled. */
export const isDecidedAgainst = ({ ApprovalStatus }: Pick<PastLeave, 'ApprovalStatus'>) =>
  [2, 5].some((status) => sameCode(status, ApprovalStatus));

/** A permission has no last day. */
export const mayCancel = ({ LeaveFromDate, LeaveToDate }: PastLeave, today: string) =>
  today < (LeaveToDate || LeaveFromDate);

/** Casual leave of a day and more at any time, a longer medical leave within a week of applying. */
export function mayEdit({ LeaveTypeId, LeaveDays, AppliedDate }: PastLeave, today: string): boolean {
  const days = Number(LeaveDays);
  if (sameCode(LeaveTypeId, 2)) return days > 0.5;
  return sameCode(LeaveTypeId, 6) && days > 3 && calendarDays(AppliedDate, today) <= 7;
}

export function cancelRecord(row: PastLeave, today: string): LeaveCancellation {
  const sanctioned = sameCode(row.ApprovalStatus, SANCTIONED);
  return {
    IndxId: row.IndxId,
    TeachId: row.TchrId,
    SchlId: row.SchlId,
    LveTypeId: row.LeaveTypeId,
    LeaveDays: sanctioned ? daysToCome(row, today) : daysGone(row, today),
    Sts: sanctioned ? 2 : 1,
  };
}

/** Today counts on either side. */
const daysToCome = ({ LeaveFromDate, LeaveToDate, LeaveDays }: PastLeave, today: string) =>
  today > LeaveFromDate ? calendarDays(today, LeaveToDate || LeaveFromDate) : LeaveDays;
const daysGone = ({ LeaveFromDate }: PastLeave, today: string) =>
  today > LeaveFromDate ? calendarDays(LeaveFromDate, today) : 0;
