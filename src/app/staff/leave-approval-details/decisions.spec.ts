import type { LeaveRequest } from '../../core/api/staff';
import { Decision, decisionRecord, decisionsOn, isPossible } from './decisions';

const request = (more: Partial<LeaveRequest>) =>
  ({
    IndxId: 7,
    ApprUserName: 'head',
    ApprTchrType: 26,
    verifiedUserName: 'first',
    VerifiedTchrType: 28,
    ...more,
  }) as LeaveRequest;

it.each<[approver: number, leaveType: number, first: Decision]>([
  [26, 7, 'Sanction'],
  [27, 1, 'Sanction'],
  [28, 3, 'Sanction'],
  [29, 1, 'Forward'],
])('an approver of type %i can decide on leave type %i: %s', (approver, LeaveTypeId, first) => {
  expect(decisionsOn(request({ LeaveTypeId }), approver)).toEqual([first, 'Reject']);
});

it.each<[status: number, possible: Decision[]]>([
  [1, ['Sanction', 'Forward', 'Reject']],
  [2, []],
  [3, ['Sanction', 'Reject']],
  [4, []],
])('at status %i these are possible: %j', (ApprStatus, possible) => {
  const all: Decision[] = ['Sanction', 'Forward', 'Reject'];
  expect(all.filter((decision) => isPossible(decision, request({ ApprStatus })))).toEqual(possible);
});

it('who forwards is sent as the verifier, who decides as the approver', () => {
  const own = { username: 'me', type: 28 };
  const sent = (decision: Decision, reason?: string) =>
    decisionRecord(request({ ApprStatus: 1 }), decision, own, reason);
  const decided = { ApproverUsername: 'me', ApproverTchrType: 28, VerifyUsername: 'first', VerifyTchrType: 28 };
  expect(sent('Sanction')).toMatchObject({ ...decided, ApprovalStatus: 4, Sts: 1, RjctRsn: '', preSts: 1 });
  expect(sent('Reject', 'No')).toMatchObject({ ...decided, ApprovalStatus: 2, Sts: 3, RjctRsn: 'No' });
  expect(sent('Forward')).toMatchObject({
    ApproverUsername: 'head',
    ApproverTchrType: 26,
    VerifyUsername: 'me',
    VerifyTchrType: 28,
    ApprovalStatus: 6,
    Sts: 3,
  });
});
