import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { SavedClassroom } from '../../../core/api/assessment';
import { AlertService } from '../../../core/feedback/alert.service';
import { LoaderOverlayService } from '../../../core/feedback/loader-overlay.service';
import { ReportComponent } from '../../../core/files/report.component';
import { Code, sameCode } from '../../../core/http/envelope';
import { PickerOption } from '../../../core/ui/picker-dialog.component';
import { inSteps } from '../../../core/ui/in-steps';
import { today } from '../../../core/ui/day';
import { UI } from '../../../core/ui/ui';
import { TermScoreRow } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { ClassSubject, classSubjects } from '../../framework/classroom-lists';
import { accepted, parsedList, studentOrder } from '../../framework/records';
import { REPORT_YEARS } from '../../framework/report-years';
import { userInfo } from '../../framework/user-info';
import { marksRow } from '../last-year-marks';
import { CardLanguage, LastYearCardComponent } from './last-year-card.component';

const ARCHIVED_YEAR = '1';
const SUMMATIVE = 4;

type Kind = 'Class' | 'Level';

/** Last year's term results: the mark list of a class in a subject, or the report card of a pupil. */
@Component({
  selector: 'app-summative-report-last-year',
  imports: [UI, ReportComponent, LastYearCardComponent],
  templateUrl: './summative-report-last-year.page.html',
  styleUrl: './summative-report-last-year.page.css',
})
export default class SummativeReportLastYearPage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly loader = inject(LoaderOverlayService);
  private readonly user = userInfo();

  private readonly markList = viewChild.required<ReportComponent>('markList');
  private readonly card = viewChild.required(LastYearCardComponent);

  protected readonly year = REPORT_YEARS.archive;
  protected readonly kinds: PickerOption[] = [
    { label: 'CCE REPORTS', value: 'Class' },
    { label: 'STUDENT REPORT CARD', value: 'Level' },
  ];
  protected readonly languages: CardLanguage[] = ['English', 'Tamil'];
  protected readonly terms = signal<PickerOption[]>([]);
  protected readonly term = signal<Code>(undefined);
  protected readonly kind = signal<Kind | undefined>(undefined);
  private readonly saved = signal<SavedClassroom | undefined>(undefined);

  protected readonly classSubjects = computed(() =>
    classSubjects(this.saved(), this.apiService.classes(), this.apiService.subjects()),
  );
  protected readonly classes = computed(() => {
    const rows = this.classSubjects();
    return rows.filter((row, i) => rows.findIndex(({ name }) => name === row.name) === i);
  });

  /** The pupils of a tapped class; undefined while the classes show. */
  protected readonly pupils = signal<TermScoreRow[] | undefined>(undefined);
  protected readonly opened = signal('');
  protected readonly drawn = inSteps(() => this.pupils() ?? [], this.pupils);
  protected readonly toClasses = computed(() => (this.pupils() ? () => this.pupils.set(undefined) : undefined));

  protected readonly printed = signal<ClassSubject | undefined>(undefined);
  protected readonly marks = signal<(ReturnType<typeof marksRow> & { place: number })[]>([]);
  protected readonly perPage = [30, 33];

  protected readonly failed = signal(false);

  readonly ionViewWillEnter = () =>
    this.loader.during(async () => {
      const arrived = await Promise.all([this.loadTerms(), this.loadClasses()]);
      this.failed.set(arrived.includes(false));
    });

  /** False when there was no answer. */
  private async loadTerms(): Promise<boolean> {
    const answer = await this.apiService.getformationterms({
      academic_year: ARCHIVED_YEAR,
      month_year: today('MM-yyyy'),
      assessment_type: SUMMATIVE,
      school_id: (await this.apiService.user())?.school_id,
    });
    const rows = parsedList(answer?.records).filter((row) => sameCode(row.assessment_type, SUMMATIVE));
    const ids = [...new Set(rows.map((row) => String(row.term)))].sort();
    this.terms.set(ids.map((id) => ({ label: `Term ${id}`, value: id })));
    return !!answer;
  }

  private async loadClasses(): Promise<boolean> {
    // No menu has loaded the lists of classes and subjects before.
    const [answer] = await Promise.all([
      this.apiService.classroomOnServer(),
      this.apiService.classes().length || this.apiService.getClassRoomDetails(),
    ]);
    if (this.apiService.succeeded(answer)) this.saved.set(parsedList(answer.records?.saved_details)[0]);
    return !!answer;
  }

  protected choose(kind: Kind) {
    this.kind.set(kind);
    this.pupils.set(undefined);
  }

  protected async showPupils(row: ClassSubject) {
    const pupils = await this.loader.during(() => this.archived(row));
    if (pupils === undefined) return;
    this.opened.set(row.name);
    this.pupils.set(pupils ?? []);
  }

  protected generatePdf(row: ClassSubject) {
    return this.markList().print(async () => {
      const pupils = await this.archived(row);
      if (!pupils) return false;
      this.printed.set(row);
      this.marks.set(pupils.map((pupil, i) => ({ ...marksRow(pupil, this.term(), row.subject_id), place: i + 1 })));
      return true;
    });
  }

  protected generatePdfLevelWise(pupil: TermScoreRow, language: CardLanguage) {
    const term = this.term();
    return this.card().print({ language, term, school: this.user.value()?.school_name }, async () => {
      const answer = await this.apiService.getStudentsinglereportachived({
        student_id: pupil.student_id,
        term,
        academic_id: ARCHIVED_YEAR,
      });
      return this.apiService.succeeded(answer) ? answer.result : undefined;
    });
  }

  /** In the order of the reports, which know girls and boys. Null when there are no results, undefined without an answer. */
  private async archived(row: ClassSubject): Promise<TermScoreRow[] | null | undefined> {
    const answer = await this.apiService.getStudentreportachived({
      class: row.classid,
      school_id: (await this.apiService.user())?.school_id,
      term: this.term(),
      academic_id: ARCHIVED_YEAR,
    });
    if (!answer) this.alertService.refused(answer);
    if (!accepted(answer)) return answer && null;
    const pupils = Object.values(answer.result ?? {});
    return studentOrder(pupils.filter(({ gender }) => sameCode(gender, 1) || sameCode(gender, 2)));
  }
}
