import { Component, inject, signal } from '@angular/core';
import { FormArray, FormControl, NonNullableFormBuilder, Validators } from '@angular/forms';
import type { FeedbackAnswer } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { DataService } from '../../core/http/data.service';
import { Code, ResponseEnvelope } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { FIRST_COUNTS } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { today } from '../../core/ui/day';
import { isComplete } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { ProgrammeList } from '../programme-list';
import { Answer, FeedbackQuestion, isTooEarly, questionsOf, responseOf, TOO_EARLY } from './feedback';

const DASHBOARD = '/tabs/dashboard';
const SAVE = 'trainingFeedback';
const QUESTIONNAIRE = 'crc-training-feedback-new.json';

/** A teacher rates a training, once a day. */
@Component({
  selector: 'app-training-feedback',
  imports: [UI],
  templateUrl: './training-feedback.page.html',
})
export default class TrainingFeedbackPage {
  private readonly ulorService = inject(UlorService);
  private readonly data = inject(DataService);
  private readonly alertService = inject(AlertService);
  private readonly turns = inject(SaveTurns);
  private readonly leadBack = leadBack();
  private readonly isInView = inView();
  private readonly user = inject(UserSessionService).ulor_username();
  private readonly questionnaire = inject(AppEnvironment).dataCdnUrl + QUESTIONNAIRE;

  protected readonly programmes = new ProgrammeList();
  protected readonly form = inject(NonNullableFormBuilder).group({
    training: [undefined as Code, Validators.required],
    survey_details: new FormArray<FormControl<Answer>>([]),
  });
  protected readonly list = signal<readonly FeedbackQuestion[]>([]);
  protected readonly showsQuestions = signal(false);
  protected readonly submitted = signal(false);
  protected readonly day = signal(today());
  /** What got no answer, and its day: the server may have it. */
  private sent?: { day: string; answers: string };

  protected readonly given = new SavedRecord<void, ResponseEnvelope>(
    async () => {
      await this.turns.ended(SAVE); // of the page before
      const feedback = await this.getFeedback();
      if (!feedback || feedback.dataStatus) return feedback;
      this.questions.read();
      return (await this.programmes.checkLocalProgramList()) ? feedback : undefined;
    },
    (feedback) => feedback.dataStatus && this.leave(),
  );
  /** They may arrive after the training was chosen. */
  protected readonly questions = new SavedRecord<void, { file: unknown }>(
    async () => {
      const file = await this.data.getFile<unknown>(this.questionnaire);
      return file === undefined ? undefined : { file };
    },
    ({ file }) => {
      this.list.set(questionsOf(file));
      const { training } = this.form.getRawValue();
      if (training) this.onSelect(training);
    },
  );

  protected readonly isUnsaved = () => this.form.controls.survey_details.dirty;

  private readonly enter = onOpened(
    () => undefined,
    () => {
      this.submitted.set(false);
      this.showsQuestions.set(false);
      this.form.reset();
      return this.given.read();
    },
  );

  ionViewWillEnter() {
    this.day.set(today());
    this.enter();
  }

  private getFeedback(day = today()) {
    return this.ulorService.getCrcFeedback(this.user, day);
  }

  private async leave() {
    this.form.reset(); // nobody needs to be asked about it
    if (!this.isInView()) return;
    if (this.sent) this.alertService.warning(FIRST_COUNTS, 4000);
    else this.alertService.error('Already Feedback Taken');
    await this.leadBack(DASHBOARD);
  }

  /** Each training is answered for itself. */
  protected onSelect(training: Code) {
    const tooEarly = isTooEarly(training, today());
    if (tooEarly) this.alertService.error(TOO_EARLY, 5000);
    const questions = tooEarly ? [] : this.list();
    const answers = questions.map(
      () => new FormControl<Answer>('', { nonNullable: true, validators: Validators.required }),
    );
    this.form.setControl('survey_details', new FormArray(answers));
    this.showsQuestions.set(questions.length > 0);
  }

  protected readonly onSave = async () => {
    this.submitted.set(true);
    if (!isComplete(this.form, this.alertService)) return;
    const { training, survey_details } = this.form.getRawValue();
    const records = this.list().map((question, i): FeedbackAnswer => ({
      TchrId: this.user,
      TrainType: training,
      QuestId: question.id,
      QuestTyp: question.type,
      QuestResp: responseOf(question, survey_details[i]),
    }));
    await this.turns.take(SAVE, () => this.send(records));
  };

  private async send(records: FeedbackAnswer[]) {
    const answers = JSON.stringify(records);
    const sent = this.sent?.answers === answers ? this.sent : undefined;
    const given = await this.getFeedback(sent?.day);
    if (!given) return this.alertService.refused(given);
    if (given.dataStatus && !sent) return this.leave(); // from another phone, or as it was sent first
    const answer = given.dataStatus ? { dataStatus: true } : await this.ulorService.saveCrcFeedback({ records });
    this.sent = answer ? undefined : { day: today(), answers };
    if (!this.alertService.outcome(answer)) return;
    this.form.reset();
    await this.leadBack(DASHBOARD);
  }
}
