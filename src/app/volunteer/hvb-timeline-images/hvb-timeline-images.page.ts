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
  MonthOfCentre,
  MonthOption,
  monthOptions,
  PHOTO_STATUSES,
  statusBadges,
  statusBody,
  UNMARKED_STATUSES,
} from '../monthly-status';
import { VolunteerTableComponent } from '../volunteer-table.component';

/** A month of a centre. Without days the server has none. */
interface Month {
  days?: readonly Row[];
  status?: Code;
}

/** Where a teacher looks through the photos of the centres, and gives each of their months a status, once. */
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
  private readonly months = signal<readonly MonthOption[]>([]);
  protected readonly volunteers = signal<readonly VolunteerWithMonths[]>([]);
  protected readonly drawn = inSteps(this.volunteers);
  protected readonly badgesOf = (volunteer: VolunteerWithMonths) => statusBadges(this.months(), volunteer);
  protected readonly options = () => monthOptions(this.months());
  protected readonly opened = signal<VolunteerWithMonths | undefined>(undefined);
  protected readonly Month = signal<Code>('');
  protected readonly days = signal<readonly Row[] | undefined>(undefined);
  protected readonly isGiven = signal(false);
  protected readonly updateStatus = new FormControl<Code>('', Validators.required);
  protected readonly statuses = () => (this.isGiven() ? [...PHOTO_STATUSES, ...UNMARKED_STATUSES] : PHOTO_STATUSES);

  protected readonly monthList = new SavedRecord<void, readonly MonthOption[]>(
    () => this.monthFiles.read('hvbattendencetimeline_month'),
    (months) => this.months.set(months),
  );

  protected readonly list = new SavedRecord(
    () => this.ulorService.getTchrMappedVolList(this.session.teacher_id()),
    (answer) => {
      if (answer.dataStatus) this.volunteers.set(rowsOf(answer));
      else this.alertService.refused(answer);
    },
  );

  protected readonly month = new SavedRecord<MonthOfCentre, Month>(
    (choice) => this.readMonth(choice),
    ({ days, status }) => {
      this.days.set(days);
      this.show(status);
      if (!days) this.alertService.error('Attendance not available for this month');
    },
  );

  constructor() {
    keepListPlace(() => !this.opened() && this.list.isKnown());
    onLateSave(() => this.list.read());
  }

  protected readonly isUnsaved = () => this.updateStatus.dirty;
  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => {
      this.year = new Date().getFullYear();
      this.close();
      void this.monthList.read();
      void this.list.read();
    },
  );

  protected open(volunteer: VolunteerWithMonths) {
    this.opened.set(volunteer);
  }

  protected readonly close = () => {
    this.opened.set(undefined);
    this.month.forget();
    this.Month.set('');
    this.updateStatus.reset();
  };

  protected choose(month: Code) {
    this.Month.set(month);
    this.updateStatus.reset();
    this.month.read({
      teacher: this.session.teacher_id(),
      volunteer: this.opened()!.VolId,
      year: this.year,
      month,
    });
  }

  /** A status is given once. */
  private show(status: Code) {
    this.isGiven.set(!!status);
    this.updateStatus.reset(status ? String(status) : '');
    if (status) this.updateStatus.disable();
    else this.updateStatus.enable();
  }

  private async readMonth(choice: MonthOfCentre): Promise<Month | undefined> {
    const { volunteer, year, month } = choice;
    const photos = await this.ulorService.getTimeLineImages(volunteer, year, month);
    if (!photos?.dataStatus) return photos && {};
    const counts = await this.ulorService.getHvbStuAttndenceCount(volunteer, year, month);
    if (!counts?.dataStatus) return counts && {};
    const saved = await this.readStatus(choice);
    return saved && { days: dayRows(rowsOf(photos), rowsOf(counts)), ...saved };
  }

  private async readStatus({ volunteer, year, month }: MonthOfCentre): Promise<{ status?: Code } | undefined> {
    const answer = await this.ulorService.retriveTmeLineStatus(volunteer, year, month);
    return answer && { status: rowsOf(answer)[0]?.Status };
  }

  protected readonly save = () =>
    this.month.save(async (choice) => {
      const [volunteer, status] = [this.opened(), this.updateStatus.value];
      if (!status || !choice.teacher) {
        this.updateStatus.markAsTouched();
        this.alertService.error('Field Required');
        showFirstGap();
        return false;
      }
      if (!(await this.turns.take(`month ${JSON.stringify(choice)}`, () => this.give(choice, status)))) return false;
      if (this.opened() === volunteer) this.close(); // else the user has gone on meanwhile
      void this.list.read();
      return true;
    });

  private async give(choice: MonthOfCentre, status: Code): Promise<boolean> {
    const saved = await this.readStatus(choice);
    if (saved?.status && !sameCode(saved.status, status)) {
      this.show(saved.status);
      this.alertService.warning('Already Data Saved');
      return false;
    }
    // The same one is there already when the answer to an earlier tap got lost.
    const isThere = saved?.status && { dataStatus: true };
    return this.alertService.outcome(
      saved && (isThere || (await this.ulorService.saveTimeLineStatus(statusBody(choice, status)))),
    );
  }
}
