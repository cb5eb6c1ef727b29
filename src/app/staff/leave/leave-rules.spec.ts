import { LeaveForm, leaveDays, refusalOf, ruleOf, takesDocument } from './leave-rules';

const form = (type: number, from: string, to: string, session1 = '', session2 = ''): LeaveForm => ({
  LeaveTypeId: type,
  from_date: from,
  session1,
  to_date: to,
  session2,
  suptFile: '',
  reasonVal: '',
});

it.each<[...Parameters<typeof form>, days: number]>([
  [2, '2026-03-10', '2026-03-12', '1', '2', 3],
  [2, '2026-03-10', '2026-03-12', '1', '1', 2.5],
  [2, '2026-03-10', '2026-03-12', '2', '2', 2.5],
  [2, '2026-03-10', '2026-03-12', '2', '1', 2],
  [2, '2026-03-10', '2026-03-10', '1', '1', 0.5],
  [2, '2026-03-10', '2026-03-10', '2', '1', 0],
  [2, '2026-03-10', '2026-03-12', '1', '', 0],
  [1, '2026-03-10', '', '1', '', 0.5],
  [6, '2026-12-30', '2027-01-02', '2', '1', 4],
  [6, '2026-12-30', '', '', '', 0],
])('type %i from %s to %s, sessions "%s" and "%s", takes %d days', (type, from, to, session1, session2, days) => {
  expect(leaveDays(form(type, from, to, session1, session2))).toBe(days);
});

it.each<[type: string | number, days: number, balance: number, refusal?: string]>([
  [2, 0, 12, 'Invalid count of leave days'],
  [2, 10.5, 12, 'should not apply exceed of 10 days'],
  [3, 4, 12, 'should not apply exceed of 3 days'],
  [17, 1, 12, 'should not apply exceed of 0 days'],
  ['2', 8, 7.5, 'You have insufficient leave balance. Please apply on Loss of Pay'],
  ['2', 7.5, 7.5],
  [9, 120, 120],
  [12, 5, 0],
])('type %s for %d days with a balance of %d: %s', (type, days, balance, refusal) => {
  expect(refusalOf(type, days, balance)).toBe(refusal);
});

it('each type has its rule', () => {
  const rules = Array.from({ length: 16 }, (_, i) => ruleOf(i + 1));
  const types = (which: (rule: ReturnType<typeof ruleOf>) => unknown) =>
    rules.flatMap((rule, i) => (which(rule) ? [i + 1] : []));
  expect(types(({ asks }) => asks.includes('reasonVal'))).toEqual([1, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16]);
  expect(types(({ Src }) => Src === 1)).toEqual([2, 3, 5]);
  expect(types(({ cap }) => cap)).toEqual([1, 2, 3, 5, 6, 7]);
  expect(rules.flatMap((_, i) => (takesDocument(i + 1, 4) ? [i + 1] : []))).toEqual([6, 7, 8, 9, 10, 12, 16]);
  expect(takesDocument(6, 3)).toBe(false);
});
