import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { OoscStudentRow, OoscSurveyRecord } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { DataService } from '../../core/http/data.service';
import { Code, ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { SeenValues } from '../../core/http/seen-values';
import { schoolOfCode } from '../../core/school/school-of-code';
import { UserSessionService } from '../../core/session/user-session.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { ListedChildComponent } from '../listed-child.component';
import { pupilsAddress } from '../list-address';
import { codedPlaces } from '../places/coded-places';
import { PlacesService } from '../places/places.service';
import { Answers } from '../../core/questions/answers';
import { gapFinder } from '../../core/questions/gap-finder';
import { Lists } from '../../core/questions/question';
import { AnswerForm } from '../../core/questions/answer-form';
import { QuestionsComponent } from '../../core/questions/questions.component';
import { depthOf, DropoutReasonRow, reasonsIn, subReasonsOf, typesOf } from './reason-tree';
import { CONTROLS, QUESTIONS } from './survey-questions';
import { answersOf, recordOf, toldIn } from './survey-record';
import { ADMITTED, FIRST_RULES, SAVE_RULES } from './survey-rules';

const REASONS = 'osc_dropout_reason_2024_25_json_stage.json';

type SavedSurvey = Partial<OoscSurveyRecord>;

/** A child at the time its form is open, and where the form was filled in. */
interface Opening {
  pupil: OoscStudentRow;
  school?: string;
  block?: string;
  position?: Position;
}

interface Read {
  tree: DropoutReasonRow[];
  saved: ResponseEnvelope<SavedSurvey[]>;
}

/** Why a pupil is out of school. */
@Component({
  selector: 'app-ooscnewsurvey',
  imports: [UI, ListedChildComponent, QuestionsComponent],
  templateUrl: './ooscnewsurvey.page.html',
})
export default class OoscnewsurveyPage {
  protected readonly session = inject(UserSessionService);
  private readonly ulorService = inject(UlorService);
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);
  private readonly places = inject(PlacesService);
  private readonly positionService = inject(PositionService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly alertService = inject(AlertService);
  private readonly turns = inject(SaveTurns);
  private readonly leadBack = leadBack();
  private readonly showGap = gapFinder();

  /** The pupil's row of the survey list, as JSON. */
  readonly studentDetails = input<string>();
  readonly school = input<string>();
  readonly block = input<string>();

  protected readonly pupil = computed(
    (): OoscStudentRow | undefined => JSON.parse(this.studentDetails() ?? 'null') ?? undefined,
  );
  protected readonly questions = QUESTIONS;
  private readonly tree = signal<DropoutReasonRow[]>([]);
  protected readonly form = signal(new AnswerForm([]));
  protected readonly isSaved = signal(false);
  protected readonly lists = signal<Lists>({});
  private readonly seen = new SeenValues();
  private readonly admitted = schoolOfCode(() => this.form().given()['admitted_udise']);

  protected readonly survey = new SavedRecord<Opening, Read>(
    (opening) => this.read(opening),
    ({ tree, saved }, { pupil }) => this.show(pupil, tree, rowsOf(saved)[0]),
  );

  constructor() {
    effect(() => {
      const answer = this.admitted.answer();
      if (answer || this.admitted.hasFailed()) untracked(() => this.judge(answer));
    });
  }

  protected readonly list = computed(() => pupilsAddress(this.pupil() ?? {}, this.school(), this.block()));
  protected readonly isUnsaved = () => this.form().dirty;
  readonly ionViewWillEnter = onOpened(
    () => ({ pupil: this.pupil(), school: this.school(), block: this.block() }),
    ({ pupil, ...from }) => pupil && this.open({ pupil, ...from }),
  );

  private open(opening: Opening) {
    this.positionService.current({ isExtra: true }).then((position) => (opening.position = position));
    return this.survey.read(opening);
  }

  private async read({ pupil, school }: Opening): Promise<Read | undefined> {
    await this.turns.ended(turnOf(pupil));
    const tree = await this.data.getRecord<DropoutReasonRow[]>(this.environment.dataCdnUrl + REASONS);
    const saved = tree && (await this.ulorService.OoscSurveyAdmGet(school, pupil.stud_id));
    return saved && { tree, saved };
  }

  /** A fresh form, with the survey that the server has. */
  private show(pupil: OoscStudentRow, tree: DropoutReasonRow[], saved: SavedSurvey | undefined) {
    this.seen.show(pupil.stud_id, toldIn(saved ?? {}));
    this.tree.set(tree);
    this.lists.set(this.freshLists());
    const form = this.freshForm();
    if (saved) form.put(answersOf(saved, tree));
    this.form.set(form);
    this.isSaved.set(!!saved);
  }

  private freshForm() {
    const form: AnswerForm = new AnswerForm(CONTROLS, (answers) => ({
      ...depthOf(this.tree(), answers),
      schoolName: this.admitted.school()?.['SclNam'],
      districtName: this.admitted.school()?.['DistNam'],
    }));
    form.apply(FIRST_RULES);
    return form;
  }

  private freshLists() {
    return {
      ...codedPlaces(this.places),
      reasons: () => reasonsIn(this.tree()),
      subReasons: (reason: Code) => subReasonsOf(this.tree(), reason),
      types: (subReason: Code) => typesOf(this.tree(), subReason),
    };
  }

  /** What the server says of the admitted school's code. */
  private judge(answer: ResponseEnvelope | undefined) {
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    if (answer.result?.[0]?.['SclNam']) return;
    this.alertService.warning('Please give Correct Udise Code');
    this.form().put({ admitted_udise: '' });
    this.form().apply([ADMITTED]);
  }

  protected readonly save = () =>
    this.survey.save(async (opening) => {
      const form = this.form();
      form.apply(SAVE_RULES);
      if (form.invalid) {
        if (!(await this.showGap(form))) this.alertService.error('Please fill all the required fields');
        return false;
      }
      const record = await this.turns.take(turnOf(opening.pupil), () => this.send(opening, form.answers()));
      if (!record) return false;
      form.markAsPristine();
      await this.markSurveyed(record);
      const isLeaving = this.form() === form && (await this.leadBack(this.list()));
      return !isLeaving; // a page that stays reads what it has saved
    });

  /** Gives the record once the server has accepted it. */
  private async send(
    { pupil, school, block, position }: Opening,
    answers: Answers,
  ): Promise<OoscSurveyRecord | undefined> {
    const child = pupil.stud_id;
    const saved = await this.ulorService.OoscSurveyAdmGet(school, child);
    if (!saved) return void this.alertService.refused(saved);
    const [now = {}]: SavedSurvey[] = rowsOf(saved);
    const record = recordOf(answers, {
      Id: now.Id || '',
      UserId: this.session.ulor_username(),
      BlockId: block,
      SchoolId: school,
      StudentId: child,
      SurveyCls: pupil.class_studying_id,
      Latitude: position?.latitude ?? '',
      Longtitude: position?.longitude ?? '',
    });
    this.seen.send(child, toldIn(record));
    if (this.seen.isFromElsewhere(child, toldIn(now))) {
      this.survey.show({ tree: this.tree(), saved });
      return void this.alertService.overtaken();
    }
    const answer = await this.ulorService.OoscNewSurveySave({ records: record });
    return this.alertService.outcome(answer) ? record : undefined;
  }

  /** In the kept lists, in whatever year they have the pupil. */
  private markSurveyed({ ReasonId, SubReasonId, StudentId }: OoscSurveyRecord) {
    return this.sqliteDB.update(
      'UPDATE ooscStudentsDetail SET Reason = ?, subReason = ?, reason_type = ?, Status = ? WHERE stud_id = ?',
      [ReasonId, SubReasonId, 'To be surveyed', 1, StudentId],
    );
  }
}

const turnOf = ({ stud_id }: OoscStudentRow) => `survey/${stud_id}`;
