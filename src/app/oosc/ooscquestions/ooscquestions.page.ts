import { Component, computed, inject, Injector, input, runInInjectionContext, signal } from '@angular/core';
import { LegacyOoscSurveyRecord, LegacySurveyDayCheck, SavedLegacySurvey } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { HeldPages } from '../../core/feedback/held-pages';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, rowsOf, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { ActionComponent } from '../../core/ui/action.component';
import { inView } from '../../core/ui/in-view';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { DayCheck, TAKEN } from '../day-check';
import { PlacesService } from '../places/places.service';
import { Lists, Options, Question } from '../../core/questions/question';
import { QuestionsComponent } from '../../core/questions/questions.component';
import { AnswerForm } from '../../core/questions/answer-form';
import { ListedChildComponent } from '../listed-child.component';
import { saveWhenLocated } from '../save-when-located';
import { SavedSinceService } from '../saved-since.service';
import { SurveyStepsComponent } from '../survey-steps.component';
import { surveyorName } from '../surveyor';
import { DAY_CHECK_KEYS, DAY_CHECK_QUESTIONS, dayCheckRecord } from './day-check-questions';
import { DuplicateComponent } from './duplicate.component';
import { openForm, showSaved } from './questionnaire';
import { kindOf, OpenQuestionnaire, problemOf, QuestionnaireService, SavedAnswer } from './questionnaire.service';
import { BASIC_DATA, hasOneNumberTwice, LAST_ITEMS, PRESENT_STATUS, REASON_DATA } from './questions';
import { Child, contentOf, isListed, isNeverEnrolled, isNew, listAddressOf, MODE } from './record';
import { REASON, reasonIs } from './rules';

/** The header keeps its height. */
const UNTITLED = '\u00a0';
const SECTIONS = {
  [MODE.school]: 'OOSC Data',
  [MODE.ownSurveys]: 'OOSC Data',
  [MODE.neverEnrolled]: 'Never Enrolled Data',
};

/**
 * The older questionnaire: why a child of one of the survey lists (`MODE`) has left school or, after a day check, why a child
 * never went to one. `QuestionnaireService` reads and sends it.
 */
@Component({
  selector: 'app-ooscquestions',
  imports: [UI, ListedChildComponent, QuestionsComponent, SurveyStepsComponent, DuplicateComponent],
  templateUrl: './ooscquestions.page.html',
})
export default class OoscquestionsPage {
  private readonly service = inject(QuestionnaireService);
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly places = inject(PlacesService);
  private readonly leadBack = leadBack();
  private readonly isInView = inView();
  private readonly pages = inject(HeldPages);
  private readonly injector = inject(Injector);
  protected readonly located = saveWhenLocated();
  private readonly savedSince = inject(SavedSinceService);

  readonly Id = input<string>();
  /** 1 from the menu of the surveys. */
  readonly page = input<string>();
  readonly school = input<string>();
  readonly block = input<string>();
  /** "edit" opens the saved record `IndxID` of a child who never went to school. */
  readonly fun = input<string>();
  readonly IndxID = input<string>();
  /** The child's row of a survey list, as JSON. */
  readonly studentDetails = input<string>();

  protected readonly pane = signal<'start' | 'dayCheck' | 'form'>('start');
  protected readonly person = signal<Code>('');
  protected readonly opened = signal<OpenQuestionnaire | undefined>(undefined);

  protected readonly dayCheckForm = new AnswerForm(DAY_CHECK_KEYS);
  /** Not after a check was sent, or the user has not gone for a survey: another one begins with its answers. */
  protected readonly canSubmitDayCheck = signal(true);
  /** The row of a day check that found a child; the next form completes it. */
  protected readonly foundIn = signal<Code>(undefined);
  private readonly dayCheck = new DayCheck<LegacySurveyDayCheck>({
    kind: 'older-never-enrolled-check',
    list: () => this.ulorService.OoscSurveyData(this.session.teacher_id()),
    send: (record) => this.ulorService.saveOoscData(record),
    answers: DAY_CHECK_KEYS,
    found: 'survey_NEC',
    child: 'StudentName',
  });

  protected readonly mode = computed(() => this.opened()?.child.mode ?? '');
  protected readonly isNeverEnrolled = computed(() => this.mode() === MODE.neverEnrolled);
  protected readonly section = computed((): string | undefined => SECTIONS[this.mode()]);
  protected readonly heading = computed(() => {
    if (!this.isNeverEnrolled()) return this.section() ? 'OOSC Survey Questions' : UNTITLED;
    if (this.pane() !== 'form') return 'OOSC Survey Questions';
    return this.page() === '1' ? UNTITLED : 'Never Enrolled Survey Questions';
  });

  protected readonly questions = {
    dayCheck: DAY_CHECK_QUESTIONS,
    basicData: BASIC_DATA,
    reason: REASON_DATA,
    status: PRESENT_STATUS,
    last: LAST_ITEMS,
  };
  protected readonly lists = computed((): Lists => ({
    reasons: () => this.opened()?.reasons,
    countries: () => this.places.countries(),
    states: () => this.places.states(),
    districts: () => this.places.districts(),
    blocks: within((district) => this.places.blocks(district)),
    localBodies: within((block) => this.places.localBodies(block)),
    habitations: within((localBody) => this.places.habitations(localBody)),
    schools: within((block) => this.places.schoolsWithUdise(block)),
    trainingCentres: within((kind) => this.places.trainingCentres(kind)),
    institutes: (reason) => this.places.institutes(sameCode(reason, REASON.polytechnic) ? 1 : 2),
  }));
  protected readonly isListed = isListed;
  protected readonly isDuplicate = reasonIs(REASON.duplicateEntry);
  protected readonly hasOneNumberTwice = hasOneNumberTwice;

  protected readonly backTo = computed(() => listAddressOf(this.opened()?.child));
  protected readonly isUnsaved = () =>
    (this.pane() === 'dayCheck' && this.dayCheckForm.dirty) || !!this.opened()?.form.dirty;
  readonly ionViewWillEnter = onOpened(
    () => this.child(),
    (child) => this.open(child),
  );

  private open(child: Child) {
    this.person.set(surveyorName(this.session));
    this.dayCheckForm.empty(DAY_CHECK_KEYS);
    this.canSubmitDayCheck.set(true);
    const saved = () =>
      new EditedRecord<void, SavedAnswer>({
        name: () => kindOf(opened),
        ask: () => this.service.ask(opened),
        value: (answer) => contentOf(rowsOf(answer)[0] ?? {}, child),
        show: (answer) => this.show(opened, rowsOf(answer)[0]),
        overtaken: isNew(child) ? TAKEN : undefined,
        whose: () => opened.childName(),
      });
    const opened: OpenQuestionnaire = {
      ...openForm(child, this.session.teacher_id(), this.session.district_id()),
      saved: runInInjectionContext(this.injector, saved),
    };
    this.located.opened(opened);
    this.opened.set(opened);
    this.pane.set(child.row.student_name ? 'form' : 'start');
    void opened.saved.read();
  }

  /** What was saved or, right before a save, what another phone has saved meanwhile. A new child needs a row of its own then. */
  private show(opened: OpenQuestionnaire, saved: SavedLegacySurvey | undefined) {
    if (!isNew(opened.child)) showSaved(opened, saved);
    else if (saved) {
      this.foundIn.set(undefined);
      if (this.opened() === opened) this.pane.set('start');
    }
  }

  private child(): Child {
    const mode = this.Id() ?? '';
    const isKnown = mode !== MODE.neverEnrolled || this.fun() === 'edit';
    const row: Child['row'] = (isKnown && JSON.parse(this.studentDetails() ?? 'null')) || {};
    return { mode, row, school: this.school(), block: this.block(), index: isKnown ? this.IndxID() : undefined };
  }

  // The day check, for a child who never went to school

  /** The way back from it. */
  protected readonly toStart = computed(() => {
    if (!this.isNeverEnrolled() || this.pane() !== 'dayCheck') return undefined;
    return async () => {
      if (!(await this.alertService.mayLeave(this.dayCheckForm.dirty))) return;
      this.dayCheckForm.empty(['survey_today', 'survey_NEC']);
      this.dayCheckForm.markAsPristine();
      this.pane.set('start');
    };
  });

  protected onSurveyChange({ control }: Question) {
    if (!['survey_today', 'survey_NEC'].includes(control)) return;
    const hasGone = this.dayCheckForm.given()['survey_today'] === '1';
    if (hasGone) this.canSubmitDayCheck.set(true);
    if (hasGone || control === 'survey_NEC') return;
    this.dayCheckForm.empty(DAY_CHECK_KEYS.filter((key) => key !== control));
    this.dayCheckForm.markAsPristine();
    this.canSubmitDayCheck.set(false);
    this.alertService.error("You didn't go for the survey today");
    this.pane.set('start');
  }

  protected readonly onSurveySave = async () => {
    const record = dayCheckRecord(this.dayCheckForm.given(), this.session.teacher_id());
    if (!record) return this.alertService.error('Please fill the above fields');
    const found = await this.dayCheck.save(record);
    if (!found) return;
    this.foundIn.set(found.row);
    this.canSubmitDayCheck.set(false);
    this.dayCheckForm.markAsPristine();
    this.pane.set('start');
  };

  protected goToOoscSurvey() {
    const { form, saved } = this.opened()!;
    form.put({ IndxID: this.foundIn() });
    saved.know(undefined, { dataStatus: false });
    this.pane.set('form');
  }

  // The questionnaire

  /**
   * While the device finds out where it is, the form can still be corrected. It is sent as it stands then, and for this child,
   * also when the page is left meanwhile.
   */
  protected readonly onSave = async (action: ActionComponent) => {
    const opened = this.opened()!;
    const save = () => this.located.save(action, opened, () => this.send(opened));
    const record = await this.service.saving(opened, save);
    if (!record) return;
    const marking = this.service.markSurveyed(record);
    // The form of a new child closes at once: the next one must not take its place.
    const isOver = isNeverEnrolled(opened.child) || (await marking);
    // A list that is open by now has the child as it was.
    if (!this.isInView()) return this.pages.late.update((count) => count + 1);
    if (isOver && this.opened() === opened && !opened.form.dirty) await this.leadBack(this.backTo());
  };

  private async send(opened: OpenQuestionnaire): Promise<LegacyOoscSurveyRecord | undefined> {
    const { child, form } = opened;
    form.joinLines();
    const problem = problemOf(opened);
    if (problem) {
      this.located.refuse(opened, form, problem);
      return undefined;
    }
    const record = await this.service.save(opened);
    if (!record) return undefined;
    form.markAsPristine();
    if (child.mode === MODE.referred) this.savedSince.add('referred', record.StudID);
    if (sameCode(record.IndxID, this.foundIn())) this.foundIn.set(undefined);
    return record;
  }
}

/** Without a choice above it a list is empty. */
const within =
  (read: (of: Code) => Promise<Options | undefined>): Lists[string] =>
  (of) =>
    of ? read(of) : [];
