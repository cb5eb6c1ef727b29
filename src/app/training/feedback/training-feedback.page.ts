import { Component, inject, signal } from '@angular/core';
import { FormArray, FormControl, NonNullableFormBuilder, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { DataService } from '../../core/http/data.service';
import { Code, ResponseEnvelope } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { today } from '../../core/ui/day';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { ProgrammeList } from '../programme-list';
import { Answer, FeedbackQuestion, isTooEarly, questionsOf, responseOf, TOO_EARLY } from './feedback';

const QUESTIONNAIRE = 'crc-training-feedback-new.json';
/** A save that got no answer is remembered by its day. */
const KIND = 'trainingFeedback';

/** A teacher rates a training, once a day. */
@Component({
  selector: 'app-training-feedback',
  imports: [UI],
  templateUrl: './training-feedback.page.html',
})
export default class TrainingFeedbackPage {
  private readonly ulorService = inject(UlorService);
  private readonly data = inject(DataService);
  private readonly unanswered = inject(UnansweredService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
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

  protected readonly given = new SavedRecord<void, ResponseEnvelope>(
    async () => {
      const feedback = await this.getFeedback();
      if (!feedback || feedback.dataStatus) return feedback;
      this.questions.read();
      return (await this.programmes.checkLocalProgramList()) ? feedback : undefined;
    },
    (feedback) => feedback.dataStatus && this.leave(),
  );
  /** They may arrive after the training was chosen. */
  protected readonly questions = new SavedRecord<void, unknown>(
    () => this.data.getRecord<unknown>(this.questionnaire),
    (file) => {
      this.list.set(questionsOf(file));
      const { training } = this.form.getRawValue();
      if (training) this.onSelect(training);
    },
  );

  async ionViewWillEnter() {
    if (this.form.dirty && this.day() === today()) return; // it lay under the settings
    this.day.set(today());
    this.submitted.set(false);
    this.showsQuestions.set(false);
    this.form.reset();
    await this.given.read();
  }

  mayLeave(): Promise<boolean> {
    return this.alertService.mayLeave(this.form.controls.survey_details.dirty);
  }

  private getFeedback() {
    return this.ulorService.getCrcFeedback(this.user, this.day());
  }

  private async leave() {
    this.form.reset(); // nobody needs to be asked about it
    if (!this.isInView()) return;
    this.alertService.error('Already Feedback Taken');
    await this.toDashboard();
  }

  private toDashboard() {
    return this.nav.navigateBack('/tabs/dashboard');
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
    if (this.form.invalid) {
      this.form.markAllAsTouched();
      this.alertService.error('Please Fill all the Required Fields');
      showFirstGap();
      return;
    }
    const { training, survey_details } = this.form.getRawValue();
    const records = this.list().map((question, i) => ({
      TchrId: this.user,
      TrainType: training,
      QuestId: question.id,
      QuestTyp: question.type,
      QuestResp: responseOf(question, survey_details[i]),
    }));
    const given = await this.getFeedback();
    if (!given) return this.alertService.refused(given);
    const sent = JSON.stringify([this.day(), records]);
    const isOwn = (await this.unanswered.sent(KIND)) === sent;
    if (given.dataStatus && !isOwn) return this.leave(); // given on another phone
    const answer = given.dataStatus
      ? { dataStatus: true }
      : await this.unanswered.send(KIND, sent, () => this.ulorService.saveCrcFeedback({ records }));
    if (!this.alertService.outcome(answer)) return;
    this.form.reset();
    if (this.isInView()) await this.toDashboard();
  };
}
