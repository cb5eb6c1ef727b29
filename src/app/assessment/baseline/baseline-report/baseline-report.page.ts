/*
 * Offers two kinds of baseline report, by class or by level group, and prints the one tapped.
 * Entering the page loads the saved classroom, from which the class rows are derived, while the
 * level groups are fetched when that kind is chosen. Class reports request their pupils at the
 * moment of printing; level reports need only the group's name. Each kind has its own report
 * component in the template.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { SavedClassroom } from '../../../core/api/assessment';
import { LoaderOverlayService } from '../../../core/feedback/loader-overlay.service';
import { ReportComponent } from '../../../core/files/report.component';
import { UI } from '../../../core/ui/ui';
import { LevelGroupRow, WindowPupil } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { ClassSubject, classSubjects } from '../../framework/classroom-lists';
import { LevelLegendComponent } from '../../framework/level-legend.component';
import { accepted, parsedList } from '../../framework/records';
import { REPORT_YEARS } from '../../framework/report-years';
import { LevelChartComponent } from './level-chart.component';

type Kind = 'Class' | 'Level';

/** So many pupils fit on the first page; all others follow on the second. */
const FIRST_PAGE = 37;

/** Two reports of the baseline: a class with its learning outcomes, or a level group with its chart. */
@Component({
  selector: 'app-baseline-report',
  imports: [UI, ReportComponent, LevelLegendComponent, LevelChartComponent],
  templateUrl: './baseline-report.page.html',
  styles: `
    app-field {
      margin: 16px 16px 0;
    }
  `,
})
export default class BaselineReportsPage {
  private readonly apiService = inject(ApiService);
  private readonly loader = inject(LoaderOverlayService);
  private readonly classwise = viewChild.required<ReportComponent>('classwise');
  private readonly levelwise = viewChild.required<ReportComponent>('levelwise');

  protected readonly charts = [
    { label: 'Class-wise and Student-wise', value: 'Class' },
    { label: 'Level-wise', value: 'Level' },
  ];
  /**
   * Follows the user's choice at once, while `listed` changes only when the data for that kind is
   * there.
   */
  protected readonly chartType = signal<Kind | undefined>(undefined);
  /** What the list shows: the kind before until the groups have come. */
  protected readonly listed = signal<Kind | undefined>(undefined);
  private readonly saved = signal<SavedClassroom | undefined>(undefined);
  /** There was no answer. */
  protected readonly failed = signal(false);
  protected readonly classRows = computed(() =>
    classSubjects(this.saved(), this.apiService.classes(), this.apiService.subjects()),
  );
  protected readonly groupRows = signal<LevelGroupRow[]>([]);

  protected readonly slectedClass = signal<ClassSubject | undefined>(undefined);
  protected readonly studentList = signal<WindowPupil[]>([]);
  /**
   * 37 pupils still make one page; the 38th brings the second.
   */
  protected readonly onePage = computed(() => this.studentList().length <= FIRST_PAGE);
  /**
   * The second page has no limit: of 40 pupils, 37 stand on the first and 3 on the second.
   */
  protected readonly perPage = [FIRST_PAGE, Infinity];
  /**
   * The short form names only the class; with two pages the subject is added to it.
   */
  protected readonly classHeadings = computed(() => {
    const { name, subject } = this.slectedClass() ?? {};
    return this.onePage()
      ? ['BASELINE ASSESSMENT REPORT', REPORT_YEARS.baseline, `${name}`]
      : ['Class-wise and Student-wise Report', REPORT_YEARS.baseline, `${name}-${subject}`];
  });
  protected readonly modules = [1, 2, 3, 4, 5];
  protected readonly outcomes = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];

  private readonly group = signal('');
  protected readonly levelHeadings = computed(() => [
    'Level-wise Consolidation Report',
    REPORT_YEARS.baseline,
    this.group(),
  ]);

  ionViewWillEnter() {
    return this.loader.during(this.load);
  }

  protected readonly load = async () => {
    const answer = await this.apiService.classroomOnServer();
    this.failed.set(!answer);
    // A refused answer keeps the classroom loaded before, and `failed` is false because the server
    // did reply.
    if (answer && this.apiService.succeeded(answer)) {
      this.saved.set(parsedList(answer.records?.saved_details)[0]);
    }
  };

  protected async choose(kind: Kind) {
    this.chartType.set(kind);
    if (kind === 'Level') {
      const answer = await this.apiService.getgroupQuestions({ teacher_id: (await this.apiService.user())?.username });
      // If the user switches from 'Level' to 'Class' while this request runs, the late answer is
      // dropped here; it would otherwise set `listed` back to 'Level'.
      if (this.chartType() !== kind) return; // chosen anew meanwhile
      if (!this.apiService.succeeded(answer)) {
        // Puts the choice back to the kind still on show, or to none if nothing was listed yet.
        this.chartType.set(this.listed());
        return;
      }
      this.groupRows.set(parsedList(answer.record));
    }
    this.listed.set(kind);
  }

  protected makeClasswise(row: ClassSubject) {
    return this.classwise().print(async () => {
      const answer = await this.apiService.getStudentsQuestions({
        assessment_type: '1',
        class: row.classid,
        medium: '1',
        subject: row.subject_id,
        school_id: (await this.apiService.user())?.school_id,
        class_sections: row.section,
      });
      // Set only after the answer, so that heading and pupils change together.
      this.slectedClass.set(row);
      // An answer that is not accepted empties the list; the pupils of the previous class would
      // otherwise stand under the new heading.
      this.studentList.set(accepted(answer) ? parsedList(answer.records) : []);
      return this.apiService.succeeded(answer);
    });
  }

  protected async makeLevelwise(row: LevelGroupRow) {
    // Must precede the printing, because the report's heading contains the group's name.
    this.group.set(row.group_name);
    await this.levelwise().print();
  }
}
