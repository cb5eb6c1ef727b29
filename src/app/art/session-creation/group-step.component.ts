import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import type { ArtGroup, SchoolArpEntry } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, Row, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { showFirstGap } from '../../core/ui/first-gap';
import { PickerComponent } from '../../core/ui/picker.component';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { UI } from '../../core/ui/ui';
import { ArtSchoolService } from '../common/art-school.service';
import {
  artClassTeachers,
  Choice,
  choicesIn,
  groupsInBatch,
  lacksSomething,
  latestGroups,
  newGroups,
  ownArePlaced,
  postsIn,
  savedGroups,
  seenPosts,
  whole,
  withChoice,
  withFacilitator,
} from './batch-groups';
import { numbersTo } from './batches';

interface Lists {
  staff: Row[];
  persons: SchoolArpEntry[];
  facilitator: Code;
}

const optionOf = (teacher: Row): PickerOption => ({ label: teacher['teacher_name'], value: teacher['teacher_id'] });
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
  private readonly turns = inject(SaveTurns);

  readonly pupils = input.required<number>();
  /** How many batches the school has. */
  readonly batches = input.required<number>();
  readonly saved = output();

  private readonly staff = signal<readonly Row[]>([]);
  private readonly persons = signal<readonly SchoolArpEntry[]>([]);
  /** Whom the server knows; else one is chosen here, for the groups shown after that. */
  private readonly knownFacilitator = signal<Code>(undefined);
  protected readonly facilitator = signal<Code>(undefined);
  protected readonly facilitatorName = computed(() => {
    const id = this.knownFacilitator();
    return id && (this.staff().find(({ teacher_id }) => sameCode(teacher_id, id))?.['teacher_name'] ?? id);
  });
  protected readonly lists = new SavedRecord<void, Lists>(
    () => this.loadLists(),
    ({ staff, persons, facilitator }) => {
      this.staff.set(staff);
      this.persons.set(persons);
      this.knownFacilitator.set(facilitator);
      this.facilitator.set(facilitator);
    },
  );

  protected readonly batch = signal<number | null>(null);
  private shownBatch?: number;
  private readonly rows = signal<readonly ArtGroup[]>([]);
  private readonly choices = signal<readonly Choice[]>([]);
  private readonly ownWerePlaced = signal(false);
  protected readonly groups = computed(() =>
    this.rows().map((row, index) => withChoice(row, index, this.choices()[index])),
  );
  private readonly seen = seenPosts();
  protected readonly groupList = new SavedRecord<number, ResponseEnvelope<ArtGroup[]>>(
    (batch) => this.ulorService.SchlGroupsList({ school_id: this.school.id(), batch_id: batch }),
    (answer, batch) => this.show(answer, batch),
  );
  readonly isUnsaved = () => this.choices().some((choice) => Object.keys(choice).length);
  readonly canSubmit = computed(() => this.groupList.isKnown() && this.rows().length > 0);

  protected readonly batchNumbers = computed(() => numbersTo(this.batches()));
  protected readonly teachers = computed(() => artClassTeachers(this.staff()).map(optionOf));
  /** A saved anchor may teach other classes by now. */
  protected readonly anchors = computed(() => {
    const teachers = artClassTeachers(this.staff());
    const isSaved = (person: Row) => this.rows().some((group) => sameCode(group.teacher_id, person['teacher_id']));
    return this.staff()
      .filter((person) => teachers.includes(person) || isSaved(person))
      .map(optionOf);
  });
  protected readonly resourcePersons = computed(() =>
    this.persons().map((person): PickerOption => {
      const { teacher_name: name, teacher_id: value } = person;
      return isOwn(person)
        ? { label: name, value, color: 'var(--ion-color-primary)' }
        : { label: `${name} (Tr)`, value, disabled: !this.ownWerePlaced() };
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
    // The same one is chosen again for the sake of the facilitator: who was chosen for its groups stays.
    if (batch !== this.shownBatch) {
      if (!(await this.alertService.mayDrop(this.isUnsaved()))) return picker.writeValue(this.batch());
      this.choices.set([]);
    }
    this.shownBatch = batch;
    this.batch.set(batch);
    return this.groupList.read(batch);
  }

  private show(answer: ResponseEnvelope<ArtGroup[]>, batch: number) {
    const saved = savedGroups(rowsWithin(answer.result));
    const count = groupsInBatch(this.pupils(), batch);
    const groups = saved.length ? saved : newGroups(count, batch, this.school.id());
    this.rows.set(groups.map((group) => withFacilitator(group, this.facilitator())));
    this.seen.show(postsIn(this.rows()));
    this.ownWerePlaced.set(ownArePlaced(this.persons().filter(isOwn), saved));
  }

  protected choose(index: number, choice: Choice) {
    this.choices.update((choices) => this.rows().map((_, i) => ({ ...choices[i], ...(i === index && choice) })));
  }

  readonly onSaveGroup = async () => {
    if (this.groups().some(lacksSomething)) {
      this.alertService.error('Please fill all the fields');
      // Groups take the facilitator who is known when their batch is chosen: it can be chosen again.
      if (!this.groups().every((group) => group.ArpArtFacilitator)) this.batch.set(null);
      setTimeout(() => showFirstGap());
      return;
    }
    await this.turns.take('artGroups', () => this.send());
  };

  private async send() {
    const stored = await this.groupList.stored();
    if (!stored) return this.alertService.refused(undefined);
    const latest = latestGroups(this.rows(), rowsWithin(stored.result));
    const { rows: posts, isOvertaken } = this.seen.beside(postsIn(latest), postsIn(this.rows(), this.choices()));
    if (isOvertaken) {
      this.choices.set(choicesIn(posts));
      this.groupList.show(stored);
      return this.alertService.overtaken();
    }
    const records = latest.map((group, index) => withChoice(group, index, this.choices()[index]));
    const answer = await this.ulorService.SchlGroupsSave({ records });
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.alertService.success('Submitted Successfully');
    if (!this.life.destroyed) this.saved.emit();
  }
}
