import { Component, computed, inject, input, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { CentreQuestion } from '../../core/api/volunteer';
import { NetworkService } from '../../core/device/network.service';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { ResponseEnvelope } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { askToSubmit } from '../ask-to-submit';
import { SentVisitsService } from '../sent-visits.service';
import { CentreQuestionComponent } from './centre-question.component';
import {
  Answer,
  answered,
  answerRow,
  awaitsSchool,
  CentreAnswerRow,
  isBelow,
  isComplete,
  isMissing,
  isSchool,
  isShown,
  withSchool,
} from './centre-questions';
import { CentreQuestionsService } from './centre-questions.service';
import { listedVisit, ownVisit, QUESTION_GROUP, visitBody } from './centre-visit';

/** An officer's visit to a volunteer's centre: the server's questions, sent whole or not at all. */
@Component({
  selector: 'app-volunteer-inspection2',
  imports: [UI, CentreQuestionComponent],
  templateUrl: './volunteer-inspection2.page.html',
  styleUrl: './volunteer-inspection2.page.css',
})
export default class VolunteerInspection2Page {
  private readonly ulorService = inject(UlorService);
  private readonly sentVisits = inject(SentVisitsService);
  private readonly uploads = inject(UploadService);
  private readonly positions = inject(PositionService);
  private readonly network = inject(NetworkService);
  private readonly centreQuestions = inject(CentreQuestionsService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly leadBack = leadBack();

  readonly volunteerId = input<string>();
  readonly volunteerName = input<string>();
  /** The volunteer's phone number. */
  readonly VolUlorUsrName = input<string>();

  protected readonly rows = signal<readonly CentreAnswerRow[]>([]);
  protected readonly shown = computed(() => this.rows().flatMap((row, at) => (isShown(row) ? { row, at } : [])));
  protected readonly isRefused = signal(false);
  protected readonly isBelow = isBelow;
  /** When the first answer was given: the visit is of that day. */
  private day?: string;
  private position?: Position;

  protected readonly questions = new SavedRecord<void, readonly CentreQuestion[]>(
    () => this.centreQuestions.read(),
    (questions) => this.rows.set(questions.map(answerRow)),
  );

  protected readonly isUnsaved = () => !!this.day;
  readonly ionViewWillEnter = onOpened(this.volunteerId, (volunteer) => this.open(volunteer));

  private async open(volunteer: string | undefined) {
    this.clear();
    this.position = undefined;
    if (!volunteer) return;
    void this.questions.read();
    this.position = await this.positions.current({ isPrecise: false });
  }

  private clear() {
    this.questions.forget();
    this.rows.set([]);
    this.isRefused.set(false);
    this.day = undefined;
  }

  protected readonly send = (photo: File) => this.uploads.upload(photo, { expiry: 1800 });

  protected answer(at: number, answer: Answer) {
    this.day ??= today();
    this.rows.update((rows) => answered(rows, at, answer));
  }

  protected takeSchool(at: number, answer: ResponseEnvelope) {
    const school = answer.result?.[0];
    if (!isSchool(school)) this.alertService.refused(school ? { message: 'Wrong udisecode' } : answer);
    this.rows.update((rows) => withSchool(rows, at, school));
  }

  protected readonly submit = async () => {
    const rows = this.shown().map(({ row }) => row);
    this.isRefused.set(!rows.every(isComplete));
    if (this.isRefused()) {
      if (rows.some(isMissing)) this.alertService.error('Field is Required');
      else if (rows.some(awaitsSchool)) this.alertService.error('The school of this UDISE code is not known yet');
      showFirstGap();
      return;
    }
    if (!this.network.isOnline()) {
      return this.alertService.error('No network connection. Please Connect to the Internet');
    }
    if (!(await askToSubmit(this.alertService))) return;
    const answer = await this.post();
    if (!this.alertService.outcome(answer)) return;
    this.clear();
    await this.leadBack('/tabs/hvb-center-dashboard');
  };

  private post() {
    const { day = today(), position } = this;
    const volunteer = this.volunteerId();
    const body = visitBody(this.rows(), { volunteer, visitor: this.session.ulor_username(), day, position });
    return this.sentVisits.send(`centreVisit/${volunteer}`, ownVisit(this.rows(), day, this.VolUlorUsrName()), {
      list: () => this.ulorService.getMyInspectionListUpdated(this.session.teacher_id(), QUESTION_GROUP),
      read: listedVisit,
      post: () => this.ulorService.HvbVolunCenterResponse(body),
    });
  }
}
