import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { DayCheck } from '../day-check';
import { PlacesService } from '../places/places.service';
import { gapFinder } from '../questions/gap-finder';
import { Lists, Options, Question } from '../questions/question';
import { QuestionsComponent } from '../questions/questions.component';
import { SurveyForm } from '../questions/survey-form';
import { ListedChildComponent } from '../listed-child.component';
import { sameChoice } from '../same-choice';
import { SurveyStepsComponent } from '../survey-steps.component';
import { surveyorName } from '../surveyor';
import { DAY_CHECK_KEYS, DAY_CHECK_QUESTIONS, dayCheckRecord } from './day-check-questions';
import { DuplicateComponent } from './duplicate.component';
import { Questionnaire, showSaved } from './questionnaire';
import { QuestionnaireService } from './questionnaire.service';
import { BASIC_DATA, hasOneNumberTwice, LAST_ITEMS, PRESENT_STATUS, REASON_DATA } from './questions';
import { Child, isListed } from './record';
import { R } from './rules';

/** The header keeps its height. */
const UNTITLED = '\u00a0';
const SECTIONS: Record<string, string> = { 1: 'OOSC Data', 5: 'OOSC Data', 2: 'Never Enrolled Data' };

/**
 * The older questionnaire: why a listed child has left school or, after a day check, why a child never went to one.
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
  private readonly nav = inject(NavController);
  private readonly showGap = gapFinder();
  private readonly isInView = inView();

  readonly Id = input<string>();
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
  protected readonly saved = new SavedRecord<Questionnaire>(
    (opened) => this.service.read(opened),
    (answer, opened) => showSaved(opened, rowsOf(answer)[0]),
  );

  protected readonly dayCheckForm = new SurveyForm(DAY_CHECK_KEYS);
  /** An answer was given since the last check was sent. */
  protected readonly isDayCheckOpen = signal(true);
  /** The row of a day check that found a child; the next form completes it. */
  protected readonly foundIn = signal<Code>(undefined);
  private readonly dayCheck = new DayCheck(this.alertService, () =>
    this.ulorService.OoscSurveyData(this.session.teacher_id()),
  );

  protected readonly mode = computed(() => this.opened()?.child.mode ?? '');
  protected readonly heading = computed(() => {
    if (this.mode() !== '2') return ['1', '5'].includes(this.mode()) ? 'OOSC Survey Questions' : UNTITLED;
    if (this.pane() !== 'form') return 'OOSC Survey Questions';
    return this.page() === '1' ? UNTITLED : 'Never Enrolled Survey Questions';
  });
  protected readonly section = computed(() => SECTIONS[this.mode()]);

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
    institutes: (reason) => this.places.institutes(sameCode(reason, 39) ? 1 : 2),
  }));
  protected readonly isListed = isListed;
  protected readonly isDuplicate = R(36);
  protected readonly hasOneNumberTwice = hasOneNumberTwice;

  ionViewWillEnter() {
    this.person.set(surveyorName(this.session));
    const child = this.child();
    const before = this.opened();
    if (before?.form.wasUsed() && sameChoice(child, before.child)) return; // it lay under the settings
    this.dayCheckForm.empty(DAY_CHECK_KEYS);
    this.isDayCheckOpen.set(true);
    const opened = this.service.open(child);
    this.opened.set(opened);
    this.pane.set(child.row['student_name'] ? 'form' : 'start');
    return this.saved.read(opened);
  }

  private child(): Child {
    const mode = this.Id() ?? '';
    const isKnown = mode !== '2' || this.fun() === 'edit';
    const row: Row = (isKnown && JSON.parse(this.studentDetails() ?? 'null')) || {};
    return { mode, row, school: this.school(), block: this.block(), index: isKnown ? this.IndxID() : undefined };
  }

  protected onSurveyChange({ control }: Question) {
    if (!['survey_today', 'survey_NEC'].includes(control)) return;
    const hasGone = this.dayCheckForm.given()['survey_today'] === '1';
    if (hasGone) this.isDayCheckOpen.set(true);
    if (hasGone || control === 'survey_NEC') return;
    this.dayCheckForm.empty(DAY_CHECK_KEYS.filter((key) => key !== control));
    this.isDayCheckOpen.set(false);
    this.alertService.error("You didn't go for the survey today");
    this.pane.set('start');
  }

  protected readonly onSurveySave = async () => {
    const record = dayCheckRecord(this.dayCheckForm.given(), this.session.teacher_id());
    if (!record) return this.alertService.error('Please fill the above fields');
    const row = await this.dayCheck.save(() => this.ulorService.saveOoscData(record));
    if (!row) return;
    this.foundIn.set(sameCode(row['survey_NEC'], 1) ? row['id'] : undefined);
    this.isDayCheckOpen.set(false);
    this.pane.set('start');
  };

  protected goToOoscSurvey() {
    this.opened()?.form.put({ IndxID: this.foundIn() });
    this.pane.set('form');
  }

  protected readonly onSave = async () => {
    const opened = this.opened()!;
    const { form } = opened;
    if (form.group.valid) form.group.markAsPristine(); // it is sent, also when the page is left
    const record = await this.service.save(opened);
    const isShown = () => this.opened() === opened && this.isInView();
    if (!record) {
      form.group.markAsDirty();
      if (form.group.invalid && isShown()) this.showGap(form);
      return;
    }
    if (sameCode(record['IndxID'], this.foundIn())) this.foundIn.set(undefined);
    const isMarked = await this.service.markSurveyed(record);
    if (!isShown()) {
      if (!opened.child.row['student_name']) form.group.markAsUntouched(); // whoever comes back has the next child
    } else if (isMarked) await this.leave();
  };

  async mayLeave(): Promise<boolean> {
    return this.alertService.mayLeave(this.opened()?.form.group.dirty);
  }

  protected readonly goToHome = async () => {
    if (this.mode() === '2' && this.pane() === 'dayCheck') {
      this.dayCheckForm.empty(['survey_today', 'survey_NEC']);
      this.pane.set('start');
    } else if (await this.mayLeave()) {
      await this.leave();
    }
  };

  /** To the list that the child was chosen from. */
  private leave() {
    const { row, school, block } = this.opened()!.child;
    const { school_name: schoolname, acad_yr, ac_year } = row;
    const back = (path: string, queryParams = {}) => this.nav.navigateBack([`/tabs/${path}`], { queryParams });
    switch (this.mode()) {
      case '1':
        return back('ooscsurvey', { school, schoolname, block, Id: '1', year: acad_yr || ac_year });
      case '2':
        return back('never-enrolled-stu-list', { id: '0' });
      case '4':
        return back('other-district-survey', { school, Id: '4' });
      case '5':
        return back('survey-by-me');
      default:
        return back('oosctype');
    }
  }
}

/** Without a choice above it a list is empty. */
const within =
  (read: (of: Code) => Promise<Options | undefined>): Lists[string] =>
  (of) =>
    of ? read(of) : [];
