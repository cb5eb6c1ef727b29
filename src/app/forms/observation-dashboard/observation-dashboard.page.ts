/*
 * Loads one teacher's observed lessons for a chosen month and opens the details of a tapped one.
 * Entering the page selects the current month and reads it; a later choice of year and month is
 * read by `onSave`. Both go through `list`, which hands its answers to `rows`. A tap asks the
 * server separately and leaves `rows` as it is.
 */
import { Component, inject, signal } from '@angular/core';
import type { ObservedLesson } from '../../core/api/forms';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { MONTHS, today } from '../../core/ui/day';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { ViewerService } from '../../core/viewers/viewer.service';

const YEARS = 10;

interface Month {
  year: string;
  month: string;
}

/** What head masters noted about the teacher's lessons, month by month. */
@Component({
  selector: 'app-observation-dashboard',
  imports: [UI],
  templateUrl: './observation-dashboard.page.html',
  styleUrl: './observation-dashboard.page.css',
})
export default class ObservationDashboardPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly viewer = inject(ViewerService);
  private readonly alertService = inject(AlertService);
  private readonly isInView = inView();

  protected readonly year = signal('');
  protected readonly month = signal('');
  protected readonly years = signal<{ label: string; value: string }[]>([]);
  protected readonly months = MONTHS.map((label, index) => ({ label, value: String(index + 1).padStart(2, '0') }));

  protected readonly rows = signal<readonly ObservedLesson[]>([]);
  protected readonly list = new SavedRecord<Month, ResponseEnvelope<ObservedLesson[]>>(
    ({ month, year }) => this.ulorService.GetclsListbyTeach(this.session.teacher_id(), month, year),
    (answer) => this.rows.set(rowsOf(answer)),
  );

  /**
   * Runs on every entry, so a month chosen earlier gives way to the current one.
   */
  ionViewWillEnter() {
    const [year, month] = today().split('-');
    // Newest first: in 2024 the choices run from 2024 down to 2015.
    this.years.set(
      Array.from({ length: YEARS }, (_, ago) => String(Number(year) - ago)).map((value) => ({ label: value, value })),
    );
    this.year.set(year);
    this.month.set(month);
    return this.list.read({ year, month });
  }

  /** Only the last one opens. */
  private tapped?: ObservedLesson;

  protected readonly onSave = () => this.list.read({ year: this.year(), month: this.month() });

  protected readonly getHmObservationSchool = async (row: ObservedLesson) => {
    this.tapped = row;
    const answer = await this.ulorService.HmobservationSchool(
      row.school_id,
      row.inspection_date,
      row.class,
      row.section,
    );
    const [item] = rowsOf(answer);
    // Answers may come back out of order. One for a lesson tapped earlier, or arriving after the
    // page was left, is dropped without a message.
    if (!this.isInView() || this.tapped !== row) return;
    // An empty list with a truthy `dataStatus` says "No Data Found", otherwise the server's
    // message is passed on; without an answer, `refused` gets undefined.
    if (item) await this.viewer.observation(item, row);
    else this.alertService.refused(answer && { message: answer.dataStatus ? 'No Data Found' : answer.message });
  };
}
