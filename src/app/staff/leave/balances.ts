import type { LeaveBalance, LeaveBalances, LeaveBalanceSave } from '../../core/api/staff';
import { Code, ResponseEnvelope, rowsWithin } from '../../core/http/envelope';

/** All lists that a page shows. */
export type Balances = Record<'yearly' | 'Service', readonly LeaveBalance[]>;

/** Without service leaves the others don't count, either. */
export function balancesIn({ dataStatus, result }: ResponseEnvelope<LeaveBalances>): Balances {
  const Service = dataStatus ? rowsWithin(result?.Service) : [];
  return { yearly: Service.length ? rowsWithin(result?.yearly) : [], Service };
}

/** Where a balance stands on its way; 0 or nothing when it was never entered. */
export const WAITING = 1;
const VERIFIED = 8;
export const CHALLENGED = 10;

export const statusOf = ({ ApprovalStatus }: LeaveBalance) => Number(ApprovalStatus ?? 0);
const challengesLeft = ({ ChlgLimit }: LeaveBalance) => Number(ChlgLimit ?? 0);
/** Somebody has saved in between: a challenge takes one of those that are left, whatever it marks. */
export const isSavedSince = (before: LeaveBalance, now: LeaveBalance) =>
  statusOf(before) !== statusOf(now) || challengesLeft(before) !== challengesLeft(now);
/** In the last challenge. */
export const isChallenged = ({ ChlgFlag }: LeaveBalance) => !!Number(ChlgFlag);
const anyVerifiedLeft = (rows: readonly LeaveBalance[]) =>
  rows.some((row) => statusOf(row) === VERIFIED && challengesLeft(row) !== 0);

export const mayChallenge = (rows: readonly LeaveBalance[]) =>
  anyVerifiedLeft(rows) && !rows.some((row) => statusOf(row) === CHALLENGED && challengesLeft(row) === 1);

/** The marks of the last challenge show once no other one can follow. */
export const showsLastMarks = (rows: readonly LeaveBalance[]) =>
  !anyVerifiedLeft(rows) && rows.some((row) => statusOf(row) === CHALLENGED && challengesLeft(row) === 0);

/** A balance on the screen. */
export interface BalanceField {
  row: LeaveBalance;
  yearly: boolean;
  text: string;
  /** Can be edited. */
  open: boolean;
  edited: boolean;
  /** The user has been there. */
  touched: boolean;
  /** In the challenge that is being made. */
  marked: boolean;
}

/**
 * A teacher fills in a list that was never entered, which its first row tells. Everything else is locked, and so is what an
 * approver has decided within it.
 */
export function fieldsOf({ yearly, Service }: Balances, forApprover: boolean): BalanceField[] {
  const fields = (rows: readonly LeaveBalance[], yearly: boolean) => {
    const isNew = !forApprover && rows.length > 0 && !statusOf(rows[0]);
    return rows.map((row) => {
      const open = isNew && statusOf(row) <= WAITING;
      const text = open ? '' : shownBalance(row, yearly);
      return { row, yearly, text, open, edited: false, touched: false, marked: isChallenged(row) };
    });
  };
  return [...fields(yearly, true), ...fields(Service, false)];
}

/** By the user, since the page shows it. */
export const isChanged = ({ row, edited, marked }: BalanceField) => edited || marked !== isChallenged(row);

const mayHoldHalves = (row: LeaveBalance, yearly: boolean) => yearly && Number(row.LeaveTypeId) === 2;

/** None counts as 0: a locked field can't be filled in. */
function shownBalance(row: LeaveBalance, yearly: boolean): string {
  const balance = row.LeaveBalance || 0;
  return String(mayHoldHalves(row, yearly) ? balance : Math.round(Number(balance)));
}

export const lengthOf = ({ row, yearly }: BalanceField) => (mayHoldHalves(row, yearly) ? 4 : 3);

/** Service leaves that may exceed their limit. */
const UNLIMITED = [1, 12];

/** What is wrong with a field; undefined when it is fine. */
export function problemOf({ row, yearly, text }: BalanceField): string | undefined {
  if (!text) return 'Required';
  const digits = mayHoldHalves(row, yearly) ? /^(\d+\.?\d*|\.\d+)$/ : /^\d+$/;
  if (!digits.test(text)) return 'Invalid';
  const limited = yearly || !UNLIMITED.includes(Number(row.LeaveTypeId));
  return limited && Number(text) > parseFloat(String(row.YearlyLimit)) ? `Limit ${row.YearlyLimit}` : undefined;
}

/** Who saves balances, and whose they are. */
export interface BalanceSave {
  TchrId: Code;
  TchrType: Code;
  BalanceDate: string;
  /** The approver, when this is a verification. */
  approver?: Code;
}

/**
 * What is sent: the teacher's first entry or, once some balance is verified, a challenge; for an approver the
 * verification.
 */
export function balanceRecords(
  fields: readonly BalanceField[],
  { approver, ...save }: BalanceSave,
): LeaveBalanceSave[] {
  const challenge = approver === undefined && fields.some(({ row }) => statusOf(row) === VERIFIED);
  return fields.map(({ row, text, open, marked }) => {
    const record = {
      IndxId: row.IndxId,
      ...save,
      LeaveTypeId: row.LeaveTypeId,
      LeaveBalance: Number(text),
      ChlgFlag: 0,
      ChlgLimit: row.ChlgLimit,
    };
    if (!challenge) {
      const verified = approver !== undefined;
      return { ...record, AppStatus: verified ? VERIFIED : WAITING, AppUserNme: verified ? approver : '' };
    }
    return {
      ...record,
      ChlgFlag: Number(marked),
      ChlgLimit: Math.max(0, challengesLeft(row) - 1),
      AppStatus: marked ? CHALLENGED : open ? WAITING : row.ApprovalStatus,
    };
  });
}
