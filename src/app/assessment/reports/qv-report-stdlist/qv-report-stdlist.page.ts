import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { AlertService } from '../../../core/feedback/alert.service';
import { Code, sameCode } from '../../../core/http/envelope';
import { PickerOption } from '../../../core/ui/picker-dialog.component';
import { inSteps } from '../../../core/ui/in-steps';
import { UI } from '../../../core/ui/ui';
import { ApiService } from '../../framework/api.service';
import { KeptSchool, SectionEntry, withAllSections } from '../../framework/classroom-lists';
import { hasData, parsedList } from '../../framework/records';
import { userInfo } from '../../framework/user-info';
import { cceReportProcess, PupilTermReport, reportSubjects } from '../grades';
import { LearningJourneyChartComponent } from './learning-journey-chart.component';
import { CardLanguage, ReportCardComponent } from './report-card.component';

const SUMMATIVE = 4;

/** A section's pupils with their term scores; from here come the report cards and the chart of the section. */
@Component({
  selector: 'app-qv-report-stdlist',
  imports: [UI, LearningJourneyChartComponent, ReportCardComponent],
  templateUrl: './qv-report-stdlist.page.html',
  styleUrl: './qv-report-stdlist.page.css',
})
export default class QvReportStdlistPage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);

  readonly SelectedClass = input<string>();
  readonly selectedSecns = input<string>();

  protected readonly user = userInfo();
  private readonly year = signal<Code>(undefined);
  private readonly sectionRows = signal<KeptSchool['classList']>([]);
  protected readonly term = signal<Code>(undefined);
  protected readonly section = signal<Code>(undefined);
  /** Undefined until a section's scores have been asked for. */
  protected readonly pupils = signal<PupilTermReport[] | undefined>(undefined);
  protected readonly drawn = inSteps(() => this.pupils() ?? [], this.pupils);
  protected readonly failed = signal(false);
  protected readonly chartShown = signal(false);

  private readonly card = viewChild.required(ReportCardComponent);
  protected readonly printing = computed(() => this.card().busy());

  protected readonly terms = computed((): PickerOption[] => {
    const rows = this.apiService
      .qv_app_settings_report()
      .filter(
        (row) =>
          sameCode(row.acad_id, this.year()) &&
          sameCode(row.assessment_type, SUMMATIVE) &&
          sameCode(row.class, this.SelectedClass()),
      );
    const firstOfTerm = rows.filter((row, i) => rows.findIndex((other) => sameCode(other.term, row.term)) === i);
    return firstOfTerm.map(({ term, term_name }) => ({ label: String(term_name ?? term), value: term }));
  });
  protected readonly sections = computed((): PickerOption[] => {
    const saved = { id: 0, class: this.SelectedClass() ?? '', section: parsedList<SectionEntry>(this.selectedSecns()) };
    const sections = withAllSections([saved], this.apiService.classes()).flatMap(({ section }) => section);
    return sections.map(({ name }) => ({ label: name, value: name }));
  });
  /** That of the section: a class may have several. The reports know one for the primary classes only. */
  protected readonly medium = computed((): Code => {
    const rows = this.sectionRows().filter(({ class_id }) => sameCode(class_id, this.SelectedClass()));
    const row = rows.find(({ section }) => sameCode(section, this.section())) ?? rows[0];
    return Number(this.SelectedClass()) <= 5 ? row?.school_medium_id : undefined;
  });
  private readonly subjects = computed(() => reportSubjects(this.SelectedClass(), this.medium()));

  ionViewWillEnter() {
    this.chooseTerm(undefined);
    this.year.set(this.apiService.getacadamic_yearid());
  }

  /** Those of a class saved without any are in the school's lists, which may have got lost on the way here. */
  private async readSections() {
    if (!this.sections().length) await this.apiService.getClassRoomDetails();
    this.failed.set(!this.sections().length && !this.apiService.classes().length);
  }

  protected chooseTerm(term: Code) {
    this.term.set(term);
    this.section.set(undefined);
    this.pupils.set(undefined);
    this.chartShown.set(false);
    void this.readSections();
  }

  protected async chooseSection(section: Code) {
    this.section.set(section);
    this.pupils.set(undefined);
    this.failed.set(false);
    this.chartShown.set(false);
    if (!this.terms().length) void this.apiService.getClassRoomDetails(); // they may have got lost on the way here
    const term = this.term();
    const user = await this.apiService.user();
    const [answer, school] = await Promise.all([
      this.apiService.get_students_term_score({
        school_id: user?.school_id,
        class: this.SelectedClass(),
        term: term ?? '',
        academic_id: this.year(),
        section,
      }),
      this.apiService.pupilList(), // it tells the medium, without which a report lacks a subject
    ]);
    if (this.section() !== section || this.term() !== term) return; // chosen anew meanwhile
    if (!answer || !school) {
      this.failed.set(true);
      this.alertService.warning('There is some error while getting score');
      return;
    }
    this.sectionRows.set(school.classList);
    const rows = hasData(answer) ? Object.values(answer.result ?? {}) : [];
    this.pupils.set(cceReportProcess(rows, { subjects: this.subjects(), classNumber: this.SelectedClass(), term }));
  }

  protected readonly again = () => (this.section() ? this.chooseSection(this.section()) : this.readSections());

  /** A section can be listed before a term is chosen, but there is nothing to print yet. */
  private hasTerm(): boolean {
    if (this.term()) return true;
    this.alertService.warning(this.terms().length ? 'Select Term' : 'There is no term to choose yet');
    return false;
  }

  protected showChart() {
    if (this.hasTerm()) this.chartShown.set(true);
  }

  protected async generateReportCard(pupil: PupilTermReport, language: CardLanguage) {
    if (!this.hasTerm()) return;
    await this.card().print({
      pupil,
      language,
      subjects: this.subjects(),
      section: this.section(),
      term: this.term(),
    });
  }
}
