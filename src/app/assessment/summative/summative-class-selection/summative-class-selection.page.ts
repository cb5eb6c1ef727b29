import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { sameCode } from '../../../core/http/envelope';
import { AppVersionCommonComponent } from '../../../core/ui/app-version-common.component';
import { UI } from '../../../core/ui/ui';
import { AssessmentWindow } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { ClassChoice, ClassChoiceComponent } from '../../framework/class-choice.component';
import { KnownPupilsService } from '../../framework/known-pupils.service';
import { OpenClassService } from '../../framework/open-class.service';
import { questionGroups } from '../../framework/questions';
import { SavedResults } from '../../framework/results';
import { SelectComponent } from '../../framework/select.component';
import { TaughtClasses } from '../../framework/taught-classes';
import { userInfo } from '../../framework/user-info';
import {
  bySubject,
  pupilsWithResults,
  SummativeClass,
  summativeWindows,
  termKey,
  termNumber,
  termsOf,
} from '../summative-class';

interface Choice extends ClassChoice {
  /** The sections that the teacher has, joined by commas. */
  section: string;
}

/** The subjects of a term, for the classes that the teacher has. */
@Component({
  selector: 'app-summative-class-selection',
  imports: [UI, SelectComponent, ClassChoiceComponent, AppVersionCommonComponent],
  template: `
    <app-page heading="SUMMATIVE ASSESSMENT" [under]="user.value()?.username" back="/tabs/menu">
      @if (windows() === null) {
        <app-retry [run]="load" />
      } @else {
        <app-select label="Select Term" [options]="terms()" [value]="term()" (chosen)="term.set($event)" />
      }
      <app-class-choice [rows]="rows()" [open]="Onnextnavigate" closedNote="Will be enable on date of exam" />
      @if (term() && !rows().length) {
        <p class="app-empty">No classes to display</p>
      }
      <footer><app-app-version-common /></footer>
    </app-page>
  `,
  styles: `
    app-select {
      margin: 16px 12px 4px;
    }
  `,
})
export default class SummativeClassSelectionPage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly classes = inject(OpenClassService);
  private readonly knownPupils = inject(KnownPupilsService);
  private readonly savedResults = inject(SavedResults);
  private readonly files = inject(AssessmentFilesService);
  private readonly nav = inject(NavController);
  protected readonly user = userInfo();

  /** The assessment type. */
  readonly id = input<string>();
  /** 1 when the menu opens the page. */
  readonly pageid = input<string>();

  private readonly taught = new TaughtClasses();
  /** Undefined while they are being read, null when they can't be had. */
  protected readonly windows = signal<AssessmentWindow[] | null | undefined>(undefined);
  protected readonly term = signal<string | undefined>(undefined);
  protected readonly terms = computed(() => termsOf(this.windows() ?? []));
  private readonly ofTerm = computed(() => (this.windows() ?? []).filter((window) => termKey(window) === this.term()));
  protected readonly rows = computed(() =>
    bySubject(this.ofTerm()).flatMap((window): Choice[] => {
      const own = this.taught
        .rows()
        .find((row) => sameCode(row.classid, window.class) && sameCode(row.subject_id, window.subject));
      return own ? [{ text: window.assessment_name ?? '', window, section: own.section }] : [];
    }),
  );

  async ionViewWillEnter() {
    if (this.id() !== undefined) this.apiService.setdataassessed_typesummativeid(this.id());
    this.questionFile();
    await this.load();
    // Back from a class, its term is still chosen.
    if (this.term() === undefined && this.pageid() !== '1') {
      this.term.set((await this.classes.read<SummativeClass>('Summativeassessmenta'))?.term);
    }
  }

  protected readonly load = async () => {
    const [windows] = await Promise.all([summativeWindows(this.apiService), this.taught.read()]);
    this.windows.set((!this.taught.missing() && windows) || null);
  };

  protected readonly Onnextnavigate = async ({ window, section }: Choice, isAsked: () => boolean) => {
    const file = await this.questionFile();
    const term = { term_id: termNumber(window) };
    const groups = file ? questionGroups(file, window.subject, window.class, window.question_set, term) : [];
    if (!groups.some(({ questions }) => questions.length)) {
      if (file) this.alertService.error('There is no questions for this Subject');
      else
        this.alertService.refused(undefined, 'The questions could not be loaded. Please try again with a connection');
      return;
    }
    const isOpened = await this.knownPupils.open({
      key: 'Summativeassessmenta',
      window,
      isAsked,
      saved: (pupils) => this.savedResults.tests('Summativeassessmenta', window, this.ofTerm(), pupils),
      chosen: (known): SummativeClass => ({
        studentlist: pupilsWithResults(known, window, groups),
        assess_id: window.id,
        classdata: window.class,
        subject: window.subject,
        subjectkey: window.assessment_name,
        term: termKey(window),
        viewassessment: true,
        class_sections: section,
        week_of_year: window.week_of_year,
      }),
    });
    if (!isOpened) return;
    const { start_date, end_date } = window;
    await this.nav.navigateForward(['/tabs/summative-student', { end_date, start_date, SelectedClass: window.class }]);
  };

  private questionFile() {
    return this.files.file('qv_summativeQues', 'question_type_4.json');
  }
}
