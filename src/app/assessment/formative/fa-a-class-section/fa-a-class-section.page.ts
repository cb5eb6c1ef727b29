import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../../../core/feedback/alert.service';
import { sameCode } from '../../../core/http/envelope';
import { UserSessionService } from '../../../core/session/user-session.service';
import { UI } from '../../../core/ui/ui';
import { ApiService } from '../../framework/api.service';
import { ClassChoice, ClassChoiceComponent } from '../../framework/class-choice.component';
import { ClassSubject } from '../../framework/classroom-lists';
import { OfflineQueueService } from '../../framework/offline-queue.service';
import { ClassPupil, OpenClassService } from '../../framework/open-class.service';
import { AssessmentWindow, findWindow, isOpen } from '../../framework/records';
import { genderCode, queuedResult, resultOf, SavedResults } from '../../framework/results';
import { TaughtClasses } from '../../framework/taught-classes';
import { withActivities } from '../activity-scores';

interface Choice extends ClassChoice {
  row: ClassSubject;
}

/** Science and social science begin in class 4. */
const isTaught = ({ classid, subject_id }: ClassSubject) =>
  Number(classid) >= 4 || ![7, 8].some((id) => sameCode(id, subject_id));

/** The classes and subjects whose activities are scored at the moment. */
@Component({
  selector: 'app-fa-a-class-section',
  imports: [UI, ClassChoiceComponent],
  template: `
    <app-page heading="FORMATIVE ASSESSMENT (A)" back="/tabs/formative-assesment-menu">
      <app-class-choice [rows]="rows()" closedNote="Will be enable on date of exam" [open]="Onnextnavigate" />
      @if (read() && !rows().length) {
        <p class="app-empty">Subjects will be enable on date of exam</p>
      }
    </app-page>
  `,
})
export default class FaAClassSectionPage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly queue = inject(OfflineQueueService);
  private readonly savedResults = inject(SavedResults);
  private readonly classes = inject(OpenClassService);
  private readonly nav = inject(NavController);
  private readonly taught = new TaughtClasses();

  /** The assessment type. */
  readonly id = input<string>();

  private readonly windows = signal<AssessmentWindow[]>([]);
  protected readonly read = signal(false);
  protected readonly rows = computed(() =>
    this.taught.rows().flatMap((row): Choice[] => {
      const window = findWindow(this.windows(), { class: row.classid, subject: row.subject_id });
      return window && isTaught(row) ? [{ text: `${row.name} - ${row.subject}`, window, row }] : [];
    }),
  );

  async ionViewWillEnter() {
    const type = this.id() ?? this.apiService.getdataassessed_typeformativeid();
    this.apiService.setdataassessed_typeformativeid(type);
    const [windows, stays] = await Promise.all([this.apiService.formativeWindows(), this.taught.read()]);
    if (!stays) return;
    this.windows.set((windows ?? []).filter((row) => sameCode(row.assessment_type, type)));
    this.read.set(true);
    if (!this.rows().length) this.alertService.warning('Pls change class room settings');
  }

  protected readonly Onnextnavigate = async ({ row, window }: Choice) => {
    const school = await this.apiService.pupilList();
    if (!school) return this.alertService.refused(undefined);
    if (!school.allStdList.length) return this.alertService.warning('No data found');
    const saved = await this.savedResults.scores('formative_Assessment_res_A', 'project_id', () =>
      this.apiService.QV_GetAssResult_faa({ term_id: 5, school_id: this.session.school() }),
    );
    const results = [...saved, ...(await this.queue.rows('remainguserformative_A')).map(queuedResult)];
    const studentlist = (school.allStdList as ClassPupil[])
      .filter((pupil) => sameCode(pupil['class_studying_id'], row.classid))
      .map((pupil) => ({ ...pupil, gender: genderCode(pupil.gender) }))
      .map((pupil) => withActivities(pupil, window.id, resultOf(pupil, window.id, results)));

    await this.classes.open('Formativeassessmenta_A', {
      studentlist,
      classdata: row.classid,
      subject: row.subject,
      subjectkey: row.subject_id,
      term: window.term,
      viewassessment: isOpen(window),
      week_of_year: window.week_of_year,
    });
    const { start_date, end_date, id: assess_id } = window;
    return this.nav.navigateForward([
      '/tabs/fa-a-std-list',
      { end_date, start_date, SelectedClass: row.classid, assess_id },
    ]);
  };
}
