import { Component, computed, inject, input, resource, signal, viewChild } from '@angular/core';
import type { SavedLeave } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService, UNREACHED } from '../../core/feedback/alert.service';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { onLateSave } from '../../core/ui/on-late-save';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { LEAVE_TILES } from '../leave-request';
import { Balances, balancesIn } from './balances';
import { LeaveApplicationComponent } from './leave-application.component';
import { LeaveBalancesComponent } from './leave-balances.component';
import { SentLeaves } from './sent-leaves';

/** The balances of a teacher, or the form for an application: both start from the same answer. */
@Component({
  selector: 'app-leave',
  imports: [UI, LeaveBalancesComponent, LeaveApplicationComponent],
  template: `
    <app-page [heading]="heading()" [person]="person" [backTo]="back" [unsaved]="isUnsaved">
      @if (showsBalances()) {
        @for (entry of entry(); track entry) {
          <app-leave-balances #view [teacher]="teacher()" [approving]="approving()" />
        }
      } @else if (leaves.error(); as error) {
        <app-retry [text]="error.message" [run]="ask" />
      } @else if (leaves.value(); as leaves) {
        @if (editing() && !leaves.saved) {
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
  private readonly sentLeaves = inject(SentLeaves);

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

  /** A new one each time: the forms start afresh with it. */
  protected readonly entry = signal<readonly object[]>([]);
  /** What the application needs. */
  protected readonly leaves = resource({
    params: () => (this.showsBalances() ? undefined : this.entry()[0]),
    loader: async () => {
      const balances = await this.getFirstAppliedLeaveBalanceList();
      return { balances, saved: this.editing() ? await this.getTchrLeaveDetails() : undefined };
    },
  });
  protected readonly ask = () => this.entry.set([{}]);

  private readonly enter = onOpened(
    () => [this.from_page(), this.TchrId(), this.query()],
    () => {
      this.leftForm.set(false);
      this.ask();
    },
  );

  constructor() {
    onLateSave(() => {
      const view = this.view();
      if (view?.isUnsaved()) return this.refreshBalances();
      return view instanceof LeaveBalancesComponent ? view.saved.again() : this.ask(); // a challenge stays open
    });
  }

  ionViewWillEnter() {
    this.enter();
    if (this.isUnsaved()) void this.refreshBalances();
  }

  protected readonly isUnsaved = () => !!this.view()?.isUnsaved();

  protected async goleaveBalance() {
    if (!(await this.alertService.mayLeave(this.isUnsaved()))) return;
    this.leftForm.set(true);
    this.ask();
  }

  /** Under a form that stays: a leave may have been cancelled meanwhile. Without new ones it goes on with what it knows. */
  private async refreshBalances() {
    if (this.showsBalances()) return;
    const [entry] = this.entry();
    const balances = await this.getFirstAppliedLeaveBalanceList().catch(() => undefined);
    if (balances?.Service.length && entry === this.entry()[0])
      this.leaves.update((known) => known && { ...known, balances });
  }

  private async getFirstAppliedLeaveBalanceList(): Promise<Balances> {
    const { id, gender } = this.teacher();
    return balancesIn(this.said(await this.ulorService.getTchrLeaveBalanceList(id, gender)));
  }

  private async getTchrLeaveDetails(): Promise<SavedLeave | undefined> {
    const answer = await this.sentLeaves.stored(this.indexId());
    return rowsOf(this.said(answer, 'Something Went Wrong.'))[0];
  }

  /** Says a refusal. Without an answer the page can't go on. */
  private said<T>(answer: ResponseEnvelope<T> | undefined, failed = UNREACHED): ResponseEnvelope<T> {
    if (!answer) throw new Error(failed);
    if (!answer.dataStatus) this.alertService.refused(answer);
    return answer;
  }
}
