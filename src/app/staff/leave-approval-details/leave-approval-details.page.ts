import { Component, computed, inject, input, linkedSignal, resource, signal } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { LeaveRequest } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { FIRST_COUNTS } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText } from '../../core/ui/day';
import { inSteps } from '../../core/ui/in-steps';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { isApprover, leaveDay } from '../leave-request';
import { LeaveStatusComponent } from '../leave-status.component';
import { Decision, decisionRecord, DECISIONS, decisionsOn, isPossible, isUnchanged } from './decisions';

interface Shown {
  about: string;
  /** Undefined until they have come. */
  rows?: readonly LeaveRequest[];
}

/** One teacher's requests, and the approver's decision on each. */
@Component({
  selector: 'app-leave-approval-details',
  imports: [UI, LeaveStatusComponent],
  templateUrl: './leave-approval-details.page.html',
  styleUrl: './leave-approval-details.page.css',
})
export default class LeaveApprovalDetailsPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly alertCtrl = inject(AlertController);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);
  private readonly turns = inject(SaveTurns);
  protected readonly uploadService = inject(UploadService);

  /** The teacher who applied. */
  readonly teacher_id = input<string>();
  /** "1" for the requests that wait, "2" for earlier ones. */
  readonly fun = input<string>();

  protected readonly own_id = this.session.teacher_id();
  private readonly own = { username: this.session.ulor_username(), type: this.session.teacher_type() };

  private readonly entry = signal(0);
  protected readonly list = resource({
    params: () => (this.entry() ? { teacher: this.teacher_id(), fun: this.fun() } : undefined),
    loader: ({ params, abortSignal }) => this.requests(params, abortSignal),
  });
  /** They stay while the same ones are asked for again. */
  private readonly rows = linkedSignal<Shown, readonly LeaveRequest[]>({
    source: () => ({
      about: `${this.teacher_id()} ${this.fun()}`,
      rows: this.list.error() ? [] : this.list.value(),
    }),
    computation: ({ about, rows }, before) => rows ?? (before?.source.about === about ? before.value : []),
  });
  private readonly drawn = inSteps(this.rows);
  protected readonly cards = computed(() =>
    this.drawn().map((request) => ({
      request,
      from: leaveDay(request.LeaveFrmDate, request.LeaveTypeId, request.LeaveSession),
      to: leaveDay(request.LeaveToDate, request.LeaveTypeId, request.LeaveSession2),
      decisions: (sameCode(this.fun(), 2) ? [] : decisionsOn(request, this.own.type)).map((decision) => ({
        decision,
        run: () => this.decide(request, decision),
      })),
    })),
  );

  /** These rest until the list has come anew. */
  private readonly decided = signal<readonly Code[]>([]);
  /** Of rejections that didn't succeed. */
  private readonly reasons = new Map<Code, string>();
  protected readonly dayText = dayText;

  constructor() {
    onLateSave(() => this.ask());
  }

  ionViewWillEnter() {
    this.ask();
  }

  protected readonly ask = () => this.entry.update((count) => count + 1);

  private async requests(
    { teacher, fun }: Record<'teacher' | 'fun', Code>,
    later: AbortSignal,
  ): Promise<LeaveRequest[]> {
    if (!isApprover(this.own.type)) return [];
    const known = this.decided();
    const answer = await this.ulorService.getTchrsLeaveListHm(this.own_id, teacher, fun);
    if (!answer) throw new Error('No answer');
    // What was decided after the question still stands in this list as it was.
    if (!later.aborted) this.decided.update((ids) => ids.filter((id) => !known.includes(id)));
    return rowsOf(answer);
  }

  protected rests(request: LeaveRequest, decision: Decision) {
    return this.decided().includes(request.IndxId) || !isPossible(decision, request);
  }

  private async decide(request: LeaveRequest, decision: Decision) {
    const reason = decision === 'Reject' ? await this.rejectAlert(this.reasons.get(request.IndxId)) : '';
    if (reason !== undefined) await this.leaveApproveHm(request, decision, reason);
  }

  /** The reason; undefined when there is none after all. */
  private async rejectAlert(value = ''): Promise<string | undefined> {
    const alert = await this.alertCtrl.create({
      header: 'Reject Reason',
      inputs: [{ type: 'textarea', name: 'reason', placeholder: 'Enter Reject Reason', value }],
      buttons: [
        { text: 'Cancel', role: 'cancel' },
        { text: 'Save', role: 'save', handler: ({ reason }) => !!reason },
      ],
    });
    await alert.present();
    const { role, data } = await alert.onDidDismiss();
    return role === 'save' ? data.values.reason : undefined;
  }

  private async leaveApproveHm(request: LeaveRequest, decision: Decision, reason: string) {
    const answer = await this.turns.take(`leave ${request.IndxId}`, () => this.send(request, decision, reason));
    if (Number(answer?.['status']) !== 200) {
      this.alertService.refused(answer, answer && 'Something went wrong');
      this.reasons.set(request.IndxId, reason);
      if (!answer) this.list.reload(); // it may have arrived
      return;
    }
    const { said } = DECISIONS[decision];
    if (decision === 'Reject') this.alertService.error(said);
    else this.alertService.success(said);
    this.decided.update((ids) => [...ids, request.IndxId]);
    setTimeout(() => this.list.reload(), 500); // the server needs a moment
  }

  /** Nothing is sent when the teacher or an approver has changed the request since it was listed. */
  private async send(request: LeaveRequest, decision: Decision, reason: string): Promise<ResponseEnvelope | undefined> {
    const answer = await this.latest(request);
    if (!answer?.dataStatus) return answer;
    const stored = answer.result;
    const { ApprovalStatus } = DECISIONS[decision];
    const decided = (status: Code) => `leave/${request.IndxId} ${status}`;
    if (stored && isUnchanged(request, stored)) {
      this.turns.sent.add(decided(ApprovalStatus));
      return this.ulorService.leaveApproveHm({ records: decisionRecord(request, decision, this.own, reason) });
    }
    const isOwn = this.turns.sent.has(decided(stored?.ApprStatus));
    if (isOwn && sameCode(stored?.ApprStatus, ApprovalStatus)) return { dataStatus: true, status: 200 };
    this.list.reload();
    return { dataStatus: false, message: isOwn ? FIRST_COUNTS : 'The status of this leave has changed meanwhile' };
  }

  /** As the server has it by now, among those that wait or the earlier ones. No result: it was cancelled. */
  private async latest({ IndxId }: LeaveRequest): Promise<ResponseEnvelope<LeaveRequest> | undefined> {
    let refusal: ResponseEnvelope | undefined;
    for (const fun of ['1', '2']) {
      const answer = await this.ulorService.getTchrsLeaveListHm(this.own_id, this.teacher_id(), fun);
      if (!answer) return undefined;
      const result = rowsOf(answer).find((row) => sameCode(row.IndxId, IndxId));
      if (result) return { dataStatus: true, result };
      if (!answer.dataStatus) refusal = answer;
    }
    return refusal ?? { dataStatus: true };
  }

  protected leaveHistory() {
    const queryParams = { from_page: 'sanction', TchrId: this.teacher_id() };
    return this.nav.navigateForward(['/tabs/leavehistory'], { queryParams });
  }

  protected leaveBalance({ TchrType, TchrName, Gender }: LeaveRequest) {
    const TchrId = this.teacher_id();
    const queryParams = { menu: 'My Leaves', from_page: 'sanction', TchrId, TchrType, TchrName, Gender };
    return this.nav.navigateForward(['/tabs/leave'], { queryParams });
  }
}
