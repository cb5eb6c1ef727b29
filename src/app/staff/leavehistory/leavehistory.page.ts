import { Component, computed, inject, input, linkedSignal, resource, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { LoaderOverlayService } from '../../core/feedback/loader-overlay.service';
import { Code, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { MONTHS, today } from '../../core/ui/day';
import { UI } from '../../core/ui/ui';
import { LEAVE_TILES, leaveDay } from '../leave-request';
import { LeaveStatusComponent } from '../leave-status.component';
import { cancelRecord, HistoryRow, isDecidedAgainst, mayCancel, mayEdit } from './history-row';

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
  private readonly loader = inject(LoaderOverlayService);
  private readonly nav = inject(NavController);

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

  private readonly entry = signal(0);
  protected readonly list = resource({
    params: () => (this.entry() ? { teacher: this.teacher(), year: this.year(), month: this.month() } : undefined),
    loader: ({ params: { teacher, year, month } }) => this.GetLeaveHis(teacher, year, month),
  });
  private readonly rows = computed(() => (this.list.hasValue() ? this.list.value() : null));
  protected readonly search = linkedSignal({ source: this.rows, computation: () => '' });
  protected readonly shown = computed(() => {
    const text = this.search().trim().toLowerCase();
    return this.rows()
      ?.filter(({ LeaveType }) => String(LeaveType).toLowerCase().includes(text))
      .map((row) => this.card(row));
  });

  private readonly isOpen = linkedSignal({ source: this.rows, computation: () => false });
  private readonly current = signal<HistoryRow | undefined>(undefined);

  ionViewWillEnter() {
    this.ask();
  }

  protected readonly ask = () => this.entry.update((count) => count + 1);

  /** The newest application first; null when the answer has no list. */
  private async GetLeaveHis(teacher: Code, year: number, month: string): Promise<HistoryRow[] | null> {
    const answer = await this.ulorService.getLeaveHistory(teacher, year, month);
    if (!answer) throw new Error('No answer');
    return Array.isArray(answer.result) ? answer.result.toReversed() : null;
  }

  protected onmonthSelect(month: string) {
    this.month.set(month);
  }

  protected beforeYear() {
    this.toYear(this.year() - 1);
  }

  protected afterYear() {
    this.toYear(this.year() + 1);
  }

  private toYear(year: number) {
    this.year.set(year);
    this.month.set('');
  }

  protected isExpanded(row: HistoryRow) {
    return this.isOpen() && this.current() === row;
  }

  protected expand(row: HistoryRow) {
    this.isOpen.update((open) => !open);
    this.current.set(row);
  }

  private card(row: HistoryRow) {
    const changes = !this.approving() && !isDecidedAgainst(row);
    return {
      row,
      from: leaveDay(row.LeaveFromDate, row.LeaveTypeId, row.LeaveSession),
      to: leaveDay(row.LeaveToDate, row.LeaveTypeId, row.LeaveSession2),
      isRejected: sameCode(row.ApprovalStatus, 2),
      mayEdit: changes && mayEdit(row, today()),
      cancel: changes && mayCancel(row, today()) && (() => this.delAlert(row)),
    };
  }

  private async delAlert(row: HistoryRow) {
    const question = 'Your applied leave will be cancelled. Are you sure you want to delete this leave ?';
    const sure = await this.alertService.confirm('Alert', question, 'Ok');
    if (sure) await this.loader.during(() => this.cancelLeave(row));
  }

  private async cancelLeave(row: HistoryRow) {
    // What is given back depends on whether it has been sanctioned by now.
    const rows = await this.GetLeaveHis(this.teacher(), this.year(), this.month()).catch(() => undefined);
    const latest = rows?.find(({ IndxId }) => sameCode(IndxId, row.IndxId));
    if (rows === undefined) return this.alertService.refused(undefined);
    if (!latest || isDecidedAgainst(latest)) return this.ask();
    const answer = await this.ulorService.TchrLeaveDelete({ records: cancelRecord(latest, today()) });
    if (!answer?.dataStatus) this.alertService.refused(answer, answer && 'Something went wrong');
    this.ask(); // after a refusal too: it may be cancelled already
  }

  protected editLeave(row: HistoryRow) {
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
    return this.nav.navigateForward(['/tabs/leave'], { queryParams });
  }
}
