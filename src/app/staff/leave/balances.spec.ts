import type { LeaveBalance } from '../../core/api/staff';
import {
  balanceRecords,
  BalanceField,
  fieldsOf,
  isSavedSince,
  mayChallenge,
  problemOf,
  showsLastMarks,
} from './balances';

const balance = (LeaveTypeId: number, ApprovalStatus: number | '', more: Partial<LeaveBalance> = {}): LeaveBalance => ({
  IndxId: LeaveTypeId,
  LeaveTypeId,
  LeaveType: '',
  LeaveBalance: 4.5,
  YearlyLimit: 12,
  ApprovalStatus,
  ChlgFlag: 0,
  ChlgLimit: 1,
  ...more,
});

const save = { TchrId: 1002, TchrType: undefined, BalanceDate: '2026-03-10' };

it('a teacher fills in what was never entered; an approver sees it locked', () => {
  const lists = { yearly: [balance(2, 8), balance(3, 8)], Service: [balance(5, ''), balance(1, 1), balance(6, 8)] };
  const shown = (fields: BalanceField[]) => fields.map(({ text, open }) => [text, open]);
  const locked = [
    ['4.5', false],
    ['5', false],
  ];
  expect(shown(fieldsOf(lists, false))).toEqual([...locked, ['', true], ['', true], ['5', false]]);
  expect(shown(fieldsOf(lists, true))).toEqual([...locked, ...Array(3).fill(['5', false])]);
});

it.each<[yearly: boolean, type: number, text: string, problem?: string]>([
  [true, 2, '', 'Required'],
  [true, 2, '12.5', 'Limit 12'],
  [true, 2, '7.5'],
  [true, 2, '1.2.3', 'Invalid'],
  [true, 3, '7.5', 'Invalid'],
  [true, 3, '12'],
  [false, 5, '13', 'Limit 12'],
  [false, 1, '13'],
  [false, 12, '130'],
])('yearly %s, type %i: "%s" %s', (yearly, type, text, problem) => {
  const field = { yearly, text, open: true, edited: true, touched: true, marked: false };
  expect(problemOf({ ...field, row: balance(type, 0) })).toBe(problem);
});

it('a type without a limit has none', () => {
  const [field] = fieldsOf({ yearly: [balance(4, 8, { YearlyLimit: null, LeaveBalance: 99 })], Service: [] }, false);
  expect(problemOf(field)).toBeUndefined();
});

it.each<[what: string, rows: LeaveBalance[], may: boolean, lastMarks: boolean]>([
  ['verified, one challenge left', [balance(2, 8), balance(3, 8)], true, false],
  ['verified, none left', [balance(2, 8, { ChlgLimit: 0 })], false, false],
  ['challenged, one left', [balance(2, 8), balance(3, 10)], false, false],
  ['challenged, two left', [balance(2, 8, { ChlgLimit: 2 }), balance(3, 10, { ChlgLimit: 2 })], true, false],
  ['challenged, none left', [balance(2, 8, { ChlgLimit: 0 }), balance(3, 10, { ChlgLimit: 0 })], false, true],
  ['waiting', [balance(2, 1)], false, false],
])('%s', (_, rows, may, lastMarks) => {
  expect([mayChallenge(rows), showsLastMarks(rows)]).toEqual([may, lastMarks]);
});

it('tells a challenge that has arrived by what is left, also where the same balance was marked before', () => {
  const [before, after] = [2, 1].map((ChlgLimit) => balance(2, 10, { ChlgLimit }));
  expect([before, after].map((now) => isSavedSince(before, now))).toEqual([false, true]);
});

it('sends a first entry, a challenge and a verification', () => {
  const typed = (fields: BalanceField[], i: number, change: Partial<BalanceField>) =>
    fields.map((field, other) => (other === i ? { ...field, ...change } : field));

  const entry = typed(fieldsOf({ yearly: [balance(2, 0)], Service: [] }, false), 0, { text: '7.5', edited: true });
  expect(balanceRecords(entry, save)).toEqual([
    { IndxId: 2, ...save, LeaveTypeId: 2, LeaveBalance: 7.5, ChlgFlag: 0, ChlgLimit: 1, AppStatus: 1, AppUserNme: '' },
  ]);

  const verified = { yearly: [balance(2, 8)], Service: [balance(5, 8), balance(6, 8, { ChlgLimit: 0 })] };
  const challenge = balanceRecords(typed(fieldsOf(verified, false), 1, { marked: true }), save);
  expect(
    challenge.map(({ LeaveBalance, ChlgFlag, ChlgLimit, AppStatus }) => [LeaveBalance, ChlgFlag, ChlgLimit, AppStatus]),
  ).toEqual([
    [4.5, 0, 0, 8],
    [5, 1, 0, 10],
    [5, 0, 0, 8],
  ]);
  expect(challenge[0]).not.toHaveProperty('AppUserNme');
  const partlyNew = fieldsOf({ yearly: [], Service: [balance(5, ''), balance(6, 8)] }, false);
  expect(balanceRecords(partlyNew, save).map(({ AppStatus }) => AppStatus)).toEqual([1, 8]);

  const verification = balanceRecords(fieldsOf(verified, true), { ...save, TchrType: 41, approver: 1001 });
  expect(verification[1]).toEqual({
    IndxId: 5,
    ...save,
    TchrType: 41,
    LeaveTypeId: 5,
    LeaveBalance: 5,
    ChlgFlag: 0,
    ChlgLimit: 1,
    AppStatus: 8,
    AppUserNme: 1001,
  });
});
