import { Component, computed, inject, signal } from '@angular/core';
import type { PastTrainingSession } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { KeptList } from '../../core/http/kept-list';
import { dayText } from '../../core/ui/day';
import { inSteps } from '../../core/ui/in-steps';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { SessionLists } from './session-lists';
import { labelOf, PARTICIPANTS_PURPOSES, SCHOOL, TRAINERS_PURPOSES } from './sessions';

const TRAINER = '1';

/** The sessions that the user has opened, or joined. */
@Component({
  selector: 'app-otp-history',
  imports: [UI],
  templateUrl: './otp-history.page.html',
  styleUrl: './otp-history.page.css',
})
export default class OtpHistoryPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);

  protected readonly Training = [
    { value: TRAINER, label: 'Generate OTP' },
    { value: '2', label: 'Connect OTP' },
  ];
  protected readonly trainingType = signal(TRAINER);
  protected readonly lists = new SessionLists();
  protected readonly history = new KeptList<
    [role: string],
    ResponseEnvelope<PastTrainingSession[]>,
    PastTrainingSession
  >(
    ([role]) => this.ulorService.GetOtpHistoryByUsr(role, 1),
    (answer) => {
      if (!answer.dataStatus) this.alertService.refused(answer);
      return rowsOf(answer);
    },
  );

  /** The code of the cards that show their details. */
  protected readonly expanded = signal<Code>(undefined);
  private readonly cards = computed(() => this.history.rows().map((row) => this.cardOf(row)));
  protected readonly drawn = inSteps(this.cards, this.trainingType);

  constructor() {
    onLateSave(() => this.history.record.again());
  }

  ionViewWillEnter() {
    this.lists.read();
    return this.history.read(this.trainingType());
  }

  protected choose(role: string) {
    this.trainingType.set(role);
    this.expanded.set(undefined);
    return this.history.read(role);
  }

  protected moreRecords({ otp }: { otp: string }) {
    this.expanded.update((open) => (open === otp ? undefined : otp));
  }

  private cardOf(row: PastTrainingSession) {
    const isSchool = sameCode(row.SchOtherYn, SCHOOL);
    const purposes = this.trainingType() === TRAINER ? TRAINERS_PURPOSES : PARTICIPANTS_PURPOSES;
    const facts: [string, Code][] = [
      ['Program', row.PgrmName],
      ['Date', dayText(row.TrainingDate, 'dd/MM/yyyy')],
      ['Start Time', dayText(row.StartTime, 'h:mm a')],
      ['End Time', dayText(row.EndTime, 'h:mm a')],
      ['Venue', isSchool ? 'School' : 'Others'],
    ];
    const details: [string, Code][] = [
      isSchool ? ['UDISE Code', row.SchlUdiseCode] : ['District', labelOf(this.lists.districts(), row.VenueDistrict)],
      ['Purpose', labelOf(purposes, row.Purpose)],
      [isSchool ? 'School' : 'Others', row.VenueLocation],
    ];
    return { otp: String(row.Otp ?? ''), isCompleted: row.Status === 'Completed', facts, details };
  }
}
