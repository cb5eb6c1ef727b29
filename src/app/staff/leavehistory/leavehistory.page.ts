import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { PastLeave } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UnsavedWork } from '../../core/feedback/unsaved-work';
import { Code, ResponseEnvelope, rowsWithin, sameCode } from '../../core/http/envelope';
import { KeptList } from '../../core/http/kept-list';
import { SaveTurns } from '../../core/http/save-turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { MONTHS, today } from '../../core/ui/day';
import { inSteps } from '../../core/ui/in-steps';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { LEAVE_TILES, leaveDay } from '../leave-request';
import { LeaveStatusComponent } from '../leave-status.component';
import { cancelRecord, isDecidedAgainst, mayCancel, mayEdit } from './history-row';

/** A teacher's applications of a year or a month. An approver only reads them. */
@Component({
  selector: 'app-leavehistory',
  imports: [UI, LeaveStatusComponent],
  templateUrl: './leavehistory.page.html',
  styleUrl: './leavehistory.page.css',
})
export default class LeavehistoryPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly turns = inject(SaveTurns);
  private readonly unsaved = inject(UnsavedWork);

  /** "sanction" when an approver looks at a teacher. */
  readonly from_page = input<string>();
  readonly TchrId = input<string>();
  readonly Designation = input<string>();
  readonly Category = input<string>();
  readonly SchlId = input<string>();
  readonly Gender = input<string>();

  protected readonly back = LEAVE_TILES;
  protected readonly teacher_id = this.session.teacher_id();
  protected readonly approving = computed(() => this.from_page() === 'sanction');
  protected readonly teacher = computed(() => (this.approving() ? this.TchrId() : this.teacher_id));

  protected readonly months = MONTHS.map((label, index) => ({ label, value: String(index + 1) }));
  private readonly thisYear = new Date().getFullYear();
  protected readonly year = signal(this.thisYear);
  /** "1" to "12", or nothing for the whole year. */
  protected readonly month = signal('');
  protected readonly isLastYear = computed(() => this.year() > this.thisYear);

  /** The newest application first. An answer may have no list, or an empty one. */
  protected readonly hasList = signal(true);
  protected readonly list = new KeptList<
    [teacher: Code, year: number, month: string],
    ResponseEnvelope<PastLeave[]>,
    PastLeave
  >(
    (period) => this.ulorService.getLeaveHistory(...period),
    ({ result }) => {
      this.hasList.set(Array.isArray(result));
      return rowsWithin(result).toReversed();
    },
  );
  /** Stays while the same list is read anew. */
  protected readonly search = linkedSignal({ source: () => `${this.year()} ${this.month()}`, computation: () => '' });
  private readonly found = computed(() => {
    const text = this.search().trim().toLowerCase();
    return this.list.rows().filter(({ LeaveType }) => String(LeaveType).toLowerCase().includes(text));
  });
  private readonly drawn = inSteps(this.found, () => `${this.year()} ${this.month()} ${this.search()}`);
  protected readonly cards = computed(() => this.drawn().map((row) => this.card(row)));

  private readonly isOpen = linkedSignal({ source: this.list.rows, computation: () => false });
  private readonly current = signal<PastLeave | undefined>(undefined);

  constructor() {
    onLateSave(() => this.GetLeaveHis());
  }

  ionViewWillEnter() {
    return this.GetLeaveHis();
  }

  private GetLeaveHis() {
    return this.list.read(this.teacher(), this.year(), this.month());
  }

  protected onmonthSelect(month: string) {
    this.month.set(month);
    return this.GetLeaveHis();
  }

  protected beforeYear() {
    return this.toYear(this.year() - 1);
  }

  protected afterYear() {
    return this.toYear(this.year() + 1);
  }

  private toYear(year: number) {
    this.year.set(year);
    this.month.set('');
    return this.GetLeaveHis();
  }

  protected isExpanded(row: PastLeave) {
    return this.isOpen() && this.current() === row;
  }

  protected expand(row: PastLeave) {
    this.isOpen.update((open) => !open);
    this.current.set(row);
  }

  private card(row: PastLeave) {
    const changes = !this.approving() && !isDecidedAgainst(row);
    return {
      row,
      from: leaveDay(row.LeaveFromDate, row.LeaveTypeId, row.LeaveSession),
      to: leaveDay(row.LeaveToDate, row.LeaveTypeId, row.LeaveSession2),
      isRejected: sameCode(row.ApprovalStatus, 2),
      edit: changes && mayEdit(row, today()) && (() => this.editLeave(row)),
      cancel: changes && mayCancel(row, today()) && (() => this.delAlert(row)),
    };
  }

  private async delAlert(row: PastLeave) {
    const question = 'Your applied leave will be cancelled. Are you sure you want to delete this leave ?';
    const sure = await this.alertService.confirm('Alert', question, 'Ok');
    if (sure) await this.turns.take(`leave ${row.IndxId}`, () => this.cancelLeave(row));
  }

  private async cancelLeave(row: PastLeave) {
    // What is given back depends on whether it has been sanctioned by now. It may be cancelled already.
    const listed = await this.ulorService.getLeaveHistory(this.teacher(), this.year(), this.month());
    if (!listed) return this.alertService.refused(undefined);
    const latest = rowsWithin(listed.result).find(({ IndxId }) => sameCode(IndxId, row.IndxId));
    // This list may come without a status.
    if (!latest && !(listed.dataStatus ?? listed.result)) this.alertService.refused(listed);
    if (latest && !isDecidedAgainst(latest)) {
      const answer = await this.ulorService.TchrLeaveDelete({ records: cancelRecord(latest, today()) });
      if (!answer?.dataStatus) this.alertService.refused(answer, answer && 'Something went wrong');
    }
    void this.GetLeaveHis(); // after a refusal too: it may be cancelled already
  }

  private async editLeave(row: PastLeave) {
    // The form takes the place of an application that lies under this page.
    if (!(await this.alertService.mayDrop(this.unsaved.exists()))) return;
    const queryParams = {
      menu: 'Apply Leaves',
      from_page: 'history',
      TchrId: this.teacher(),
      TchrName: row.TchrName,
      Designation: this.Designation(),
      Category: this.Category(),
      SchlId: this.SchlId(),
      Gender: this.Gender(),
      indexId: row.IndxId,
      leaveTypeId: row.LeaveTypeId,
    };
    await this.nav.navigateForward(['/tabs/leave'], { queryParams });
  }
}
