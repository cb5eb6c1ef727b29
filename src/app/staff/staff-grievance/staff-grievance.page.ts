import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import type { Grievance, GrievanceChange, GrievanceStaff, ListedGrievance } from '../../core/api/staff';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, rowsOf, sameCode } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { GrievanceFormComponent } from './grievance-form.component';
import { cardsOf, CHANGED, found, REOPENED, RESOLVED, SUBMITTED } from './grievance-records';
import { Language, textsIn } from './grievance-texts';
import { GrievanceService } from './grievance.service';

const LIST = 1;
const FORM = 2;

/** What `UnansweredService` remembers of a reopened grievance, until its office knows. */
const noteOf = ({ IndexId }: ListedGrievance) => `grievanceReopening/${IndexId}`;

/** The staff member's grievances, and the way to raise, change and reopen one. */
@Component({
  selector: 'app-staff-grievance',
  imports: [UI, GrievanceFormComponent],
  templateUrl: './staff-grievance.page.html',
  styleUrl: './staff-grievance.page.css',
})
export default class StaffGrievancePage {
  private readonly grievances = inject(GrievanceService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly unanswered = inject(UnansweredService);

  readonly pageid = input<Code>();
  protected readonly screen = linkedSignal(() => Number(this.pageid()));

  protected readonly language = signal<Language>('தமிழ்');
  protected readonly texts = computed(() => textsIn(this.language()));
  protected readonly text = computed(() => this.texts().langJson);

  protected readonly staff = signal<Partial<GrievanceStaff>>({});
  /** Undefined while none has come, or when the platform refused. */
  protected readonly rows = signal<readonly ListedGrievance[] | undefined>(undefined);
  protected readonly state = signal<'asked' | 'given' | 'refused' | 'unreachable'>('asked');
  private request = 0;

  protected readonly search = signal('');
  protected readonly shown = computed(() =>
    found(cardsOf(this.rows() ?? [], this.session.block_id(), this.texts()), this.search()).map((card) => ({
      ...card,
      reopen: () => this.updateGrievanceStatus(card.row),
    })),
  );
  protected readonly selectedRowData = signal<ListedGrievance | undefined>(undefined);

  protected readonly submitted = SUBMITTED;
  protected readonly resolved = RESOLVED;

  ionViewWillEnter() {
    this.getTeacherInfo();
    if (this.screen() === LIST) this.getSavedGrievanceData();
  }

  private async getTeacherInfo() {
    const answer = await this.grievances.TeacherDetailsGet(this.session.teacher_id());
    if (answer?.dataStatus) this.staff.set(answer.result?.[0] ?? {});
  }

  /** What is on the screen stays until an answer has come; only the answer to the latest question counts. */
  protected readonly getSavedGrievanceData = async () => {
    const request = ++this.request;
    const answer = await this.grievances.getStaffGrievance(this.session.teacher_id());
    if (request !== this.request) return;
    if (!answer) {
      this.state.set('unreachable');
      if (this.rows()) this.alertService.refused(undefined);
      return;
    }
    this.state.set(answer.dataStatus ? 'given' : 'refused');
    this.rows.set(answer.dataStatus ? rowsOf(answer) : undefined);
    for (const row of this.rows() ?? []) if (isReopened(row)) void this.tellOfReopened(row);
  };

  /** Its office hears of it once, also when the line drops in between, or no answer came to the reopening itself. */
  private tellOfReopened(row: ListedGrievance) {
    return this.grievances.reopening.take(row.IndexId, async () => {
      if (!(await this.unanswered.sent(noteOf(row)))) return;
      const saved = row.id ? row : this.reopened(row);
      const isTold = await this.grievances.follow({ dataStatus: true, IndxID: row.IndexId }, saved, row, REOPENED);
      if (isTold) await this.unanswered.settled(noteOf(row));
    });
  }

  private reopened({ IndexId }: ListedGrievance): GrievanceChange {
    return { IndexId, GrievanceStatus: REOPENED, Flag: 1, TeacherId: this.session.teacher_id() };
  }

  /** During a search only what was found stays: its words are in the other language. */
  protected onToggle(isTamil: boolean) {
    this.rows.set(this.rows() && this.shown().map(({ row }) => row));
    this.search.set('');
    this.language.set(isTamil ? 'தமிழ்' : 'English');
  }

  protected open(row?: ListedGrievance) {
    this.selectedRowData.set(row);
    this.search.set('');
    this.screen.set(FORM);
  }

  /** What was saved is in the list at once: the next change starts from it, however slow the new list is. */
  protected readonly changed = (saved?: Partial<Grievance>) => {
    this.rows.update((rows) =>
      rows?.map((row) => (sameCode(row.IndexId, saved?.IndexId) ? { ...row, ...saved } : row)),
    );
    this.getTeacherInfo();
    this.getSavedGrievanceData();
  };

  private updateGrievanceStatus(row: ListedGrievance) {
    // The button is a new one when the user comes back to the list.
    if (this.grievances.reopening.isTaken(row.IndexId)) return undefined;
    return this.grievances.reopening.take(row.IndexId, async () => {
      const stored = await this.grievances.stored(row.IndexId);
      if (!stored?.dataStatus) return this.alertService.refused(stored);
      if (rowsOf(stored).some(({ GrievanceStatus }) => Number(GrievanceStatus) !== RESOLVED)) {
        const wasSent = await this.unanswered.sent(noteOf(row));
        this.changed();
        return wasSent ? undefined : this.alertService.warning(CHANGED);
      }
      await this.unanswered.note(noteOf(row), true);
      const answer = await this.grievances.saveStaffGrievance({ records: this.reopened(row) });
      if (!answer) this.changed();
      else if (!answer.dataStatus) await this.unanswered.settled(noteOf(row));
      if (!this.alertService.outcome(answer)) return undefined;
      const GrievanceStatus = REOPENED;
      this.changed({ IndexId: row.IndexId, GrievanceStatus });
      void this.tellOfReopened({ ...row, GrievanceStatus }); // the new list may not come
      return undefined;
    });
  }
}

const isReopened = ({ GrievanceStatus }: ListedGrievance) => Number(GrievanceStatus) === REOPENED;
