/*
 * Leads a teacher from the list of volunteers to a month of one of them, shows its photos and
 * counts day by day, and takes a status for it. chooseMonth makes one CentreMonth object, with
 * which monthRecord reads the days; only if there are days does given read the status, and
 * showStatus puts it into the control. save sends the choice through given and reads the
 * volunteers again, since their badges come from that list. closeVolunteer drops all that belongs
 * to the opened volunteer's month.
 */
import { Component, inject, signal } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { UlorService } from '../../core/api/ulor.service';
import { TimelineStatus, VolunteerWithMonths } from '../../core/api/volunteer';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, Row, rowsOf } from '../../core/http/envelope';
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
      // A refusal leaves the list that was there before and only shows the alert.
      if (answer.dataStatus) this.volunteers.set(rowsOf(answer));
      else this.alertService.refused(answer);
    },
  );

  protected readonly openedVolunteer = signal<VolunteerWithMonths | undefined>(undefined);
  protected readonly chosen = signal<CentreMonth | undefined>(undefined);
  /** None where the volunteer sent no photos, or no pupils were counted. */
  protected readonly days = signal<readonly Row[] | undefined>(undefined);
  protected readonly monthRecord = new SavedRecord<CentreMonth, { days?: readonly Row[] }>(
    (month) => this.readDays(month),
    ({ days }, month) => {
      // Set also when undefined, so that the days of the month before disappear. Without days
      // there is nothing to judge, and the status isn't read.
      this.days.set(days);
      if (days) void this.given.read(month);
      else this.alertService.error('Attendance not available for this month');
    },
  );

  protected readonly hasStatus = signal(false);
  protected readonly updateStatus = new FormControl<Code>('', Validators.required);
  /**
   * A status already given may be one for unmarked attendance, so those join the options only
   * then; a new status is chosen from PHOTO_STATUSES alone.
   */
  protected readonly statuses = () => (this.hasStatus() ? [...PHOTO_STATUSES, ...UNMARKED_STATUSES] : PHOTO_STATUSES);
  /** One that was given can't be changed. */
  protected readonly given = new EditedRecord<CentreMonth, ResponseEnvelope<Pick<TimelineStatus, 'Status'>[]>>({
    // The text depends on the order of the properties, so chooseMonth has to keep building the
    // object in the same order for a month to keep its name.
    name: (month) => `monthlyStatus/${JSON.stringify(month)}`,
    ask: ({ volunteer, year, month }) => this.ulorService.retriveTmeLineStatus(volunteer, year, month),
    value: statusIn,
    isFinal: (answer) => !!statusIn(answer),
    overtaken: 'Already Data Saved',
    show: (answer) => this.showStatus(statusIn(answer)),
  });

  constructor() {
    // True only while the list itself is on view and has been read.
    keepListPlace(() => !this.openedVolunteer() && this.volunteerList.isKnown());
    onLateSave(() => this.volunteerList.read());
  }

  /**
   * A reset makes the control pristine, so only a choice made by the user counts as unsaved.
   */
  protected readonly isUnsaved = () => this.updateStatus.dirty;
  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => {
      this.year = new Date().getFullYear();
      // The page starts at the list again before the two reads, which run side by side and are not
      // awaited.
      this.closeVolunteer();
      void this.monthFile.read();
      void this.volunteerList.read();
    },
  );

  protected readonly closeVolunteer = () => {
    this.openedVolunteer.set(undefined);
    this.chosen.set(undefined);
    this.monthRecord.forget();
    this.given.forget();
    // Also clears the dirty mark, so that a dropped choice no longer counts as unsaved.
    this.updateStatus.reset();
  };

  protected chooseMonth(month: Code) {
    // Needs an opened volunteer; without one this line throws.
    const volunteer = this.openedVolunteer()!.VolId;
    const chosen = { teacher: this.session.teacher_id(), volunteer, year: this.year, month };
    // The very object that goes to monthRecord is kept here, because save compares the two by
    // identity.
    this.chosen.set(chosen);
    // The status of the month before is dropped ahead of the read, so that it isn't taken for that
    // of the new month.
    this.given.forget();
    this.updateStatus.reset();
    void this.monthRecord.read(chosen);
  }

  private async readDays({ volunteer, year, month }: CentreMonth): Promise<{ days?: readonly Row[] } | undefined> {
    const photos = await this.ulorService.getTimeLineImages(volunteer, year, month);
    // Undefined means that nobody answered, and an empty object that the server has no photos,
    // which leads to the alert of monthRecord. The counts are then not asked for.
    if (!photos?.dataStatus) return photos && {};
    const counts = await this.ulorService.getHvbStuAttndenceCount(volunteer, year, month);
    // The same three ways for the counts: undefined without an answer, an empty object for a
    // refusal, else the merged days.
    return counts && (counts.dataStatus ? { days: dayRows(rowsOf(photos), rowsOf(counts)) } : {});
  }

  private showStatus(status: Code) {
    this.hasStatus.set(!!status);
    // Reset and not setValue, so that a status from the server doesn't look like a choice of the
    // user. A status 2 is put in as '2', a missing one as an empty text.
    this.updateStatus.reset(status ? String(status) : '');
    // A given status is only shown. The other branch has to enable the control again, as it may
    // still be disabled from another month.
    if (status) this.updateStatus.disable();
    else this.updateStatus.enable();
  }

  protected readonly save = () =>
    this.given.save(async (month) => {
      // Read before anything is awaited, so a later change of the control doesn't alter what is
      // sent.
      const status = this.updateStatus.value;
      // The login of a school has no teacher id: it can look, but gives no status.
      if (!status || !month.teacher) {
        this.updateStatus.markAsTouched();
        this.alertService.error('Field Required');
        showFirstGap();
        return false;
      }
      // The result is true or false as the alert service judges the answer, and decides below
      // whether the volunteer is closed.
      const isSaved = await this.given.replace(status, async () =>
        this.alertService.outcome(await this.ulorService.saveTimeLineStatus(statusBody(month, status))),
      );
      void this.volunteerList.read(); // it may have arrived without an answer, or another phone was faster
      // Who didn't wait for a save may have another month open by now, also of the same volunteer.
      if (isSaved && this.chosen() === month) this.closeVolunteer();
      return isSaved;
    });
}

/**
 * Only the first row counts; without rows the status is undefined, which means that none was
 * given.
 */
const statusIn = (answer: ResponseEnvelope<Pick<TimelineStatus, 'Status'>[]>) => rowsOf(answer)[0]?.Status;
