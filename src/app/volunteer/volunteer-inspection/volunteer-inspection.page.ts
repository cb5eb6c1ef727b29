import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { FixedVisitQuestion } from '../../core/api/volunteer';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { matrixAddress } from '../matrix-address';
import { INSERTED, SentVisitsService } from '../sent-visits.service';
import { FixedAnswerComponent } from './fixed-answer.component';
import { FIXED_QUESTIONS } from './fixed-questions';
import {
  isComplete,
  isInvalid,
  isMissing,
  isMissingBelow,
  listedVisit,
  shownBelow,
  visitOf,
  visitRecord,
  VisitVolunteer,
} from './fixed-visit';

const NO_LOCATION = 'To get current location please turn on device location';

/** The older centre visit with its fixed questions: a new one, or one that was sent. */
@Component({
  selector: 'app-volunteer-inspection',
  imports: [UI, FixedAnswerComponent],
  templateUrl: './volunteer-inspection.page.html',
  styleUrl: './volunteer-inspection.page.css',
})
export default class VolunteerInspectionPage {
  private readonly ulorService = inject(UlorService);
  private readonly sentVisits = inject(SentVisitsService);
  private readonly positions = inject(PositionService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  /** "volunteer" for a new visit. */
  readonly details = input<string>();
  /** JSON: whose centre is visited or, of a visit that was sent, its questions. */
  readonly data = input<string>();
  readonly volunteerId = input<string>();
  readonly volunteerName = input<string>();
  readonly searchTxt = input<string>();
  /** 1 when the list of visits opened the page. */
  readonly pageid = input<string>();

  protected readonly questions = signal<readonly FixedVisitQuestion[]>([]);
  /** Of a new visit. */
  protected readonly volunteer = signal<VisitVolunteer | undefined>(undefined);
  protected readonly submitted = signal(false);
  /** When the first answer was given: the visit is of that day. */
  private day?: string;
  private position?: Position;

  protected readonly isComplete = isComplete;
  protected readonly isMissing = isMissing;
  protected readonly isMissingBelow = isMissingBelow;
  protected readonly isInvalid = isInvalid;
  protected readonly shownBelow = shownBelow;

  protected readonly back = computed(() =>
    this.pageid() === '1'
      ? '/tabs/teacher/my-inspections'
      : matrixAddress('/tabs/teacher/volunteer-search', { volunId: this.searchTxt() }),
  );
  protected readonly isUnsaved = () => !!this.day;
  readonly ionViewWillEnter = onOpened(this.data, (data) => this.open(parsed(data)));

  private async open(data: any) {
    const isNew = this.details() === 'volunteer';
    this.volunteer.set(isNew && data?.VolunteerId ? data : undefined);
    if (this.volunteer()) this.questions.set(FIXED_QUESTIONS);
    else this.questions.set(!isNew && Array.isArray(data) ? data : []);
    this.submitted.set(false);
    this.day = undefined;
    this.position = undefined;
    this.position = await this.positions.current({ denied: NO_LOCATION });
  }

  protected answer(question: FixedVisitQuestion, answer: Partial<FixedVisitQuestion>) {
    if (this.volunteer()) this.day ??= today();
    this.questions.update((questions) =>
      questions.map((own) => (own.id === question.id ? { ...own, ...answer } : own)),
    );
  }

  protected readonly save = async () => {
    if (!this.questions().every(isComplete)) {
      this.submitted.set(true);
      this.alertService.error('Please Fill all the Required Fields');
      showFirstGap();
      return;
    }
    const answer = await this.post(this.volunteer()!);
    if (!this.alertService.outcome(answer)) return;
    this.day = undefined;
    if (answer.message !== INSERTED) return;
    const next = { searchTxt: this.searchTxt(), volunteerId: this.volunteerId(), details: 'volunteer' };
    if (this.isInView()) await this.nav.navigateForward(matrixAddress('/tabs/teacher/student-attendance', next));
  };

  private post(volunteer: VisitVolunteer) {
    const { day = today(), position } = this;
    const questions = this.questions();
    const visitor = this.session.ulor_user_id();
    const records = [visitRecord(questions, volunteer, { visitor, day, position })];
    return this.sentVisits.send(`fixedVisit/${volunteer.VolunteerId}`, visitOf(questions, day, volunteer.PhoneNo), {
      list: () => this.ulorService.getMyInspectionList(visitor),
      read: listedVisit,
      post: () => this.ulorService.saveInspectionDetails({ records }),
    });
  }
}

function parsed(text: string | undefined) {
  try {
    return JSON.parse(text ?? 'null');
  } catch {
    return null;
  }
}
