import { Component, inject, signal } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { UlorService } from '../../core/api/ulor.service';
import { VolunteerWithMonths } from '../../core/api/volunteer';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { inSteps } from '../../core/ui/in-steps';
import { keepListPlace } from '../../core/ui/list-place';
import { onLateSave } from '../../core/ui/on-late-save';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { dayRows } from '../centre-days';
import { CentreDaysComponent } from '../centre-days.component';
import { MonthFilesService } from '../month-files.service';
import {
  CentreMonth,
  MonthOption,
  monthOptions,
  PHOTO_STATUSES,
  statusBadges,
  statusBody,
  UNMARKED_STATUSES,
} from '../monthly-status';
import { VolunteerTableComponent } from '../volunteer-table.component';

/** What the server has of a month. */
interface MonthRecord {
  /** None where the volunteer sent no photos, or no pupils were counted. */
  days?: readonly Row[];
  status?: Code;
}

/**
 * Where a teacher looks through the photos of the centres, and gives each of their months a status, once. First the
 * teacher's volunteers are listed; one of them is opened, then a month is chosen.
 */
@Component({
  selector: 'app-hvb-timeline-images',
  imports: [UI, VolunteerTableComponent, CentreDaysComponent],
  templateUrl: './hvb-timeline-images.page.html',
})
export default class HvbTimelineImagesPage {
  private readonly ulorService = inject(UlorService);
  private readonly monthFiles = inject(MonthFilesService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly turns = inject(SaveTurns);

  private year = 0;
  private readonly offeredMonths = signal<readonly MonthOption[]>([]);
  protected readonly monthOptions = () => monthOptions(this.offeredMonths());
  protected readonly monthFile = new SavedRecord<void, readonly MonthOption[]>(
    () => this.monthFiles.read('hvbattendencetimeline_month'),
    (months) => this.offeredMonths.set(months),
  );

  protected readonly volunteers = signal<readonly VolunteerWithMonths[]>([]);
  protected readonly drawnVolunteers = inSteps(this.volunteers);
  protected readonly badgesOf = (volunteer: VolunteerWithMonths) => statusBadges(this.offeredMonths(), volunteer);
  protected readonly volunteerList = new SavedRecord(
    () => this.ulorService.getTchrMappedVolList(this.session.teacher_id()),
    (answer) => {
      if (answer.dataStatus) this.volunteers.set(rowsOf(answer));
      else this.alertService.refused(answer);
    },
  );

  protected readonly openedVolunteer = signal<VolunteerWithMonths | undefined>(undefined);
  protected readonly chosen = signal<CentreMonth | undefined>(undefined);
  protected readonly days = signal<readonly Row[] | undefined>(undefined);
  protected readonly hasStatus = signal(false);
  protected readonly updateStatus = new FormControl<Code>('', Validators.required);
  protected readonly statuses = () => (this.hasStatus() ? [...PHOTO_STATUSES, ...UNMARKED_STATUSES] : PHOTO_STATUSES);
  protected readonly monthRecord = new SavedRecord<CentreMonth, MonthRecord>(
    (month) => this.readMonth(month),
    ({ days, status }) => {
      this.days.set(days);
      this.showStatus(status);
      if (!days) this.alertService.error('Attendance not available for this month');
    },
  );

  constructor() {
    keepListPlace(() => !this.openedVolunteer() && this.volunteerList.isKnown());
    onLateSave(() => this.volunteerList.read());
  }

  protected readonly isUnsaved = () => this.updateStatus.dirty;
  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => {
      this.year = new Date().getFullYear();
      this.closeVolunteer();
      void this.monthFile.read();
      void this.volunteerList.read();
    },
  );

  protected readonly closeVolunteer = () => {
    this.openedVolunteer.set(undefined);
    this.chosen.set(undefined);
    this.monthRecord.forget();
    this.updateStatus.reset();
  };

  protected chooseMonth(month: Code) {
    const volunteer = this.openedVolunteer()!.VolId;
    const chosen = { teacher: this.session.teacher_id(), volunteer, year: this.year, month };
    this.chosen.set(chosen);
    this.updateStatus.reset();
    void this.monthRecord.read(chosen);
  }

  private async readMonth(centreMonth: CentreMonth): Promise<MonthRecord | undefined> {
    const { volunteer, year, month } = centreMonth;
    const photos = await this.ulorService.getTimeLineImages(volunteer, year, month);
    if (!photos?.dataStatus) return photos && {};
    const counts = await this.ulorService.getHvbStuAttndenceCount(volunteer, year, month);
    if (!counts?.dataStatus) return counts && {};
    const given = await this.readStatus(centreMonth);
    return given && { days: dayRows(rowsOf(photos), rowsOf(counts)), status: given.status };
  }

  /** Undefined when it can't be known whether there is one. */
  private async readStatus({ volunteer, year, month }: CentreMonth): Promise<{ status?: Code } | undefined> {
    const answer = await this.ulorService.retriveTmeLineStatus(volunteer, year, month);
    return answer && { status: rowsOf(answer)[0]?.Status };
  }

  /** One that was given can't be changed. */
  private showStatus(status: Code) {
    this.hasStatus.set(!!status);
    this.updateStatus.reset(status ? String(status) : '');
    if (status) this.updateStatus.disable();
    else this.updateStatus.enable();
  }

  protected readonly save = () =>
    this.monthRecord.save(async (month) => {
      const status = this.updateStatus.value;
      // The login of a school has no teacher id: it can look, but gives no status.
      if (!status || !month.teacher) {
        this.updateStatus.markAsTouched();
        this.alertService.error('Field Required');
        showFirstGap();
        return false;
      }
      const isSaved = await this.turns.take(`month ${JSON.stringify(month)}`, () => this.giveStatus(month, status));
      if (!isSaved) return false;
      if (this.isStillOpen(month)) this.closeVolunteer();
      void this.volunteerList.read();
      return true;
    });

  /** Who didn't wait for a save may have another month open by now, also of the same volunteer. */
  private isStillOpen(month: CentreMonth): boolean {
    return this.chosen() === month;
  }

  private async giveStatus(month: CentreMonth, status: Code): Promise<boolean> {
    const given = await this.readStatus(month);
    if (!given) return this.alertService.outcome(undefined);
    if (!given.status)
      return this.alertService.outcome(await this.ulorService.saveTimeLineStatus(statusBody(month, status)));
    // It arrived with an earlier tap whose answer got lost.
    if (sameCode(given.status, status)) return this.alertService.outcome({ dataStatus: true });
    if (this.isStillOpen(month)) this.showStatus(given.status);
    this.alertService.warning('Already Data Saved');
    return false;
  }
}
