import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { paged, ReportComponent } from '../../../core/files/report.component';
import { inSteps } from '../../../core/ui/in-steps';
import { UI } from '../../../core/ui/ui';
import { ApiService } from '../../framework/api.service';
import { ClassHeadComponent } from '../../framework/class-head.component';
import { LevelComponent } from '../../framework/level.component';
import { LevelLegendComponent } from '../../framework/level-legend.component';
import { nextPupil, OpenedClass } from '../../framework/open-class.service';
import { wasSkipped } from '../../framework/pupil-list';
import { studentOrder } from '../../framework/records';
import { REPORT_YEARS } from '../../framework/report-years';
import { userInfo } from '../../framework/user-info';
import { BaselineClass, BaselinePupil } from '../baseline-class';

/** The pupils of the chosen class: where they stand, and from here into the assessment. */
@Component({
  selector: 'app-baseline-students',
  imports: [UI, ClassHeadComponent, LevelComponent, LevelLegendComponent, ReportComponent],
  templateUrl: './baseline-students.page.html',
})
export default class BaselineStudentsPage {
  private readonly apiService = inject(ApiService);
  private readonly nav = inject(NavController);
  protected readonly user = userInfo();

  private readonly report = viewChild.required(ReportComponent);
  protected readonly headings = computed(() => {
    const chosen = this.chosen();
    return ['BASELINE ASSESSMENT REPORT', REPORT_YEARS.baseline, `Class ${chosen?.classdata}-${chosen?.subject}`];
  });

  private readonly opened = new OpenedClass<BaselineClass>('Baselineassessment');
  protected readonly chosen = this.opened.value;
  /** Undefined until somebody searches. */
  protected readonly search = signal<string | undefined>(undefined);

  protected readonly window = computed(() =>
    this.apiService.windowOf(this.chosen()?.classdata, this.chosen()?.subjectkey),
  );
  /** While the class is being assessed there are no levels to show yet. */
  protected readonly pending = computed(() => (this.window()?.status ?? 'pending') === 'pending');

  /** Only a window that names its question set lets the pupils be listed. */
  private readonly listed = computed(() => (this.window()?.question_set ? (this.chosen()?.studentlist ?? []) : []));
  protected readonly total = computed(() => this.listed().length);
  protected readonly assessed = computed(() => this.listed().filter((pupil) => pupil.isAssessed).length);
  protected readonly canStart = computed(
    () => this.pending() && this.listed().some((pupil) => pupil.isSkipped || !pupil.isAssessed),
  );
  protected readonly shown = computed(() => {
    const text = this.search()?.toLowerCase();
    if (text === undefined) return studentOrder(this.listed());
    // As the server lists them.
    return this.listed().filter(({ name }) => `${name ?? ''}`.toLowerCase().includes(text));
  });

  protected readonly drawn = inSteps(this.shown, this.search);

  /** The printed table is cut once. */
  protected readonly printed = computed(() => paged(this.shown(), [38, Infinity]));

  async ionViewWillEnter() {
    this.search.set(undefined);
    await this.opened.read();
  }

  private readonly isDone = (pupil: BaselinePupil) => pupil.isAssessed || pupil.isSkipped;
  protected readonly statusOf = (pupil: BaselinePupil) =>
    this.isDone(pupil) ? (pupil.status_of_assessed ?? '') : 'Not assessed';
  protected readonly markOf = (pupil: BaselinePupil) => (this.isDone(pupil) ? pupil.color_class : 'red');

  protected readonly canEdit = wasSkipped;

  protected async findStudentToBeAssessed() {
    const next = nextPupil(this.shown());
    if (next) {
      await this.editpage(next);
      return;
    }
    this.apiService.displayToast('All Students assessed!');
    await this.nav.navigateBack('/tabs/menu');
  }

  protected editpage(pupil: BaselinePupil) {
    const queryParams = { question_set: this.window()?.question_set };
    return this.nav.navigateForward([`/tabs/baseline-student-assess/${pupil.user_id}`], { queryParams });
  }

  protected readonly generatePdf = () => this.report().print();
}
