import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { LeadVolunteerCandidate } from '../../core/api/volunteer';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedRecord } from '../../core/http/edited-record';
import { rowsOf, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { inSteps } from '../../core/ui/in-steps';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { noBackButton } from '../../core/ui/no-back-button';
import { VolunteerTableComponent } from '../volunteer-table.component';
import { finalChoices, isTicked, leaderChoices, onlyThis, Step, Stored, Ticks, ticksIn, toggled } from './leaders';

const NOBODY = 'Please select leader';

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
  private readonly isInView = inView();

  protected readonly hub = '/tabs/hvb-center-dashboard';
  protected readonly step = signal<Step>('final');
  protected readonly title = signal('Lead Volunteer Selection');
  protected readonly rows = signal<readonly LeadVolunteerCandidate[]>([]);
  protected readonly drawn = inSteps(this.rows, this.step);
  private readonly ticks = signal<Ticks>([]);
  private hasTicked = false;
  protected readonly editStatus = signal(true);
  private readonly verifyStatus = signal(true);
  protected readonly isOpen = computed(() => (this.step() === 'final' ? this.verifyStatus() : this.editStatus()));
  protected readonly isTicked = computed(() => (row: LeadVolunteerCandidate) => isTicked(this.ticks(), row));

  protected readonly list: EditedRecord<void, Stored> = new EditedRecord<void, Stored>({
    name: () => 'leaders', // who is chosen in one step is there in the next
    ask: async () => {
      const step = this.list.isKnown() && this.step(); // right before a save; else it begins with the one that is next
      if (step !== 'selection') {
        const leaders = await this.readLeaders();
        if (step || !leaders || rowsOf(leaders).length) return leaders && { ...leaders, step: 'final' };
      }
      const candidates = await this.readCandidates();
      return candidates && { ...candidates, step: 'selection' };
    },
    value: (stored) => ticksIn(stored),
    isFinal: (stored) => !sameCode(stored[stored.step === 'final' ? 'Verify_Edit' : 'Edit'], 1),
    overtaken: 'Already Data Saved',
    show: (stored) => this.take(stored),
  });

  constructor() {
    noBackButton();
  }

  protected readonly isUnsaved = () => this.hasTicked;
  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => {
      this.step.set('final');
      this.rows.set([]);
      this.ticks.set([]);
      return this.list.read();
    },
  );

  private readonly readLeaders = () => this.ulorService.HVBLeagueVolunteerVerifyGet(this.session.teacher_id());
  private readonly readCandidates = () => this.ulorService.HVBLeagueVolunteerGet(this.session.teacher_id());

  private take(stored: Stored) {
    this.editStatus.set(!stored.dataStatus || sameCode(stored['Edit'], 1));
    if (!stored.dataStatus) return this.alertService.refused(stored);
    const isLast = stored.step === 'final';
    this.step.set(stored.step);
    this.title.set(isLast ? 'Lead Volunteer Final Selection' : 'Lead Volunteer Selection');
    this.rows.set(rowsOf(stored));
    this.ticks.set(ticksIn(stored));
    this.hasTicked = false;
    if (isLast) this.verifyStatus.set(sameCode(stored['Verify_Edit'], 1));
  }

  protected tick(row: LeadVolunteerCandidate) {
    if (!this.isOpen()) return;
    this.hasTicked = true;
    this.ticks.update((ticks) => (this.step() === 'final' ? onlyThis(row) : toggled(ticks, row)));
  }

  protected readonly toCandidates = async () => {
    if (!(await this.alertService.mayLeave(this.isUnsaved()))) return;
    const answer = await this.readCandidates();
    if (answer?.dataStatus) this.list.show({ ...answer, step: 'selection' });
    else this.alertService.refused(answer);
  };

  protected readonly submit = async () => {
    const ticks = this.ticks();
    if (!ticks.length) return this.alertService.error(NOBODY);
    if (!(await this.list.replace(ticks, (stored) => this.send(stored, ticks)))) return;
    this.hasTicked = false;
    if (this.step() === 'selection') void this.list.read();
    else if (this.isInView()) await this.nav.navigateBack(this.hub);
  };

  private async send(stored: Stored, ticks: Ticks): Promise<boolean> {
    const rows = rowsOf(stored);
    // Who was ticked may be no volunteer of the teacher any more.
    if (!rows.some((row) => isTicked(ticks, row))) return this.alertService.outcome(undefined, NOBODY);
    const records = stored.step === 'final' ? finalChoices(rows, ticks) : leaderChoices(rows, ticks);
    return this.alertService.outcome(await this.ulorService.HVBLeagueVolunteerVerify({ records }));
  }
}
