import { Component, inject, Injector, input, runInInjectionContext, signal, WritableSignal } from '@angular/core';
import { ListedNeverEnrolled, SurveyDayCheck } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { DataService } from '../../core/http/data.service';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { ActionComponent } from '../../core/ui/action.component';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { DayCheck, TAKEN } from '../day-check';
import { codedPlaces } from '../places/coded-places';
import { PlacesService } from '../places/places.service';
import { Answers } from '../../core/questions/answers';
import { gapFinder } from '../../core/questions/gap-finder';
import { Lists } from '../../core/questions/question';
import { QuestionsComponent } from '../../core/questions/questions.component';
import { AnswerForm } from '../../core/questions/answer-form';
import { Located, saveWhenLocated } from '../save-when-located';
import { SavedSinceService } from '../saved-since.service';
import { SurveyStepsComponent } from '../survey-steps.component';
import { BASIC_INFORMATION, DAY_CHECK_QUESTIONS, NEVER_ENROLLED_DATA, PRESENT_STATUS } from './child-questions';
import {
  ageOn,
  answersOf,
  CHILD,
  childrenIn,
  contentOf,
  DAY_CHECK,
  dayCheckRecord,
  isNew,
  recordOf,
} from './child-record';
import { DAY_CHECK_RULES, FIRST_RULES, REASON_RULES, WILLING_RULES } from './child-rules';
import { NeverEnrolledRow, wayThrough } from './never-enrolled-tree';

const REASONS = 'oosc_never_enroll_reason.json';

/** The one row of a child; none when the server refuses to tell. */
type Stored = ResponseEnvelope<ListedNeverEnrolled[]>;

/** One child, from the opening of its form to the last save, also when the page has gone on to another one. */
interface Opened extends Located {
  form: WritableSignal<AnswerForm>;
  /** As it was listed; empty for a new one. */
  child: ListedNeverEnrolled;
  /** The server's row that a save fills: the listed child's or, for a new one, that of the day check which found it. */
  rowId: Code;
  /** What the server has in that row. */
  saved: EditedRecord<void, Stored>;
}

/**
 * A child who never went to a school. The list of these children opens one of them to edit, or the page without one: then
 * the day check comes first and, if it found a child, that child's form.
 */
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
  private readonly alertService = inject(AlertService);
  private readonly leadBack = leadBack();
  private readonly showGap = gapFinder();
  protected readonly located = saveWhenLocated();
  private readonly injector = inject(Injector);
  private readonly savedSince = inject(SavedSinceService);

  /** "add" or "edit". */
  readonly fun = input<string>();
  /** The listed child to edit, as JSON. */
  readonly studentDetails = input<string>();

  protected readonly pane = signal<'start' | 'dayCheck' | 'form'>('start');
  protected readonly dayCheckQuestions = DAY_CHECK_QUESTIONS;
  protected readonly sections = [
    { heading: 'Basic Information', questions: BASIC_INFORMATION },
    { heading: 'Never Enrolled Data', questions: NEVER_ENROLLED_DATA },
    { heading: 'Present status of the child', questions: PRESENT_STATUS },
  ];
  protected readonly lists = signal<Lists & Partial<ReturnType<typeof codedPlaces>>>({});

  protected readonly dayCheckForm = signal(new AnswerForm([]));
  /** Not after a check was sent, or the user has not gone for a survey: another one begins with its answers. */
  protected readonly canSubmitDayCheck = signal(true);
  /** The row of a day check that found a child; the next new child completes it. */
  protected readonly foundIn = signal<Code>(undefined);
  private readonly dayCheck = new DayCheck<SurveyDayCheck>({
    kind: 'never-enrolled-check',
    list: () => this.ulorService.OoscNvrEnrollGet(this.session.teacher_id()),
    send: (records) => this.ulorService.OoscNvrEnrollSave({ records }),
    answers: ['survey_block', 'survey_local_body', 'survey_habitation', 'identify_child_yn'],
    found: 'identify_child_yn',
    child: 'student_name',
  });

  private readonly tree = signal<NeverEnrolledRow[]>([]);
  protected readonly opened = signal<Opened | undefined>(undefined);
  protected readonly reasons = new SavedRecord<Opened, NeverEnrolledRow[]>(
    () => this.data.getRecord(this.environment.dataCdnUrl + REASONS),
    (tree, { child, saved }) => {
      this.tree.set(tree);
      saved.know(undefined, { dataStatus: true, result: [child] });
    },
  );

  protected readonly backTo = '/tabs/never-enrolled-stu-list?id=0';
  protected readonly isUnsaved = () =>
    (this.pane() === 'dayCheck' && this.dayCheckForm().dirty) || !!this.opened()?.form().dirty;
  readonly ionViewWillEnter = onOpened(
    (): ListedNeverEnrolled => (this.fun() === 'edit' && JSON.parse(this.studentDetails() ?? 'null')) || {},
    (child) => {
      // Once it was saved, the page's address still has the child as it was before.
      const isShown = sameCode(this.opened()?.rowId, child.id) && this.savedSince.has('never-enrolled', child.id);
      if (!isShown) this.open(child);
    },
  );

  private open(child: ListedNeverEnrolled) {
    const saved = () =>
      new EditedRecord<void, Stored>({
        name: () => `never-enrolled/${opened.rowId}`,
        ask: () => this.ask(opened),
        value: (answer) => contentOf(rowsOf(answer)[0], child),
        show: (answer) => this.show(opened, rowsOf(answer)[0]),
        overtaken: isNew(child) ? TAKEN : undefined,
      });
    const opened: Opened = {
      child,
      rowId: child.id,
      childName: () => opened.form().given()['student_name'],
      saved: runInInjectionContext(this.injector, saved),
      form: signal(this.formWith({})),
    };
    this.opened.set(opened);
    this.pane.set(isNew(child) ? 'start' : 'form');
    this.lists.set(this.freshLists());
    this.canSubmitDayCheck.set(true);
    this.located.opened(opened);
    void this.reasons.read(opened);
  }

  private freshLists(): Lists {
    return {
      ...codedPlaces(this.places),
      ownBlocks: () => this.places.blocks(this.session.district_id()),
      localBodies: (block) => (block ? this.places.localBodies(block) : []),
    };
  }

  private formWith(child: ListedNeverEnrolled): AnswerForm {
    const form = new AnswerForm(CHILD, (answers) => this.knownBesides(answers));
    if (!isNew(child)) form.put(answersOf(child, this.tree()));
    form.apply([...FIRST_RULES, ...REASON_RULES, ...WILLING_RULES]);
    return form;
  }

  private knownBesides(answers: Answers): Answers {
    return {
      ...wayThrough(this.tree(), answers),
      age: ageOn(new Date(), answers['dob']),
      AdmitSchlID: answers['AdmitSchool']?.udise ?? '',
    };
  }

  /** The row as it is by now; of a day check nothing is listed before it has its child. */
  private async ask({ child, rowId, saved }: Opened): Promise<Stored | undefined> {
    const listed = await this.ulorService.getNvrEnrolmentStudentListPhaseTwo(
      this.session.teacher_id(),
      this.session.district_id(),
    );
    if (listed?.dataStatus)
      return { ...listed, result: [childrenIn(listed.result).find(({ id }) => sameCode(id, rowId)) ?? child] };
    // No form opens with what the server doesn't tell; right before a save it says why.
    return listed && saved.isKnown() ? { ...listed, result: [] } : undefined;
  }

  /** The child as it was listed, or as another phone has saved it meanwhile. A new child needs a row of its own then. */
  private show(opened: Opened, stored: ListedNeverEnrolled) {
    if (!isNew(opened.child)) {
      opened.form.set(this.formWith(stored));
      if (stored !== opened.child) this.savedSince.add('never-enrolled', opened.rowId);
    } else if (!isNew(stored)) {
      this.foundIn.set(undefined);
      if (this.opened() === opened) this.pane.set('start');
    }
  }

  // The day check

  protected surveyCheck() {
    const form = new AnswerForm(DAY_CHECK);
    form.apply(DAY_CHECK_RULES);
    this.dayCheckForm.set(form);
    this.pane.set('dayCheck');
  }

  protected onSurveyChange() {
    const answer = this.dayCheckForm().given()['survey_today'];
    if (answer) this.canSubmitDayCheck.set(answer === '1');
    if (answer !== '2') return;
    this.alertService.error("You didn't go for the survey today");
    this.pane.set('start');
  }

  protected readonly onSurveySave = async () => {
    const form = this.dayCheckForm();
    if (form.invalid) {
      this.alertService.error('Please fill the above fields');
      return void this.showGap(form);
    }
    const answers = form.given();
    const record = dayCheckRecord(answers, this.session.teacher_id(), await this.listedDistrict());
    const found = await this.dayCheck.save(record);
    if (!found) return;
    this.canSubmitDayCheck.set(false);
    this.foundIn.set(found.row);
    this.pane.set('start');
  };

  /** The user's own, with its code as the list of districts has it: a number or a text. */
  private async listedDistrict(): Promise<Code> {
    const own = this.session.district_id();
    const districts = await this.lists().districts?.();
    return districts?.find(({ value }) => sameCode(value, own))?.value ?? own;
  }

  protected goToOoscSurvey() {
    const opened = this.opened()!;
    opened.rowId = this.foundIn();
    opened.saved.know(undefined, { dataStatus: true, result: [opened.child] });
    this.pane.set('form');
  }

  // The child's form

  /**
   * While the device finds out where it is, the form can still be corrected. It is sent as it stands then, and for this child,
   * also when the page is left meanwhile.
   */
  protected readonly onSave = async (action: ActionComponent) => {
    const opened = this.opened()!;
    if (!opened.rowId) {
      this.alertService.error('Please complete the Survey Check first');
      return this.pane.set('start');
    }
    const save = () => this.located.save(action, opened, () => this.send(opened));
    const isSaved = await this.savedSince.saving('never-enrolled', opened.rowId, save);
    if (isSaved && this.opened() === opened) await this.leadBack(this.backTo);
  };

  private async send(opened: Opened): Promise<boolean> {
    const { child, rowId, position, saved } = opened;
    const form = opened.form();
    form.joinLines();
    if (form.invalid) {
      this.located.refuse(opened, form, 'Please fill all the required fields');
      return false;
    }
    const records = recordOf(form.answers(), { id: rowId, ...position });
    const isSaved = await saved.replace(contentOf(records, child), async () =>
      this.alertService.outcome(await this.ulorService.OoscNvrEnrollSave({ records })),
    );
    if (!isSaved) return false;
    form.markAsPristine();
    if (sameCode(rowId, this.foundIn())) this.foundIn.set(undefined);
    return true;
  }
}
