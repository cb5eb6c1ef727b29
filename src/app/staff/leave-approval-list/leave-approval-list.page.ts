import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { BalanceApplicant, LeaveApplicant } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { rowsOf, rowsWithin } from '../../core/http/envelope';
import { distinctNames } from '../../core/school/namesakes';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText } from '../../core/ui/day';
import { inSteps } from '../../core/ui/in-steps';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { isApprover, LEAVE_TILES } from '../leave-request';

/** What waits for an approver: applications, balances to verify and challenged ones. */
@Component({
  selector: 'app-leave-approval-list',
  imports: [UI],
  templateUrl: './leave-approval-list.page.html',
  styleUrl: './leave-approval-list.page.css',
})
export default class LeaveApprovalListPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);

  protected readonly back = LEAVE_TILES;
  protected readonly teacher_id = this.session.teacher_id();
  private readonly LeaveSancList = signal<LeaveApplicant[]>([]);
  private readonly LeaveBalanceSancList = signal<BalanceApplicant[]>([]);
  private readonly ChallengeList = signal<BalanceApplicant[]>([]);
  protected readonly sanctions = inSteps(this.LeaveSancList);
  private readonly verifications = inSteps(this.LeaveBalanceSancList);
  private readonly challenges = inSteps(this.ChallengeList);
  protected readonly balanceLists = computed(() =>
    [
      { title: 'Leave Balance Verification Request', rows: this.verifications() },
      { title: 'Challenge Request List', rows: this.challenges() },
    ].filter(({ rows }) => rows.length),
  );
  protected readonly nameOf = distinctNames(
    () => [...this.LeaveSancList(), ...this.LeaveBalanceSancList(), ...this.ChallengeList()],
    ({ TchrName, TchrId }) => [TchrName, TchrId],
  );
  protected readonly isEmpty = computed(() => !this.LeaveSancList().length && !this.balanceLists().length);
  protected readonly state = signal<'loading' | 'loaded' | 'failed'>('loading');
  protected readonly dayText = dayText;

  constructor() {
    onLateSave(() => this.refreshAllList());
  }

  ionViewWillEnter() {
    return this.refreshAllList();
  }

  protected readonly refreshAllList = async () => {
    this.state.set('loading');
    const arrived = !isApprover(this.session.teacher_type()) || (await this.getleavedetailsHm());
    this.state.set(arrived ? 'loaded' : 'failed');
    if (!arrived && !this.isEmpty()) this.alertService.error('Something went wrong');
  };

  /** False when one of the two requests failed. */
  private async getleavedetailsHm(): Promise<boolean> {
    const [sanctions, balances] = await Promise.all([
      this.ulorService.getTchrsLeaveListHmCount(this.teacher_id),
      this.ulorService.getTchrsBlsApprovList(this.teacher_id),
    ]);
    if (sanctions?.dataStatus) this.LeaveSancList.set(rowsOf(sanctions));
    const found = balances?.dataStatus ? balances.result : undefined;
    this.LeaveBalanceSancList.set(rowsWithin(found?.progress));
    this.ChallengeList.set(rowsWithin(found?.challenge));
    return !!sanctions && !!balances;
  }

  protected viewDetails(row: LeaveApplicant, fun: '1' | '2') {
    const queryParams = { teacher_id: row.TchrId, fun };
    return this.nav.navigateForward(['/tabs/leave-approval-details'], { queryParams });
  }

  protected viewLeaveBls({ TchrId, TchrType, TchrName, Gender }: BalanceApplicant) {
    const queryParams = { menu: 'My Leaves', from_page: 'sanction', TchrId, TchrType, TchrName, Gender };
    return this.nav.navigateForward(['/tabs/leave'], { queryParams });
  }
}
