import { Code, Row, sameCode } from '../../core/http/envelope';
import { SANCTIONED } from '../leave-request';
import { calendarDays } from '../leave/leave-rules';

/** An application in the history; days as "yyyy-MM-dd". */
export interface HistoryRow {
  IndxId: Code;
  TchrId: Code;
  TchrName: string;
  SchlId: Code;
  LeaveTypeId: Code;
  LeaveType: string;
  LeaveDays: Code;
  LeaveFromDate: string;
  LeaveToDate: string | null;
  AppliedDate: string;
  LeaveSession: Code;
  LeaveSession2: Code;
  ApprovalStatus: Code;
  VerifiedUserName?: Code;
  ApproverUserName?: Code;
  reject_reason?: string;
}

/** Rejected ones can neither be changed nor cancelled. */
export const isDecidedAgainst = ({ ApprovalStatus }: Row | HistoryRow) =>
  [2, 5].some((status) => sameCode(status, ApprovalStatus));

/** A permission has no last day. */
export const mayCancel = ({ LeaveFromDate, LeaveToDate }: HistoryRow, today: string) =>
  today < (LeaveToDate || LeaveFromDate);

/** Casual leave of a day and more at any time, a longer medical leave within a week of applying. */
export function mayEdit({ LeaveTypeId, LeaveDays, AppliedDate }: HistoryRow, today: string): boolean {
  const days = Number(LeaveDays);
  if (sameCode(LeaveTypeId, 2)) return days > 0.5;
  return sameCode(LeaveTypeId, 6) && days > 3 && calendarDays(AppliedDate, today) <= 7;
}

export function cancelRecord(row: HistoryRow, today: string) {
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
const daysToCome = ({ LeaveFromDate, LeaveToDate, LeaveDays }: HistoryRow, today: string) =>
  today > LeaveFromDate ? calendarDays(today, LeaveToDate || LeaveFromDate) : LeaveDays;
const daysGone = ({ LeaveFromDate }: HistoryRow, today: string) =>
  today > LeaveFromDate ? calendarDays(LeaveFromDate, today) : 0;
