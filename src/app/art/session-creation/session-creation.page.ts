import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Row, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { ArtSchoolService, listOf, SAVED_MEANWHILE } from '../common/art-school.service';
import { PERIODS } from '../common/groups';
import { InstructionsComponent } from '../common/instructions.component';
import { batchesFor, batchRecords, DAYS, newBatches, numbersTo } from './batches';
import { GroupStepComponent } from './group-step.component';
import { HEADING, STEPS } from './instructions';

interface Plan {
  pupils: number;
  batches: Row[];
}

/** The head master plans the art sessions: first the batches with day and periods, then the groups of each batch. */
@Component({
  selector: 'app-session-creation',
  imports: [UI, InstructionsComponent, GroupStepComponent],
  templateUrl: './session-creation.page.html',
  styleUrl: './session-creation.page.css',
})
export default class SessionCreationPage {
  private readonly ulorService = inject(UlorService);
  private readonly school = inject(ArtSchoolService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);

  protected readonly instructions = { heading: HEADING, lines: STEPS };
  protected readonly days = DAYS;
  protected readonly periods = PERIODS;
  protected readonly sameCode = sameCode;

  protected readonly step = signal<'batch' | 'group'>('batch');
  protected readonly groupStep = viewChild(GroupStepComponent);
  protected readonly showsInstructions = signal(false);

  protected readonly pupils = signal(0);
  protected readonly batches = signal<readonly Row[]>([]);
  protected readonly savedCount = signal(0);
  protected readonly chosenCount = signal<number | null>(null);
  protected readonly counts = computed(() => numbersTo(batchesFor(this.pupils())));

  protected readonly plan = new SavedRecord<void, Plan>(
    async () => {
      const [answer, pupils] = await Promise.all([
        this.ulorService.SchlBatchList(this.school.id()),
        this.school.pupils(),
      ]);
      return answer && pupils && { pupils: pupils.length, batches: listOf(answer) };
    },
    ({ pupils, batches }) => {
      this.pupils.set(pupils);
      this.batches.set(batches);
      this.savedCount.set(batches.length);
    },
  );

  async ionViewWillEnter() {
    // Only another page was opened over what is being planned.
    if (this.step() === 'group' || (this.chosenCount() && !this.savedCount())) return;
    this.chosenCount.set(null);
    await this.plan.read();
  }

  private readonly isUnsaved = computed(() => {
    const isPlanned = !this.savedCount() && this.batches().some(({ Day, Session }) => Day || Session);
    return this.groupStep()?.isUnsaved() ?? isPlanned;
  });

  async mayLeave(): Promise<boolean> {
    return this.alertService.mayLeave(this.isUnsaved());
  }

  private readonly leave = async () => {
    if (await this.mayLeave()) await this.nav.navigateBack('/tabs/art-culture');
  };

  /** From the groups to the batches, then out of the instructions, then out of the page. */
  protected readonly back = computed(() => {
    if (this.step() === 'group') return async () => (await this.mayLeave()) && this.step.set('batch');
    if (this.showsInstructions()) return () => this.showsInstructions.set(false);
    return this.isUnsaved() ? this.leave : undefined;
  });

  protected triggerEvent(count: number) {
    this.chosenCount.set(count);
    this.batches.set(newBatches(count));
  }

  protected choose(index: number, choice: Row) {
    this.batches.update((batches) => batches.map((row, i) => (i === index ? { ...row, ...choice } : row)));
  }

  protected readonly onSave = async () => {
    const batches = this.batches();
    if (!batches.length || batches.some(({ Day, Session }) => !Day || !Session)) {
      this.alertService.error('Please Select all the slots and day');
      showFirstGap();
      return;
    }
    const stored = await this.plan.stored();
    if (!stored) return this.alertService.refused(undefined);
    if (stored.batches.length) {
      this.plan.show(stored);
      return this.alertService.warning(SAVED_MEANWHILE);
    }
    const isSaved = await this.plan.save(async () => {
      const answer = await this.ulorService.SchlBatch({ records: batchRecords(batches, this.school.id()) });
      if (!answer?.dataStatus) this.alertService.refused(answer);
      return !!answer?.dataStatus;
    });
    if (!isSaved) return;
    this.savedCount.set(batches.length);
    this.onNext();
  };

  protected readonly onNext = () => this.step.set('group');
}
