/*
 * Offers the teacher's saved classes that have a baseline window and prints a report for the one
 * tapped. Entering the page runs `load`, which fetches the saved classes first and the windows
 * second; `offered` combines the two. A tap runs `make`, which requests the rows of that class,
 * and the headings follow from those rows.
 */
import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { AlertService } from '../../../core/feedback/alert.service';
import { LoaderOverlayService } from '../../../core/feedback/loader-overlay.service';
import { sameCode } from '../../../core/http/envelope';
import { ReportComponent } from '../../../core/files/report.component';
import { today } from '../../../core/ui/day';
import { UI } from '../../../core/ui/ui';
import { AssessmentWindow, BaselineReportRow } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { ClassEntry, SavedClass } from '../../framework/classroom-lists';
import { parsedList } from '../../framework/records';
import { REPORT_YEARS } from '../../framework/report-years';

/** The teacher's classes with a baseline window; a tap makes the class's report. */
@Component({
  selector: 'app-assessment-report-baseline',
  imports: [UI, ReportComponent],
  templateUrl: './assessment-report-baseline.page.html',
})
export default class AssessmentReportBaselinePage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly loader = inject(LoaderOverlayService);
  private readonly report = viewChild.required(ReportComponent);

  readonly id = input<string>();

  protected readonly classes = signal<ClassEntry[]>([]);
  /** There was no answer. */
  protected readonly failed = signal(false);
  private readonly windows = signal<AssessmentWindow[]>([]);
  protected readonly offered = computed(() => this.classes().filter((row) => this.hasWindow(row)));

  protected readonly fields = ['student_name', 'student_ID', 'Class', 'Mathematics', 'English', 'Tamil'] as const;
  protected readonly rows = signal<BaselineReportRow[]>([]);
  /**
   * School and class are taken from the first row, which is enough because a report is requested
   * for a single class.
   */
  protected readonly headings = computed(() => {
    const [first] = this.rows();
    return [
      'BASELINE ASSESSMENT REPORT',
      REPORT_YEARS.baselineClass,
      first?.school_name ?? '',
      `Class ${first?.Class}`,
    ];
  });

  ionViewWillEnter() {
    // Without an id in the address, the assessment type set earlier stays as it is.
    if (this.id() !== undefined) this.apiService.setdataassessed_typeid(this.id());
    return this.loader.during(this.load);
  }

  protected make(row: ClassEntry) {
    // The callback gives true only if the request succeeded with at least one row. A refused
    // request leaves the rows of the previous report untouched, while an empty answer replaces
    // them and shows a message.
    return this.report().print(async () => {
      const answer = await this.apiService.getAssessment_BaselineReport({
        school_id: (await this.apiService.user())?.school_id,
        class: row.classid,
        academic_year: this.apiService.getacadamic_yearid(),
      });
      if (!this.apiService.succeeded(answer)) return false;
      const rows = parsedList(answer.record);
      if (!rows.length) this.alertService.error('No data available');
      this.rows.set(rows);
      return rows.length > 0;
    });
  }

  /**
   * An arrow function, because it is handed to the loader as a value and must keep its `this`.
   * `failed` stands for no answer at all: a refused one ends the method with `failed` false and
   * the earlier lists unchanged.
   */
  protected readonly load = async () => {
    const settings = await this.apiService.classroomOnServer();
    this.failed.set(!settings);
    if (!settings || !this.apiService.succeeded(settings)) return;
    const [saved] = parsedList(settings.records?.saved_details);
    // The app's own class entries are kept, not the saved ones, in the order of the saved list. A
    // saved class with no known counterpart drops out, and one that matches several entries brings
    // them all in.
    this.classes.set(
      parsedList<SavedClass>(saved?.class).flatMap((entry) =>
        this.apiService.classes().filter((known) => sameCode(known.class, entry.class)),
      ),
    );
    const windows = await this.apiService.getformationterms({
      academic_year: this.apiService.getacadamic_yearid(),
      month_year: today('MM-yyyy'),
      assessment_type: this.apiService.getbaselinedataassessed_typeid(),
      school_id: (await this.apiService.user())?.school_id,
    });
    this.failed.set(!windows);
    // With no answer or a refusal the windows become empty, so `offered` shows no class even
    // though the classes were loaded.
    this.windows.set(windows && this.apiService.succeeded(windows) ? parsedList(windows.records) : []);
  };

  /**
   * Class and assessment type must match in the same window; a window of the class for another
   * type does not count.
   */
  private hasWindow(row: ClassEntry): boolean {
    const type = this.apiService.getbaselinedataassessed_typeid();
    return this.windows().some((w) => sameCode(w.class, row.classid) && sameCode(w.assessment_type, type));
  }
}
