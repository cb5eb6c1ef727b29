import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { OoscStudentRow, OoscSurveyRecord } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { DataService } from '../../core/http/data.service';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { schoolOfCode } from '../../core/school/school-of-code';
import { UserSessionService } from '../../core/session/user-session.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { inView } from '../../core/ui/in-view';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { ListedChildComponent } from '../listed-child.component';
import { pupilsAddress } from '../list-address';
import { codedPlaces } from '../places/coded-places';
import { PlacesService } from '../places/places.service';
import { tellNotSaved } from '../save-when-located';
import { SavedSinceService } from '../saved-since.service';
import { gapFinder } from '../../core/questions/gap-finder';
import { Lists } from '../../core/questions/question';
import { AnswerForm } from '../../core/questions/answer-form';
import { QuestionsComponent } from '../../core/questions/questions.component';
import { depthOf, DropoutReasonRow, reasonsIn, subReasonsOf, typesOf } from './reason-tree';
import { CONTROLS, QUESTIONS } from './survey-questions';
import { answersOf, contentOf, recordOf } from './survey-record';
import { ADMITTED, FIRST_RULES, SAVE_RULES } from './survey-rules';

const REASONS = 'osc_dropout_reason_2024_25_json_stage.json';

type SavedSurvey = Partial<OoscSurveyRecord>;

/** A child at the time its form is open, and where the form was filled in. */
interface Opened {
  pupil: OoscStudentRow;
  school?: string;
  block?: string;
  position?: Position;
}

/** Why a pupil is out of school. The survey list of the school (`ooscsurvey`) leads here. */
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
  private readonly leadBack = leadBack();
  private readonly showGap = gapFinder();
  private readonly isInView = inView();
  private readonly savedSince = inject(SavedSinceService);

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
  private readonly admittedSchool = schoolOfCode(() => this.form().given()['admitted_udise']);

  protected readonly survey = new EditedRecord<Opened, ResponseEnvelope<SavedSurvey[]>>({
    name: ({ pupil }) => `survey/${pupil.stud_id}`,
    ask: (opened) => this.ask(opened),
    value: (answer) => contentOf(rowsOf(answer)[0] ?? {}),
    show: (answer) => this.showForm(rowsOf(answer)[0]),
    whose: ({ pupil }) => pupil.student_name,
  });

  constructor() {
    effect(() => {
      const answer = this.admittedSchool.answer();
      if (answer || this.admittedSchool.hasFailed()) untracked(() => this.checkAdmittedSchool(answer));
    });
  }

  protected readonly backTo = computed(() => pupilsAddress(this.pupil() ?? {}, this.school(), this.block()));
  protected readonly isUnsaved = () => this.form().dirty;
  readonly ionViewWillEnter = onOpened(
    () => ({ pupil: this.pupil(), school: this.school(), block: this.block() }),
    ({ pupil, ...from }) => pupil && this.open({ pupil, ...from }),
  );

  private open(opened: Opened) {
    this.positionService.current({ isExtra: true }).then((position) => (opened.position = position));
    return this.survey.read(opened);
  }

  private async ask({ pupil, school }: Opened) {
    if (!this.tree().length) this.tree.set((await this.data.getRecord(this.environment.dataCdnUrl + REASONS)) ?? []);
    return this.tree().length ? this.ulorService.OoscSurveyAdmGet(school, pupil.stud_id) : undefined;
  }

  /** A fresh form, with the survey that the server has. */
  private showForm(saved: SavedSurvey | undefined) {
    this.lists.set(this.freshLists());
    const form = this.freshForm();
    if (saved) form.put(answersOf(saved, this.tree()));
    this.form.set(form);
    this.isSaved.set(!!saved);
  }

  private freshForm() {
    const form: AnswerForm = new AnswerForm(CONTROLS, (answers) => ({
      ...depthOf(this.tree(), answers),
      schoolName: this.admittedSchool.school()?.['SclNam'],
      districtName: this.admittedSchool.school()?.['DistNam'],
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

  /** By what the server says of its code. */
  private checkAdmittedSchool(answer: ResponseEnvelope | undefined, form = this.form()) {
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    if (answer.result?.[0]?.['SclNam']) return;
    this.alertService.warning('Please give Correct Udise Code');
    form.put({ admitted_udise: '' });
    form.apply([ADMITTED]);
  }

  /** Asks again: the line may have been cut while the code was typed. A look-up that is down holds up no survey. */
  private async mayBeAdmitted(form: AnswerForm): Promise<boolean> {
    const code = form.given()['admitted_udise'];
    const answer = code && (await patiently(this.ulorService.getSchoolInfo(code), undefined));
    if (answer?.dataStatus) this.checkAdmittedSchool(answer, form);
    return form.controls['admitted_udise'].valid;
  }

  protected readonly save = () =>
    this.survey.save(async (opened) => {
      const form = this.form();
      form.apply(SAVE_RULES);
      if (form.invalid) {
        if (!(await this.showGap(form))) this.alertService.error('Please fill all the required fields');
        return false;
      }
      const record = recordOf(form.answers(), {
        Id: '',
        UserId: this.session.ulor_username(),
        BlockId: opened.block,
        SchoolId: opened.school,
        StudentId: opened.pupil.stud_id,
        SurveyCls: opened.pupil.class_studying_id,
        Latitude: opened.position?.latitude ?? '',
        Longtitude: opened.position?.longitude ?? '',
      });
      const isSchoolKnown = !!this.admittedSchool.school()?.['SclNam'];
      const isAccepted = await this.survey.replace(contentOf(record), async (stored) => {
        if (!isSchoolKnown && !(await this.mayBeAdmitted(form))) return false;
        const records = { ...record, Id: rowsOf(stored)[0]?.Id || '' };
        return this.alertService.outcome(await this.ulorService.OoscNewSurveySave({ records }));
      });
      if (!isAccepted) {
        if (!this.isInView()) tellNotSaved(this.alertService, opened.pupil.student_name);
        else if (form.invalid) void this.showGap(form); // a code that no school has
        return false;
      }
      form.markAsPristine();
      this.savedSince.add('school', record.StudentId);
      await this.markSurveyed(record);
      const isLeaving = this.form() === form && (await this.leadBack(this.backTo()));
      return !isLeaving; // a page that stays reads what it has saved
    });

  /** In the kept lists, in whatever year they have the pupil. */
  private markSurveyed({ ReasonId, SubReasonId, StudentId }: OoscSurveyRecord) {
    return this.sqliteDB.update(
      'UPDATE ooscStudentsDetail SET Reason = ?, subReason = ?, reason_type = ?, Status = ? WHERE stud_id = ?',
      [ReasonId, SubReasonId, 'To be surveyed', 1, StudentId],
    );
  }
}
