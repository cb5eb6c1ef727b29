import { inject, Injectable } from '@angular/core';
import type { LeaveApplication, PastLeave, SavedLeave } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { OVERTAKEN } from '../../core/feedback/overtaken';
import { Code, ResponseEnvelope, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { UnansweredService } from '../../core/http/unanswered.service';
import { isDecidedAgainst } from '../leavehistory/history-row';

/** What `UnansweredService` remembers. */
const APPLICATION = 'leaveApplication';
const CHANGE = 'leaveChange';

type Post = () => Promise<ResponseEnvelope | undefined>;

/**
 * Did my application arrive? After a save without an answer, on this visit or an earlier one, the next save looks first.
 *
 * A new application is looked for in the history, where only one counts that wasn't there before and isn't rejected:
 * - It is there for the same leave: it has arrived, and nothing is sent, whatever the reason and document are by now.
 * - It is there, but another leave was entered since: the user hears that it has arrived, and nothing is sent.
 * - It isn't there: it is sent.
 *
 * Of an application that is changed, the server is asked how it stands:
 * - As this change has it: it has arrived, and nothing is sent.
 * - As the form was opened with it, or as an earlier change without an answer has it: the change is sent.
 * - In any other way: somebody has decided on it, changed or cancelled it. Nothing is sent, and the form is `outdated`.
 */
@Injectable({ providedIn: 'root' })
export class SentLeaves {
  private readonly ulorService = inject(UlorService);
  private readonly unanswered = inject(UnansweredService);
  private readonly turns = inject(SaveTurns);

  add(record: LeaveApplication, post: Post): Promise<ResponseEnvelope | undefined> {
    return this.unanswered.add(APPLICATION, pick(record, LEAVE), {
      rows: () => this.history(record),
      id: 'IndxId',
      isSent: (row, sent) => isListedAs(sent, row),
      post,
    });
  }

  /** Whether the application that has arrived has another reason or document than this one. */
  async isCorrected(record: LeaveApplication): Promise<boolean> {
    const listed = (await this.history(record))?.findLast((row) => isListedAs(record, row));
    const [arrived] = rowsOf(listed && (await this.ulorService.getTchrLeaveList(listed.IndxId)));
    return !!arrived && !(sameCode(arrived.suptFile, record.file) && sameCode(arrived.reasonVal, record.Remarks));
  }

  /** Of the years that this application, or the one before it, may be listed under. */
  private async history({ TchrId, AppliedDate, LeaveFromDate }: LeaveApplication): Promise<PastLeave[] | undefined> {
    const sent = await this.unanswered.sent<{ record: Leave }>(APPLICATION);
    const days = [AppliedDate, LeaveFromDate, sent?.record.LeaveFromDate ?? AppliedDate];
    const years = new Set(days.map((day) => Number(day.slice(0, 4))));
    const answers = await Promise.all([...years].map((year) => this.ulorService.getLeaveHistory(TchrId, year, '')));
    // This list comes without a status.
    return answers.includes(undefined) ? undefined : answers.flatMap((answer) => rowsWithin(answer!.result));
  }

  /** The application as the server has it. Who has left a form that was still saving sees what came of it. */
  async stored(IndxId: Code): Promise<ResponseEnvelope<SavedLeave[]> | undefined> {
    await this.turns.ended(`leave ${IndxId}`);
    return this.ulorService.getTchrLeaveList(IndxId);
  }

  /** `opened` is the application as the form was opened with it. */
  change(
    record: LeaveApplication,
    opened: SavedLeave,
    post: Post,
    outdated: () => void,
  ): Promise<ResponseEnvelope | undefined> {
    return this.turns.take(`leave ${record.IndxId}`, () => this.changeNow(record, opened, post, outdated));
  }

  private async changeNow(record: LeaveApplication, opened: SavedLeave, post: Post, outdated: () => void) {
    const answer = await this.ulorService.getTchrLeaveList(record.IndxId);
    if (!answer?.dataStatus) return answer;
    const stored: Partial<SavedLeave> = rowsOf(answer)[0] ?? {};
    const before = await this.unanswered.sent<LeaveApplication>(CHANGE);
    const hasArrived = !!before && sameCode(before.IndxId, record.IndxId) && isStoredAs(stored, before);
    if (hasArrived && JSON.stringify(pick(before, WRITTEN)) === JSON.stringify(pick(record, WRITTEN))) {
      await this.unanswered.settled(CHANGE);
      return { dataStatus: true };
    }
    if (hasArrived || CHANGEABLE.every((field) => sameCode(stored[field], opened[field])))
      return this.unanswered.send(CHANGE, record, post);
    outdated();
    const isDecided = !sameCode(stored.ApplicationStatus, opened.ApplicationStatus);
    return { dataStatus: false, message: isDecided ? 'The status of this leave has changed meanwhile' : OVERTAKEN };
  }
}

const LEAVE = ['LeaveTypeId', 'LeaveFromDate', 'LeaveToDate', 'LeaveSession', 'LeaveSession2'] as const;
const WRITTEN = [...LEAVE, 'LeaveDays', 'file', 'Remarks'] as const;

/** By its type, its days and, where it has any, its sessions a leave is known. */
type Leave = Pick<LeaveApplication, (typeof LEAVE)[number]>;

const pick = <Field extends keyof LeaveApplication>(record: LeaveApplication, fields: readonly Field[]) =>
  Object.fromEntries(fields.map((field) => [field, record[field]])) as Pick<LeaveApplication, Field>;

/** Whether a row of the history is about the leave that was sent. A rejected one is applied for anew. */
const isListedAs = (sent: Leave, row: PastLeave) =>
  LEAVE.every((field) => !sent[field] || sameCode(sent[field], row[field])) && !isDecidedAgainst(row);

/** What can differ in an application that is changed: its days stay. */
const CHANGEABLE = ['LeaveTypeId', 'suptFile', 'reasonVal', 'ApplicationStatus'] as const;

const isStoredAs = (stored: Partial<SavedLeave>, sent: LeaveApplication) => {
  const { LeaveTypeId, file: suptFile, Remarks: reasonVal, ApplicationStatus } = sent;
  const wanted = { LeaveTypeId, suptFile, reasonVal, ApplicationStatus };
  return CHANGEABLE.every((field) => sameCode(wanted[field], stored[field]));
};
