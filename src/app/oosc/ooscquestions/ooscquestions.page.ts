import { Component, computed, inject, input, signal } from '@angular/core';
import { LegacySurveyDayCheck, SavedLegacySurvey } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { ActionComponent } from '../../core/ui/action.component';
import { inView } from '../../core/ui/in-view';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { DayCheck, TAKEN } from '../day-check';
import { PlacesService } from '../places/places.service';
import { gapFinder } from '../../core/questions/gap-finder';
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
import { openForm, Questionnaire, showSaved } from './questionnaire';
import { QuestionnaireService } from './questionnaire.service';
import { BASIC_DATA, hasOneNumberTwice, LAST_ITEMS, PRESENT_STATUS, REASON_DATA } from './questions';
import { Child, isListed, isNeverEnrolled, isNew, listAddressOf, MODE } from './record';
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
  private readonly showGap = gapFinder();
  private readonly isInView = inView();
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
  protected readonly opened = signal<Questionnaire | undefined>(undefined);
  protected readonly saved = new SavedRecord<Questionnaire, ResponseEnvelope<SavedLegacySurvey[]>>(
    (opened) => this.service.read(opened),
    (answer, opened) => showSaved(opened, rowsOf(answer)[0]),
  );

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
    const opened = openForm(child, this.session.teacher_id(), this.session.district_id());
    this.located.opened(opened);
    this.opened.set(opened);
    this.pane.set(child.row.student_name ? 'form' : 'start');
    void this.saved.read(opened);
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
    this.opened()?.form.put({ IndxID: this.foundIn() });
    this.pane.set('form');
  }

  // The questionnaire

  /**
   * While the device finds out where it is, the form can still be corrected. It is sent as it stands then, and for this child,
   * also when the page is left meanwhile.
   */
  protected readonly onSave = (action: ActionComponent) => {
    const opened = this.opened()!;
    return this.service.saving(opened, () => this.located.save(action, opened, () => this.send(opened)));
  };

  private async send(opened: Questionnaire) {
    const { form, child } = opened;
    const isOpen = () => this.opened() === opened;
    const record = await this.service.save(opened);
    if (record === 'overtaken') return this.giveWay(opened);
    if (!record) return void (form.invalid && isOpen() && this.isInView() && this.showGap(form));
    form.markAsPristine();
    if (child.mode === MODE.referred) this.savedSince.add('referred', record.StudID);
    if (sameCode(record.IndxID, this.foundIn())) this.foundIn.set(undefined);
    const marking = this.service.markSurveyed(record);
    // The form of a new child closes at once: the next one must not take its place.
    if ((isNeverEnrolled(child) || (await marking)) && isOpen()) await this.leadBack(this.backTo());
  }

  /** To what another phone has saved meanwhile. A new child needs a row of its own then. */
  private giveWay(opened: Questionnaire) {
    const { child } = opened;
    const isShown = this.opened() === opened;
    if (!isNew(child)) {
      if (isShown) this.open(child);
      return this.alertService.overtaken();
    }
    this.foundIn.set(undefined);
    if (isShown) this.pane.set('start');
    this.alertService.error(TAKEN);
  }
}

/** Without a choice above it a list is empty. */
const within =
  (read: (of: Code) => Promise<Options | undefined>): Lists[string] =>
  (of) =>
    of ? read(of) : [];
