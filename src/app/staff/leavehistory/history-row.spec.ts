import type { PastLeave } from '../../core/api/staff';
import { cancelRecord, mayCancel, mayEdit } from './history-row';

const row = (more: Partial<PastLeave>) =>
  ({ LeaveTypeId: 2, LeaveDays: 2.5, LeaveFromDate: '2026-05-10', LeaveToDate: '2026-05-15', ...more }) as PastLeave;

it.each<[today: string, status: number, days: number | undefined, Sts: number]>([
  ['2026-05-12', 4, 4, 2],
  ['2026-05-12', 1, 3, 1],
  ['2026-05-10', 4, 2.5, 2],
  ['2026-05-10', 1, 0, 1],
  ['2026-05-01', 4, 2.5, 2],
])('cancelled on %s with status %i, a leave from 10 to 15 May gives %d days back', (today, status, days, Sts) => {
  expect(cancelRecord(row({ ApprovalStatus: status }), today)).toMatchObject({ LeaveDays: days, Sts });
});

it('can be cancelled until the day before its last', () => {
  expect(['2026-05-14', '2026-05-15'].map((today) => mayCancel(row({}), today))).toEqual([true, false]);
  const permission = row({ LeaveTypeId: 1, LeaveToDate: null });
  expect(['2026-05-09', '2026-05-10'].map((today) => mayCancel(permission, today))).toEqual([true, false]);
});

it.each<[type: number, days: number, applied: string, may: boolean]>([
  [2, 0.5, '2026-05-12', false],
  [2, 1, '2026-01-01', true],
  [6, 5, '2026-05-06', true],
  [6, 5, '2026-05-05', false],
  [6, 3, '2026-05-12', false],
  [5, 5, '2026-05-12', false],
])('type %i of %d days, applied on %s, can be edited on 12 May: %s', (LeaveTypeId, LeaveDays, AppliedDate, may) => {
  expect(mayEdit(row({ LeaveTypeId, LeaveDays, AppliedDate }), '2026-05-12')).toBe(may);
});
