import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { LeadVolunteerCandidate } from '../../core/api/volunteer';
import { AlertService } from '../../core/feedback/alert.service';
import { ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { inSteps } from '../../core/ui/in-steps';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { noBackButton } from '../no-back-button';
import { VolunteerTableComponent } from '../volunteer-table.component';
import {
  areSame,
  finalChoices,
  isFinal,
  isLeader,
  isTicked,
  leaderChoices,
  onlyThis,
  ticksOf,
  toggled,
} from './leaders';

/** First the leaders are chosen among a teacher's volunteers, then one of them. */
type Step = 'selection' | 'final';

interface Stored {
  step: Step;
  answer: ResponseEnvelope<LeadVolunteerCandidate[]>;
}

/** Where a teacher chooses who leads the volunteers. */
@Component({
  selector: 'app-league-volunteer-selection',
  imports: [UI, VolunteerTableComponent],
  templateUrl: './league-volunteer-selection.page.html',
  styleUrl: './league-volunteer-selection.page.css',
})
export default class LeagueVolunteerSelectionPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);
  private readonly turns = inject(SaveTurns);
  private readonly isInView = inView();

  protected readonly hub = '/tabs/hvb-center-dashboard';
  protected readonly step = signal<Step>('final');
  protected readonly title = signal('Lead Volunteer Selection');
  protected readonly rows = signal<readonly LeadVolunteerCandidate[]>([]);
  protected readonly drawn = inSteps(this.rows, this.step);
  private readonly ticks = signal<ReadonlySet<string>>(new Set());
  private hasTicked = false;
  /** The final choice as it was when the page showed it. */
  private known: ReadonlySet<string> = new Set();
  protected readonly editStatus = signal(true);
  private readonly verifyStatus = signal(true);
  protected readonly isOpen = computed(() => (this.step() === 'final' ? this.verifyStatus() : this.editStatus()));
  protected readonly isTicked = computed(() => (row: LeadVolunteerCandidate) => isTicked(this.ticks(), row));

  protected readonly list = new SavedRecord<Step, Stored>(
    async (step) => {
      const leaders = step === 'final' ? await this.readLeaders() : undefined;
      if (rowsOf(leaders).length) return { step, answer: leaders! };
      if (step === 'final' && !leaders) return undefined;
      const answer = await this.readCandidates();
      return answer && { step: 'selection', answer };
    },
    (stored) => this.take(stored),
  );

  constructor() {
    noBackButton();
  }

  protected readonly isUnsaved = () => this.hasTicked;
  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => this.list.read('final'),
  );

  private readonly readLeaders = () => this.ulorService.HVBLeagueVolunteerVerifyGet(this.session.teacher_id());
  private readonly readCandidates = () => this.ulorService.HVBLeagueVolunteerGet(this.session.teacher_id());

  private take({ step, answer }: Stored) {
    this.editStatus.set(!answer.dataStatus || sameCode(answer['Edit'], 1));
    if (!answer.dataStatus) return this.alertService.refused(answer);
    const isLast = step === 'final';
    this.step.set(step);
    this.title.set(isLast ? 'Lead Volunteer Final Selection' : 'Lead Volunteer Selection');
    this.rows.set(rowsOf(answer));
    this.ticks.set(ticksOf(rowsOf(answer), isLast ? isFinal : isLeader));
    this.hasTicked = false;
    if (!isLast) return;
    this.known = this.ticks();
    this.verifyStatus.set(sameCode(answer['Verify_Edit'], 1));
  }

  protected tick(row: LeadVolunteerCandidate) {
    this.hasTicked = true;
    if (this.step() === 'final') this.ticks.set(onlyThis(row));
    else this.ticks.update((ticks) => toggled(ticks, row));
  }

  protected readonly toCandidates = async () => {
    if (await this.alertService.mayLeave(this.isUnsaved())) await this.list.read('selection');
  };

  protected readonly submit = async () => {
    if (!this.ticks().size) return this.alertService.error('Please select leader');
    if (this.step() === 'selection') {
      if (await this.turns.take('leaders', () => this.onSave())) void this.list.read('final');
    } else if ((await this.turns.take('leaders', () => this.onUpdateSave())) && this.isInView()) {
      await this.nav.navigateBack(this.hub);
    }
  };

  private async onSave(): Promise<boolean> {
    const answer = await this.readCandidates();
    if (!answer?.dataStatus) return this.alertService.outcome(answer);
    const records = leaderChoices(rowsOf(answer), this.ticks());
    if (!records.length || !sameCode(answer['Edit'], 1)) return this.showStored({ step: 'selection', answer });
    return this.accepted(await this.ulorService.HVBLeagueVolunteerVerify({ records }));
  }

  private async onUpdateSave(): Promise<boolean> {
    const answer = await this.readLeaders();
    if (!answer?.dataStatus) return this.alertService.outcome(answer);
    const leaders = rowsOf(answer);
    const stored = ticksOf(leaders, isFinal);
    const isListed = leaders.some(this.isTicked());
    if (isListed && sameCode(answer['Verify_Edit'], 1) && areSame(stored, this.known)) {
      const records = finalChoices(leaders, this.ticks());
      return this.accepted(await this.ulorService.HVBLeagueVolunteerVerify({ records }));
    }
    // The same choice is there already when the answer to an earlier tap got lost.
    if (areSame(stored, this.ticks())) return this.accepted({ dataStatus: true });
    return this.showStored({ step: 'final', answer });
  }

  private accepted(answer: ResponseEnvelope | undefined): boolean {
    const isAccepted = this.alertService.outcome(answer);
    if (isAccepted) this.hasTicked = false;
    return isAccepted;
  }

  /** Another phone was faster. */
  private showStored(stored: Stored): false {
    this.take(stored);
    this.alertService.warning('Already Data Saved');
    return false;
  }
}
