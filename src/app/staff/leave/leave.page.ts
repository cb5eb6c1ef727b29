import { Component, computed, inject, input, resource, signal, viewChild } from '@angular/core';
import type { SavedLeave } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService, UNREACHED } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsWithin } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { LEAVE_TILES } from '../leave-request';
import { Balances } from './balances';
import { LeaveApplicationComponent } from './leave-application.component';
import { LeaveBalancesComponent } from './leave-balances.component';

/** The balances of a teacher, or the form for an application: both start from the same answer. */
@Component({
  selector: 'app-leave',
  imports: [UI, LeaveBalancesComponent, LeaveApplicationComponent],
  template: `
    <app-page [heading]="heading()" [person]="person" [backTo]="back" [unsaved]="isUnsaved">
      @if (leaves.error(); as error) {
        <app-retry [text]="error.message" [run]="ask" />
      } @else if (leaves.value(); as leaves) {
        @if (showsBalances()) {
          <app-leave-balances
            #view
            [balances]="leaves.balances"
            [teacher]="teacher()"
            [approving]="approving()"
            (outdated)="ask()"
          />
        } @else if (editing() && !leaves.saved) {
          <p class="app-empty">No Data Found</p>
        } @else {
          <app-leave-application
            #view
            [balances]="leaves.balances"
            [saved]="leaves.saved"
            [query]="query()"
            (balanceAsked)="goleaveBalance()"
            (outdated)="ask()"
          />
        }
      }
      @let form = view();
      @if (form?.maySubmit()) {
        <ion-footer>
          <app-action [run]="form.submit">Submit</app-action>
        </ion-footer>
      }
    </app-page>
  `,
})
export default class LeavePage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);

  /** "My Leaves" for the balances. */
  readonly menu = input<string>();
  /** "sanction" when an approver looks at a teacher, "history" when an application is edited. */
  readonly from_page = input<string>();
  readonly TchrId = input<string>();
  readonly TchrName = input<string>();
  readonly TchrType = input<string>();
  readonly Gender = input<string>();
  readonly Designation = input<string>();
  readonly Category = input<string>();
  readonly indexId = input<string>();
  readonly leaveTypeId = input<string>();

  protected readonly view = viewChild<LeaveBalancesComponent | LeaveApplicationComponent>('view');
  protected readonly back = LEAVE_TILES;
  protected readonly person =
    Number(this.session.usertype()) === 14 ? this.session.teacher_name() : this.session.ulor_username();

  /** The teacher has gone on from the application to the balances. */
  private readonly leftForm = signal(false);
  protected readonly showsBalances = computed(() => this.leftForm() || this.menu() === 'My Leaves');
  protected readonly approving = computed(() => !this.leftForm() && this.from_page() === 'sanction');
  protected readonly editing = computed(() => !this.showsBalances() && this.from_page() === 'history');
  protected readonly heading = computed(() => {
    if (this.showsBalances()) return this.approving() ? 'Leave Available' : 'My Leaves';
    return this.editing() ? 'Edit Leaves' : 'Apply Leaves';
  });

  protected readonly teacher = computed(() => ({
    id: this.approving() ? this.TchrId() : this.session.teacher_id(),
    name: this.approving() ? this.TchrName() : this.session.teacher_name(),
    type: this.TchrType(),
    gender: this.Gender() ?? '',
  }));
  protected readonly query = computed(() => ({
    menu: this.menu(),
    Designation: this.Designation(),
    Category: this.Category(),
    Gender: this.Gender(),
    indexId: this.indexId(),
    leaveTypeId: this.leaveTypeId(),
  }));

  /** Asked for anew at every entry; the forms start afresh with the answer. */
  private readonly entry = signal(0);
  protected readonly leaves = resource({
    params: () => this.entry() || undefined,
    loader: async () => {
      const balances = await this.getFirstAppliedLeaveBalanceList();
      return { balances, saved: this.editing() ? await this.getTchrLeaveDetails() : undefined };
    },
  });
  protected readonly ask = () => this.entry.update((count) => count + 1);

  private readonly enter = onOpened(
    () => [this.from_page(), this.TchrId(), this.query()],
    () => {
      this.leftForm.set(false);
      this.ask();
    },
  );

  /** Whoever comes back to a form, as from the history, finds the latest balances. */
  ionViewWillEnter() {
    this.enter();
    if (this.isUnsaved() && !this.showsBalances()) void this.refreshBalances();
  }

  protected readonly isUnsaved = () => !!this.view()?.isUnsaved();

  protected async goleaveBalance() {
    if (!(await this.alertService.mayLeave(this.isUnsaved()))) return;
    this.leftForm.set(true);
    this.ask();
  }

  /** A leave may have been cancelled meanwhile. Without new balances the form goes on with what it knows. */
  private async refreshBalances() {
    const entry = this.entry();
    const balances = await this.getFirstAppliedLeaveBalanceList().catch(() => undefined);
    if (balances?.Service.length && entry === this.entry())
      this.leaves.update((known) => known && { ...known, balances });
  }

  private async getFirstAppliedLeaveBalanceList(): Promise<Balances> {
    const { id, gender } = this.teacher();
    const found = this.resultOf(await this.ulorService.getTchrLeaveBalanceList(id, gender));
    const Service = rowsWithin(found?.Service);
    return { yearly: Service.length ? rowsWithin(found?.yearly) : [], Service };
  }

  private async getTchrLeaveDetails(): Promise<SavedLeave | undefined> {
    const answer = await this.ulorService.getTchrLeaveList(this.indexId() as Code);
    return this.resultOf(answer, 'Something Went Wrong.')?.[0];
  }

  /** Nothing after a refusal, which is said. Without an answer the page can't go on. */
  private resultOf<T>(answer: ResponseEnvelope<T> | undefined, failed = UNREACHED): T | undefined {
    if (!answer) throw new Error(failed);
    if (!answer.dataStatus) this.alertService.refused(answer);
    return answer.dataStatus ? answer.result : undefined;
  }
}
