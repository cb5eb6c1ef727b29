import type { LeaveDecision, LeaveRequest } from '../../core/api/staff';
import { Code, sameCode } from '../../core/http/envelope';
import { maySanction } from '../leave-request';

export type Decision = 'Sanction' | 'Forward' | 'Reject';

interface Effect {
  ApprovalStatus: number;
  Sts: number;
  said: string;
}

export const DECISIONS: Record<Decision, Effect> = {
  Sanction: { ApprovalStatus: 4, Sts: 1, said: 'Leave Sactioned' },
  Forward: { ApprovalStatus: 6, Sts: 3, said: 'Leave Forwarded' },
  Reject: { ApprovalStatus: 2, Sts: 3, said: 'Leave Rejected' },
};

export const decisionsOn = (request: LeaveRequest, teacherType: Code): Decision[] => [
  maySanction(teacherType, request.LeaveTypeId) ? 'Sanction' : 'Forward',
  'Reject',
];

/** A decided request stays as it is, and only a fresh one can be forwarded. */
export function isPossible(decision: Decision, { ApprStatus }: LeaveRequest): boolean {
  const status = Number(ApprStatus);
  return decision === 'Forward' ? status === 1 : status !== 2 && status !== 4;
}

const JUDGED = ['IndxId', 'LeaveTypeId', 'LeaveDays', 'ApprStatus'] as const;

/** Whether the request is still the one that the approver has seen. */
export const isUnchanged = (seen: LeaveRequest, stored: LeaveRequest): boolean =>
  JUDGED.every((field) => sameCode(seen[field], stored[field]));

/** Whoever forwards has verified; the approver that the request names decides. */
export function decisionRecord(
  request: LeaveRequest,
  decision: Decision,
  own: { username: Code; type: Code },
  reason = '',
): LeaveDecision {
  const forwards = decision === 'Forward';
  const { ApprovalStatus, Sts } = DECISIONS[decision];
  return {
    IndxId: request.IndxId,
    TchrId: request.TchrId,
    LveTypeId: request.LeaveTypeId,
    LeaveDays: request.LeaveDays,
    ApproverUsername: forwards ? request.ApprUserName : own.username,
    ApproverTchrType: forwards ? request.ApprTchrType : own.type,
    VerifyUsername: forwards ? own.username : request.verifiedUserName,
    VerifyTchrType: forwards ? own.type : request.VerifiedTchrType,
    ApprovalStatus,
    LveChgFlag: request.LveChgFlag,
    LveChgDays: request.LveChgDays,
    preSts: request.ApprStatus,
    RjctRsn: reason,
    Sts,
  };
}
