import { Component, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { DataService } from '../../core/http/data.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { ofSession } from '../../core/session/of-session';
import { UserSessionService } from '../../core/session/user-session.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { DayCheck } from '../day-check';
import { codedPlaces } from '../places/coded-places';
import { PlacesService } from '../places/places.service';
import { Answers, codeOf } from '../questions/answers';
import { gapFinder } from '../questions/gap-finder';
import { Lists } from '../questions/question';
import { QuestionsComponent } from '../questions/questions.component';
import { SurveyForm } from '../questions/survey-form';
import { sameChoice } from '../same-choice';
import { SurveyStepsComponent } from '../survey-steps.component';
import { BASIC_INFORMATION, DAY_CHECK_QUESTIONS, NEVER_ENROLLED_DATA, PRESENT_STATUS } from './child-questions';
import { academicYear, ageOn, answersOf, CHILD, DAY_CHECK, recordOf } from './child-record';
import { DAY_CHECK_RULES, FIRST_RULES, REASON_RULES, WILLING_RULES } from './child-rules';
import { NeverEnrolledRow, wayThrough } from './never-enrolled-tree';

const REASONS = 'oosc_never_enroll_reason.json';
/** Time for the device to find out where it is. */
const WAIT = 10_000;

/** A child at the time its form is open. */
interface Opened {
  form: SurveyForm;
  /** As it was listed; empty for a new one. */
  child: Row;
  /** Which of the server's rows it is. */
  id: Code;
  position?: Position;
}

/** A child who never went to a school: first the day check, then, if it found one, the child's form. */
@Component({
  selector: 'app-neverenrollment-quest',
  imports: [UI, QuestionsComponent, SurveyStepsComponent],
  templateUrl: './neverenrollment-quest.page.html',
})
export default class NeverenrollmentQuestPage {
  protected readonly session = inject(UserSessionService);
  private readonly ulorService = inject(UlorService);
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);
  private readonly places = inject(PlacesService);
  private readonly positionService = inject(PositionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly showGap = gapFinder();
  private readonly isInView = inView();

  /** "add" or "edit". */
  readonly fun = input<string>();
  /** The listed child to edit, as JSON. */
  readonly studentDetails = input<string>();

  protected readonly pane = signal<'start' | 'dayCheck' | 'form'>('start');
  protected readonly questions = { dayCheck: DAY_CHECK_QUESTIONS };
  protected readonly sections = [
    { heading: 'Basic Information', questions: BASIC_INFORMATION },
    { heading: 'Never Enrolled Data', questions: NEVER_ENROLLED_DATA },
    { heading: 'Present status of the child', questions: PRESENT_STATUS },
  ];
  protected readonly lists = signal<Lists>({});

  protected readonly dayCheckForm = signal(new SurveyForm([]));
  /** After a check was sent, or none was due, another one begins with its answers. */
  protected readonly isDayCheckOpen = signal(true);
  /** The row of a day check that found a child; the next new child completes it. */
  protected readonly foundIn = signal<Code>(undefined);
  private readonly dayCheck = new DayCheck(this.alertService, () =>
    this.ulorService.OoscNvrEnrollGet(this.session.teacher_id()),
  );

  private readonly tree = signal<NeverEnrolledRow[]>([]);
  protected readonly opened = signal<Opened | undefined>(undefined);
  protected readonly reasons = new SavedRecord<Opened, NeverEnrolledRow[]>(
    () => this.data.getRecord(this.environment.dataCdnUrl + REASONS),
    (tree, opened) => this.fill(tree, opened),
  );

  ionViewWillEnter() {
    const child: Row = (this.fun() === 'edit' && JSON.parse(this.studentDetails() ?? 'null')) || {};
    const before = this.opened();
    if (before?.form.wasUsed() && sameChoice(child, before.child)) return; // it lay under the settings
    const opened: Opened = { child, id: child['id'], form: new SurveyForm(CHILD, (answers) => this.known(answers)) };
    this.opened.set(opened);
    this.pane.set(child['student_name'] ? 'form' : 'start');
    this.lists.set(this.freshLists());
    this.isDayCheckOpen.set(true);
    this.locate(opened, { denied: 'To get current location please turn on device location' });
    this.reasons.read(opened);
  }

  private freshLists(): Lists {
    return {
      ...codedPlaces(this.places),
      ownBlocks: () => this.places.blocks(this.session.district_id()),
      localBodies: (block) => (block ? this.places.localBodies(block) : []),
    };
  }

  private known(answers: Answers): Answers {
    return {
      ...wayThrough(this.tree(), answers),
      age: ageOn(new Date(), answers['dob']),
      AdmitSchlID: answers['AdmitSchool']?.udise ?? '',
    };
  }

  private fill(tree: NeverEnrolledRow[], { form, child }: Opened) {
    this.tree.set(tree);
    if (child['student_name']) form.put(answersOf(child, tree));
    form.apply([...FIRST_RULES, ...REASON_RULES, ...WILLING_RULES]);
  }

  /** Without anybody waiting for it. What comes late serves this child's next save. */
  private async locate(opened: Opened, how: { isExtra?: boolean; denied?: string }) {
    opened.position = (await this.positionService.current(how)) ?? opened.position;
  }

  protected surveyCheck() {
    const form = new SurveyForm(DAY_CHECK);
    form.apply(DAY_CHECK_RULES);
    this.dayCheckForm.set(form);
    this.pane.set('dayCheck');
  }

  protected onSurveyChange() {
    const answer = this.dayCheckForm().given()['survey_today'];
    if (answer) this.isDayCheckOpen.set(answer === '1');
    if (answer !== '2') return;
    this.alertService.error("You didn't go for the survey today");
    this.pane.set('start');
  }

  protected readonly onSurveySave = async () => {
    const form = this.dayCheckForm();
    if (form.group.invalid) {
      this.alertService.error('Please fill the above fields');
      return void this.showGap(form);
    }
    const row = await this.dayCheck.save(async () => {
      const records = await this.dayCheckRecord(form.given());
      return this.ulorService.OoscNvrEnrollSave({ records });
    });
    if (!row) return;
    this.isDayCheckOpen.set(false);
    this.foundIn.set(sameCode(row['identify_child_yn'], 1) ? row['id'] : undefined);
    this.pane.set('start');
  };

  private async dayCheckRecord(answers: Answers): Promise<Row> {
    const own = this.session.district_id();
    const districts = await this.lists()['districts'](undefined);
    return {
      ac_year: academicYear(),
      teacher_id: this.session.teacher_id(),
      survey_today_status: answers['survey_today'],
      survey_district: districts?.find(({ value }) => sameCode(value, own))?.value ?? own,
      survey_block: codeOf(answers['survey_block']),
      survey_local_body: codeOf(answers['survey_local_body']),
      survey_habitation: answers['survey_habitation'],
      identify_child_yn: answers['survey_NEC'],
    };
  }

  protected goToOoscSurvey() {
    const opened = this.opened()!;
    opened.id ||= this.foundIn();
    this.pane.set('form');
  }

  /** The save belongs to this child, also when the page is left meanwhile. */
  protected readonly onSave = async () => {
    const opened = this.opened()!;
    const { form, id } = opened;
    if (!id) {
      this.alertService.error('Please complete the Survey Check first');
      return this.pane.set('start');
    }
    const isShown = () => this.opened() === opened && this.isInView();
    if (form.group.valid) form.group.markAsPristine(); // the user may leave now
    this.locate(opened, { isExtra: true });
    await ofSession(new Promise((resolve) => setTimeout(resolve, WAIT)));
    if (form.group.invalid) {
      this.alertService.error('Please fill all the required fields');
      return void (isShown() && this.showGap(form));
    }
    const { latitude, longitude } = opened.position ?? {};
    const records = recordOf(form.answers(), { id, latitude, longitude });
    const answer = await this.ulorService.OoscNvrEnrollSave({ records });
    if (!this.alertService.outcome(answer)) return form.group.markAsDirty();
    if (sameCode(id, this.foundIn())) this.foundIn.set(undefined);
    if (isShown()) await this.leave();
    else if (!opened.child['student_name']) form.group.markAsUntouched(); // whoever comes back has the next child
  };

  async mayLeave(): Promise<boolean> {
    return this.alertService.mayLeave(this.opened()?.form.group.dirty);
  }

  protected readonly goToHome = async () => {
    if (await this.mayLeave()) await this.leave();
  };

  private leave() {
    return this.nav.navigateBack(['/tabs/never-enrolled-stu-list'], { queryParams: { id: '0' } });
  }
}
