import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import type { ArtGroup, SchoolArpEntry } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedList } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, Row, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { distinctNames } from '../../core/school/namesakes';
import { showFirstGap } from '../../core/ui/first-gap';
import { PickerComponent } from '../../core/ui/picker.component';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { UI } from '../../core/ui/ui';
import { ArtSchoolService } from '../common/art-school.service';
import {
  artClassTeachers,
  facilitatorIn,
  GROUP_RULES,
  groupRecords,
  lacksSomething,
  ownArePlaced,
  placeIn,
  PlannedGroup,
  plannedGroups,
  whole,
  withChoicesOf,
} from './batch-groups';
import { numbersTo } from './batches';

interface Lists {
  staff: Row[];
  persons: SchoolArpEntry[];
  facilitator: Code;
}

const isOwn = (person: SchoolArpEntry) => sameCode(person.type, 1);

/** The groups of one batch at a time: who keeps them together, and who teaches them. */
@Component({
  selector: 'app-art-group-step',
  imports: [UI],
  templateUrl: './group-step.component.html',
  styleUrl: './group-step.component.css',
})
export class GroupStepComponent {
  private readonly ulorService = inject(UlorService);
  private readonly school = inject(ArtSchoolService);
  private readonly alertService = inject(AlertService);
  private readonly life = inject(DestroyRef);

  readonly pupils = input.required<number>();
  /** How many batches the school has. */
  readonly batches = input.required<number>();
  readonly saved = output();

  private readonly staff = signal<readonly Row[]>([]);
  private readonly persons = signal<readonly SchoolArpEntry[]>([]);
  /** Whom the server knows, by itself or in its groups; else one is chosen here. */
  private readonly knownFacilitator = signal<Code>(undefined);
  protected readonly facilitator = signal<Code>(undefined);
  /** Groups that were shown before one was chosen have none until their batch is chosen again. */
  private readonly wasChosenFirst = signal(false);
  protected readonly facilitatorName = computed(() => {
    const id = this.knownFacilitator();
    const person = id && this.staff().find(({ teacher_id }) => sameCode(teacher_id, id));
    return person ? this.nameOf(person) : id;
  });
  protected readonly lists = new SavedRecord<void, Lists>(
    () => this.loadLists(),
    ({ staff, persons, facilitator }) => {
      this.staff.set(staff);
      this.persons.set(persons);
      this.knownFacilitator.set(facilitator);
    },
  );

  protected readonly batch = signal<number | null>(null);
  private shownBatch?: number;
  private readonly planned = signal<readonly PlannedGroup[]>([]);
  private readonly ownWerePlaced = signal(false);
  protected readonly groups = computed(() => this.recordsOf(this.planned()));
  protected readonly groupList = new EditedList<number, ResponseEnvelope<ArtGroup[]>, PlannedGroup>({
    ...GROUP_RULES,
    id: (group) => placeIn(this.planned(), group),
    name: (batch) => `artGroups/${batch}`,
    ask: (batch) => this.ulorService.SchlGroupsList({ school_id: this.school.id(), batch_id: batch }),
    rows: ({ result }, batch) =>
      plannedGroups(rowsWithin(result), { batch, pupils: this.pupils(), school: this.school.id() }),
    show: (groups, { result }) => {
      const saved = rowsWithin(result);
      // The same batch is chosen again for the sake of the facilitator: who was chosen for its groups stays.
      this.planned.update((own) => (this.groupList.isReading() ? withChoicesOf(groups, own) : groups));
      this.knownFacilitator.update((known) => known || facilitatorIn(saved));
      this.ownWerePlaced.set(ownArePlaced(this.persons().filter(isOwn), saved));
    },
  });
  readonly isUnsaved = () => this.planned().some(GROUP_RULES.isChanged);
  readonly canSubmit = computed(() => this.groupList.isKnown() && this.planned().length > 0);

  private readonly nameOf = distinctNames(
    (): Row[] => [...this.staff(), ...this.persons()],
    ({ teacher_name, teacher_id }) => [teacher_name, teacher_id],
  );
  private readonly optionOf = (person: Row): PickerOption => ({
    label: this.nameOf(person),
    value: person['teacher_id'],
  });
  protected readonly batchNumbers = computed(() => numbersTo(this.batches()));
  protected readonly teachers = computed(() => artClassTeachers(this.staff()).map(this.optionOf));
  /** A saved anchor may teach other classes by now. */
  protected readonly anchors = computed(() => {
    const teachers = artClassTeachers(this.staff());
    const isSaved = (person: Row) =>
      this.planned().some(({ stored }) => sameCode(stored.teacher_id, person['teacher_id']));
    return this.staff()
      .filter((person) => teachers.includes(person) || isSaved(person))
      .map(this.optionOf);
  });
  protected readonly resourcePersons = computed(() =>
    this.persons().map((person): PickerOption => {
      const { label, value } = this.optionOf(person);
      return isOwn(person)
        ? { label, value, color: 'var(--ion-color-primary)' }
        : { label: `${label} (Tr)`, value, disabled: !this.ownWerePlaced() };
    }),
  );

  constructor() {
    void this.lists.read();
  }

  private async loadLists(): Promise<Lists | undefined> {
    const [file, persons, specialists] = await Promise.all([
      this.ulorService.schoolFile(this.school.id(), 2),
      this.ulorService.SchlwiseArp(this.school.id()),
      this.ulorService.SchlArtSpci(this.school.id()),
    ]);
    if (!file || !persons || !specialists) return undefined;
    const staff = Array.isArray(file['teacherlist']) ? file['teacherlist'] : [];
    const facilitator = rowsWithin(specialists.result)[0]?.ArpArtFacilitator;
    return { staff, persons: rowsOf(persons), facilitator: whole(facilitator) ? facilitator : undefined };
  }

  protected async anchorChange(batch: number, picker: PickerComponent) {
    const isOther = batch !== this.shownBatch;
    if (isOther && !(await this.alertService.mayDrop(this.isUnsaved()))) return picker.writeValue(this.batch());
    if (isOther) this.planned.set([]);
    this.shownBatch = batch;
    this.batch.set(batch);
    this.wasChosenFirst.set(!!this.facilitator());
    return this.groupList.read(batch);
  }

  private recordsOf(groups: readonly PlannedGroup[]): ArtGroup[] {
    return groupRecords(groups, this.knownFacilitator(), this.wasChosenFirst() ? this.facilitator() : undefined);
  }

  protected choose(index: number, choice: PlannedGroup['choice']) {
    this.planned.update((groups) =>
      groups.map((group, i) => (i === index ? { ...group, choice: { ...group.choice, ...choice } } : group)),
    );
  }

  readonly onSaveGroup = async () => {
    if (this.groups().some(lacksSomething)) {
      this.alertService.error('Please fill all the fields');
      // The batch can be chosen again.
      if (!this.groups().every((group) => group.ArpArtFacilitator)) this.batch.set(null);
      setTimeout(() => showFirstGap());
      return;
    }
    await this.groupList.replace(this.planned(), async (groups) => {
      const answer = await this.ulorService.SchlGroupsSave({ records: this.recordsOf(groups) });
      if (answer?.dataStatus) this.alertService.success('Submitted Successfully');
      else this.alertService.refused(answer);
      if (answer?.dataStatus && !this.life.destroyed) this.saved.emit();
      return !!answer?.dataStatus;
    });
  };
}
