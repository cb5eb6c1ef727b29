import { Component, computed, inject, signal, viewChild } from '@angular/core';
import type { ArtBatch } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedRecord } from '../../core/http/edited-record';
import { ResponseEnvelope, rowsWithin, sameCode } from '../../core/http/envelope';
import { showFirstGap } from '../../core/ui/first-gap';
import { keepListPlace } from '../../core/ui/list-place';
import { onOpened } from '../../core/ui/on-opened';
import { PickerComponent } from '../../core/ui/picker.component';
import { UI } from '../../core/ui/ui';
import { ArtSchoolService } from '../common/art-school.service';
import { PERIODS } from '../common/groups';
import { InstructionsComponent } from '../common/instructions.component';
import { batchesFor, batchRecords, DAYS, newBatches, numbersTo, planOf } from './batches';
import { GroupStepComponent } from './group-step.component';
import { HEADING, STEPS } from './instructions';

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

  protected readonly instructions = { heading: HEADING, lines: STEPS };
  protected readonly days = DAYS;
  protected readonly periods = PERIODS;
  protected readonly sameCode = sameCode;

  protected readonly step = signal<'batch' | 'group'>('batch');
  protected readonly groupStep = viewChild(GroupStepComponent);
  protected readonly showsInstructions = signal(false);

  protected readonly pupils = signal<number | undefined>(undefined);
  protected readonly batches = signal<readonly ArtBatch[]>([]);
  protected readonly savedCount = signal(0);
  protected readonly chosenCount = signal<number | null>(null);
  protected readonly counts = computed(() => numbersTo(batchesFor(this.pupils() ?? 0)));

  /** A school makes it once. */
  protected readonly plan = new EditedRecord<void, ResponseEnvelope<ArtBatch[]>>({
    name: () => 'artBatches',
    ask: async () => {
      const [answer, pupils] = await Promise.all([
        this.ulorService.SchlBatchList(this.school.id()),
        this.countPupils(),
      ]);
      return pupils === undefined ? undefined : answer;
    },
    value: ({ result }) => planOf(rowsWithin(result)),
    isFinal: ({ result }) => rowsWithin(result).length > 0,
    show: ({ result }) => {
      this.batches.set(rowsWithin(result));
      this.savedCount.set(this.batches().length);
    },
  });

  constructor() {
    keepListPlace(() => this.step() === 'batch' && 'batches');
  }

  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => {
      this.step.set('batch');
      this.chosenCount.set(null);
      this.pupils.set(undefined);
      return this.plan.read();
    },
  );

  /** Once for each entry: a save needs no file of pupils. */
  private async countPupils(): Promise<number | undefined> {
    const count = this.pupils() ?? (await this.school.pupils())?.length;
    this.pupils.set(count);
    return count;
  }

  protected readonly isUnsaved = () => this.groupStep()?.isUnsaved() ?? this.isPlanned();
  private readonly isPlanned = () => !this.savedCount() && this.batches().some(({ Day, Session }) => Day || Session);

  /** From the groups to the batches, or out of the instructions: what was chosen for groups shows again after these. */
  protected readonly backStep = computed(() => {
    if (this.showsInstructions() && (this.groupStep()?.isUnsaved() ?? true)) {
      return () => this.showsInstructions.set(false);
    }
    return this.step() === 'group' ? () => this.step.set('batch') : undefined;
  });

  protected async triggerEvent(count: number, picker: PickerComponent) {
    if (!(await this.alertService.mayDrop(this.isUnsaved()))) return picker.writeValue(this.chosenCount());
    this.chosenCount.set(count);
    this.batches.set(newBatches(count));
  }

  protected choose(index: number, choice: Partial<ArtBatch>) {
    this.batches.update((batches) => batches.map((row, i) => (i === index ? { ...row, ...choice } : row)));
  }

  protected readonly onSave = async () => {
    const batches = this.batches();
    if (!batches.length || batches.some(({ Day, Session }) => !Day || !Session)) {
      this.alertService.error('Please Select all the slots and day');
      showFirstGap();
      return;
    }
    const isSaved = await this.plan.save(() =>
      this.plan.replace(planOf(batches), async () => {
        const answer = await this.ulorService.SchlBatch({ records: batchRecords(batches, this.school.id()) });
        if (!answer?.dataStatus) this.alertService.refused(answer);
        return !!answer?.dataStatus;
      }),
    );
    if (!isSaved) return;
    this.savedCount.set(batches.length);
    this.onNext();
  };

  protected readonly onNext = () => this.step.set('group');
}
