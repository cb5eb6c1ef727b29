/*
 * Lists the volunteers without attendance in a chosen month and sends the status that the teacher
 * gives one of them. Entering the page reads the months; choosing one reads the volunteers of that
 * month into VolDetailList. rate then asks for a status and saves it through volunteerList, which
 * hands the month on to giveStatus. There the status is sent under a key of its own, so that a
 * repeat after a lost answer first looks at what the server has.
 */
import { Component, computed, ElementRef, inject, signal, viewChild } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { VolunteerWithMonths } from '../../core/api/volunteer';
import { AlertService } from '../../core/feedback/alert.service';
import { HeldPages } from '../../core/feedback/held-pages';
import { QuestionService } from '../../core/feedback/question.service';
import { Code, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { inSteps } from '../../core/ui/in-steps';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { MonthFilesService } from '../month-files.service';
import { monthBadges, MonthOption, monthOptions, statusBody, UNMARKED_STATUSES } from '../monthly-status';
import { VolunteerTableComponent } from '../volunteer-table.component';

/** The volunteers who marked no attendance in a month; the teacher says how it was. */
@Component({
  selector: 'app-hvb-notmarked-attendence',
  imports: [UI, VolunteerTableComponent],
  templateUrl: './hvb-notmarked-attendence.page.html',
})
export default class HvbNotmarkedAttendencePage {
  private readonly ulorService = inject(UlorService);
  private readonly monthFiles = inject(MonthFilesService);
  private readonly alertService = inject(AlertService);
  private readonly questions = inject(QuestionService);
  private readonly unanswered = inject(UnansweredService);
  private readonly pages = inject(HeldPages);
  private readonly sessionTeacherId = inject(UserSessionService).teacher_id();

  /**
   * 0 until the page is entered; the chosen month is sent as a month of this year.
   */
  private year = 0;
  private readonly offeredMonths = signal<readonly MonthOption[]>([]);
  protected readonly monthOptions = computed(() => monthOptions(this.offeredMonths()));
  protected readonly selctdMonth = signal<Code>('');
  /**
   * Undefined as long as no offered month has the selected code.
   */
  protected readonly monthName = computed(
    () => this.monthOptions().find(({ value }) => sameCode(value, this.selctdMonth()))?.label,
  );
  protected readonly VolDetailList = signal<readonly VolunteerWithMonths[]>([]);
  protected readonly drawnVolunteers = inSteps(this.VolDetailList, this.selctdMonth);
  protected readonly badgesOf = (volunteer: VolunteerWithMonths) => monthBadges(this.offeredMonths(), volunteer);

  private readonly table = viewChild.required(VolunteerTableComponent, { read: ElementRef });
  /** Whose status is asked for and sent. */
  protected readonly rated = signal<VolunteerWithMonths | undefined>(undefined);

  protected readonly monthFile = new SavedRecord<void, readonly MonthOption[]>(
    () => this.monthFiles.read('hvbNonMarkedAttendence_month'),
    (months) => this.offeredMonths.set(months),
  );

  protected readonly volunteerList = new SavedRecord(
    (month: Code) => this.ulorService.getNonMarkedAtndVolList(this.sessionTeacherId, month),
    (answer) => {
      // Set for a refusal too, so that the rows belong to the month asked for and not to the one
      // before.
      this.VolDetailList.set(rowsOf(answer));
      if (!answer.dataStatus) this.alertService.refused(answer);
    },
  );

  constructor() {
    onLateSave(this.volunteerList.again);
  }

  ionViewWillEnter() {
    // Taken at each entry, because Ionic can keep a page alive for long, even past the end of a
    // year.
    this.year = new Date().getFullYear();
    return this.monthFile.read();
  }

  protected onDropDwnSelect(month: Code) {
    // Set before the read, so that the name of the month is right while the list is still on its
    // way.
    this.selctdMonth.set(month);
    this.volunteerList.read(month);
  }

  /** A choice leads on at once. */
  protected readonly search = () => this.alertService.error('Select Drop down');

  /**
   * The month and its list are dropped together, or the volunteers of a month no longer selected
   * would remain known.
   */
  protected readonly toMonths = () => {
    this.selctdMonth.set('');
    this.volunteerList.forget();
  };

  protected async rate(volunteer: VolunteerWithMonths) {
    // rated is also the lock: a second tap is ignored while a question or a save is under way. The
    // finally below opens it again, also after a cancel or an error.
    if (this.rated()) return;
    this.rated.set(volunteer);
    const { VolId, VolName: message } = volunteer;
    const question = { header: 'Update status', message, buttons: ['Cancel', 'Submit'] as const };
    try {
      const status = await this.questions.choose(question, UNMARKED_STATUSES, 'Field Required');
      // The month comes from the list's record, not from selctdMonth at the time of sending.
      const send = () => this.volunteerList.save((month) => this.giveStatus(VolId, month, status));
      if (status) await this.pages.during(this.table().nativeElement, send);
    } finally {
      this.rated.set(undefined);
    }
  }

  private async giveStatus(volunteer: Code, month: Code, status: Code): Promise<boolean> {
    const { year, sessionTeacherId: teacher } = this;
    const body = statusBody({ teacher, volunteer, year, month }, status);
    // Volunteer 7 in month 3 of 2024 gives monthlyStatus/7/2024/3. The status is no part of the
    // key, so it can be compared with the one sent before.
    const kind = `monthlyStatus/${volunteer}/${year}/${month}`;
    const answer = await this.unanswered.inTurn(kind, status, async () => {
      // The same status went out earlier and may have arrived though its answer was lost, so the
      // server is asked before anything is sent again.
      if (sameCode(await this.unanswered.sent<Code>(kind), status)) {
        const saved = await this.ulorService.retriveTmeLineStatus(volunteer, year, month);
        // Without an answer it stays open whether the status arrived; nothing is sent and nothing
        // is settled.
        if (!saved) return undefined;
        // The server has this status already: the earlier send is closed and reported as a
        // success. With any other status the code goes on to send.
        if (sameCode(rowsOf(saved)[0]?.Status, status)) {
          await this.unanswered.settled(kind);
          return { dataStatus: true };
        }
      }
      return this.unanswered.send(kind, status, () => this.ulorService.saveTimeLineStatus(body));
    });
    return this.alertService.outcome(answer);
  }
}
