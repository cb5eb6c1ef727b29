import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { sameCode } from '../../../core/http/envelope';
import { UserSessionService } from '../../../core/session/user-session.service';
import { UI } from '../../../core/ui/ui';
import { ApiService } from '../../framework/api.service';
import { ClassChoice, ClassChoiceComponent } from '../../framework/class-choice.component';
import { OfflineQueueService } from '../../framework/offline-queue.service';
import { ClassPupil, OpenClassService } from '../../framework/open-class.service';
import { AssessmentWindow, isOpen } from '../../framework/records';
import { genderCode, queuedResult, resultOf, SavedResults } from '../../framework/results';
import { TaughtClasses } from '../../framework/taught-classes';
import { attributesOf, withStars } from '../stars';

/** The classes whose skills are rated this term. */
@Component({
  selector: 'app-co-scholastic-menu',
  imports: [UI, ClassChoiceComponent],
  template: `
    <app-page heading="CO-SCHOLASTIC ASSESSMENT" back="/tabs/menu">
      <app-class-choice [rows]="rows()" closedNote="Will be enable on date of exam" [open]="Onnextnavigate" />
      @if (read() && !rows().length) {
        <p class="app-empty">Subjects will be enable on date of exam</p>
      }
    </app-page>
  `,
})
export default class CoScholasticMenuPage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly files = inject(AssessmentFilesService);
  private readonly queue = inject(OfflineQueueService);
  private readonly savedResults = inject(SavedResults);
  private readonly classes = inject(OpenClassService);
  private readonly nav = inject(NavController);
  private readonly taught = new TaughtClasses();

  /** The assessment type. */
  readonly id = input<string>();

  private readonly windows = signal<AssessmentWindow[]>([]);
  protected readonly read = signal(false);
  protected readonly rows = computed((): ClassChoice[] =>
    this.windows()
      .filter((window) => this.taught.rows().some(({ classid }) => sameCode(classid, window.class)))
      .map((window) => ({ text: window.assessment_name ?? '', window })),
  );

  async ionViewWillEnter() {
    const type = this.id() ?? this.apiService.getdataassessed_typeformativeid();
    this.apiService.setdataassessed_typeformativeid(type);
    const [windows, stays] = await Promise.all([this.apiService.formativeWindows(), this.taught.read()]);
    if (!stays) return;
    this.windows.set((windows ?? []).filter((row) => sameCode(row.assessment_type, type) && row.id));
    this.read.set(true);
    if (!this.rows().length) this.alertService.warning('Pls change class room settings');
  }

  protected readonly Onnextnavigate = async ({ window }: ClassChoice) => {
    const [school, master] = await Promise.all([this.apiService.pupilList(), this.files.master()]);
    if (!school || !master) return this.alertService.refused(undefined);
    if (!school.allStdList.length) return this.alertService.warning('No data found');
    const saved = await this.savedResults.scores('coscholastic_Assessment_res', 'attribute_id', () =>
      this.apiService.QV_GetAssResult_scholastic({ term_id: 5, school_id: this.session.school() }),
    );
    const results = [...saved, ...(await this.queue.rows('remaingusercolastic')).map(queuedResult)];
    const studentlist = (school.allStdList as ClassPupil[])
      .filter((pupil) => sameCode(pupil['class_studying_id'], window.class))
      .map((pupil) => ({ ...pupil, gender: genderCode(pupil.gender) }))
      .map((pupil) => withStars(pupil, window.id, resultOf(pupil, window.id, results)));

    await this.classes.open('Colasticassessment', {
      studentlist,
      classdata: window.class,
      term: window.term,
      viewassessment: isOpen(window),
      attributelist: attributesOf(master['collastic_attributes']),
    });
    const { start_date, end_date, id: assess_id } = window;
    return this.nav.navigateForward([
      '/tabs/co-scholastic-studentlist',
      { end_date, start_date, SelectedClass: window.class, assess_id },
    ]);
  };
}
