import { Code } from '../../core/http/envelope';

/** Who decides, in turn. Each has two codes: the odd one approves, the even one rejects; 0 still waits. */
const APPROVERS = ['HM', 'BEO', 'DEO', 'CEO'];

export interface StatusLine {
  value: string;
  /** The colour. */
  mark: string;
}

const isDecision = (code: Code) => /^[1-8]$/.test(String(code));

export const isApproved = (code: Code) => isDecision(code) && Number(code) % 2 === 1;
export const isRejected = (code: Code) => isDecision(code) && !isApproved(code);

/** What became of an application. In some counsellings the approver isn't named; the city corporation has its own. */
export function approvalLine(
  code: Code,
  { type9, corporation }: { type9: boolean; corporation: boolean },
): StatusLine | undefined {
  if (String(code) === '0') return { value: 'Approval Pending', mark: 'yellow' };
  if (!isDecision(code)) return undefined;
  const approver = APPROVERS[Math.ceil(Number(code) / 2) - 1];
  const by = type9 ? '' : ` by ${corporation && approver === 'BEO' ? 'AEO' : approver}`;
  return isApproved(code)
    ? { value: `Approved${by}`, mark: 'green' }
    : { value: `Rejected${by} (Kindly reapply the form)`, mark: 'red' };
}
