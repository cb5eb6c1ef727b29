import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { Row, sameCode } from '../../../core/http/envelope';
import { AppEnvironment } from '../../../core/settings/app-environment';
import { MONTHS } from '../../../core/ui/day';
import { UI } from '../../../core/ui/ui';
import { AssessmentWindow } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { ClassChoice, ClassChoiceComponent } from '../../framework/class-choice.component';
import { ClassSubject, isTaught } from '../../framework/classroom-lists';
import { KnownPupil, KnownPupilsService, testState } from '../../framework/known-pupils.service';
import { levelList, Question, QuestionGroup, questionGroups, questionsOf } from '../../framework/questions';
import { findWindow } from '../../framework/records';
import { SavedResults } from '../../framework/results';
import { SelectComponent } from '../../framework/select.component';
import { TaughtClasses } from '../../framework/taught-classes';
import { userInfo } from '../../framework/user-info';
import { FormativeClass, FormativePupil } from '../formative-class';
import { choices, monthOf, termOf, titleCase, weekOf } from '../../framework/window-choices';

interface Choice extends ClassChoice {
  row: ClassSubject;
}

/** Leads by term, month and week to the classes that are assessed then. */
@Component({
  selector: 'app-formative-class-selection',
  imports: [UI, SelectComponent, ClassChoiceComponent],
  templateUrl: './formative-class-selection.page.html',
  styleUrl: './formative-class-selection.page.css',
})
export default class FormativeClassSelectionPage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly knownPupils = inject(KnownPupilsService);
  private readonly savedResults = inject(SavedResults);
  private readonly files = inject(AssessmentFilesService);
  private readonly environment = inject(AppEnvironment);
  private readonly nav = inject(NavController);
  protected readonly user = userInfo();

  /** The assessment type. */
  readonly id = input<string>();

  private readonly type = computed(() => this.id() ?? '2');

  protected readonly taught = new TaughtClasses();
  /** Undefined while they are being read, null when they can't be had. */
  protected readonly windows = signal<AssessmentWindow[] | null | undefined>(undefined);

  protected readonly term = signal<string | undefined>(undefined);
  private readonly ofTerm = computed(() => (this.windows() ?? []).filter((window) => termOf(window) === this.term()));
  protected readonly month = linkedSignal<string | undefined, string | undefined>({
    source: this.term,
    computation: () => undefined,
  });
  private readonly ofMonth = computed(() => this.ofTerm().filter((window) => monthOf(window) === this.month()));
  protected readonly week = linkedSignal<string | undefined, string | undefined>({
    source: this.month,
    computation: () => undefined,
  });
  private readonly ofWeek = computed(() => this.ofMonth().filter((window) => weekOf(window) === this.week()));

  protected readonly terms = computed(() =>
    choices(this.windows() ?? [], termOf).map((value) => ({ value, label: titleCase(value) })),
  );
  protected readonly months = computed(() =>
    choices(this.ofTerm(), monthOf).map((value) => ({ value, label: MONTHS[Number(value)] })),
  );
  protected readonly weeks = computed(() => choices(this.ofMonth(), weekOf));
  protected readonly rows = computed(() =>
    this.taught.rows().flatMap((row): Choice[] => {
      const window = findWindow(this.ofWeek(), { class: row.classid, subject: row.subject_id });
      return window ? [{ text: `${row.name} - ${row.subject}`, row, window, closed: !isTaught(row) }] : [];
    }),
  );

  ionViewWillEnter() {
    this.apiService.setdataassessed_typeformativeid(this.type());
    this.term.set(undefined);
    this.questionFile();
    return this.load();
  }

  protected readonly load = async () => {
    const [windows] = await Promise.all([this.apiService.formativeWindows(), this.taught.read()]);
    const isThere = windows && !this.taught.missing();
    this.windows.set(isThere ? windows.filter((window) => sameCode(window.assessment_type, this.type())) : null);
  };

  protected chooseWeek(week: string) {
    this.week.set(week);
    if (!this.rows().length) this.alertService.warning('Pls change class room settings');
  }

  protected readonly openClass = async ({ row, window }: Choice, isAsked: () => boolean) => {
    const file = await this.questionFile();
    if (!file) {
      this.alertService.refused(undefined, 'The questions could not be loaded. Please try again with a connection');
      return;
    }
    const week = { module: window.week_of_year as Question['module'] };
    const groups = questionGroups(file, row.subject_id, row.classid, window.question_set, week);
    if (!groups.length) {
      this.alertService.error('There is no questions for this Subject');
      return;
    }
    const isOpened = await this.knownPupils.open({
      key: 'Formativeassessmenta',
      window,
      isAsked,
      saved: (pupils) => this.savedResults.tests('Formativeassessmenta', window, this.ofTerm(), pupils),
      chosen: ({ pupils }) => this.classOf(row, window, groups, pupils),
    });
    if (!isOpened) return;
    const { start_date, end_date, id } = window;
    await this.nav.navigateForward([
      '/tabs/formative-student',
      { end_date, start_date, SelectedClass: row.classid, assess_id: id },
    ]);
  };

  private classOf(
    row: ClassSubject,
    window: AssessmentWindow,
    groups: readonly QuestionGroup[],
    pupils: readonly KnownPupil[],
  ): FormativeClass {
    const studentlist = pupils
      .filter(({ pupil }) => sameCode(pupil.class_studying_id, row.classid))
      .map((pupil) => withQuestions(pupil, window, groups));
    this.apiService.fetchMedia(new Set(studentlist.flatMap((pupil) => pupil.questionset?.value ?? [])));
    return {
      studentlist,
      classdata: row.classid,
      subject: row.subject,
      subjectkey: row.subject_id,
      term: window.term_name,
      viewassessment: true,
      week_of_year: window.week_of_year,
    };
  }

  private questionFile() {
    return this.files.file<Row>('qv_formativeBQues', this.environment.FormativeJSONLive);
  }
}

/** The pupil with the questions of the own level. Without a result for the window the pupil isn't assessed in it. */
function withQuestions(
  { pupil, result }: KnownPupil,
  { id, class: classNumber }: AssessmentWindow,
  groups: readonly QuestionGroup[],
): FormativePupil {
  if (!result) return pupil;
  const state = testState(result);
  const levels = levelList(groups, pupil, classNumber).filter((level) => questionsOf(level).length);
  const own = levels.find(({ key }) => key === 'flat' || sameCode(key, state.grade));
  // The class may have none of that level: the pupil is asked those of the nearest.
  const nearest = levels.findLast(({ key }) => Number(key) < Number(state.grade)) ?? levels.at(0);
  const asked = own ?? nearest;
  return {
    ...pupil,
    ...state,
    ...(!own && nearest && { grade: nearest.key }),
    assess_id: id,
    questionset: { value: asked ? questionsOf(asked) : [] },
  };
}
