import { Component, computed, ElementRef, inject, signal, viewChild, WritableSignal } from '@angular/core';
import type { AllocatedGroup, StudListEntry } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedList } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, Row, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { showFirstGap } from '../../core/ui/first-gap';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { ViewerService } from '../../core/viewers/viewer.service';
import { ArtSchoolService } from '../common/art-school.service';
import { batchNumbers, groupsOfBatch, periodPair } from '../common/groups';
import {
  candidates,
  idOf,
  incompleteSections,
  isIn,
  Member,
  MEMBER_RULES,
  memberRecords,
  membersOf,
  Place,
  withLaterTicks,
} from './places';

const DAYS = ['Monday', 'Tuesday', 'Wednessday', 'Thursday', 'Friday'];
/** A group of exactly so many takes nobody else. */
const FULL = 50;

interface School {
  groups: AllocatedGroup[];
  pupils: Row[];
}

/** A teacher puts the pupils of classes 6 to 9 into the art groups. */
@Component({
  selector: 'app-group-creation',
  imports: [UI],
  templateUrl: './group-creation.page.html',
  styleUrl: './group-creation.page.css',
})
export default class GroupCreationPage {
  private readonly ulorService = inject(UlorService);
  private readonly school = inject(ArtSchoolService);
  private readonly alertService = inject(AlertService);
  private readonly viewer = inject(ViewerService);

  private readonly groups = signal<readonly AllocatedGroup[]>([]);
  private readonly pupils = signal<readonly Row[]>([]);
  protected readonly lists = new SavedRecord<void, School>(
    async () => {
      const [groups, pupils] = await Promise.all([this.school.groups(), this.school.pupils()]);
      return groups && pupils && { groups, pupils };
    },
    ({ groups, pupils }) => {
      this.groups.set(groups);
      this.pupils.set(pupils);
      void this.memberList.read();
    },
  );

  private readonly members = signal<readonly Member[]>([]);
  private sent: readonly Member[] = [];
  protected readonly memberList = new EditedList<void, ResponseEnvelope<StudListEntry[]>, Member>({
    ...MEMBER_RULES,
    name: () => 'artMembers',
    ask: () => this.ulorService.GetStudList(this.school.id()),
    rows: ({ result }) => membersOf(this.pupils(), rowsWithin(result)),
    show: (members) => this.members.update((now) => withLaterTicks(members, now, this.sent)),
  });

  protected readonly batch = signal<number | undefined>(undefined);
  protected readonly group = signal<Code>(undefined);
  protected readonly cls = signal<Code>(undefined);
  protected readonly section = signal<Code>(undefined);

  protected readonly batches = computed(() => batchNumbers(this.groups()));
  protected readonly batchGroups = computed(() =>
    groupsOfBatch(this.groups(), this.batch()).map((row) => ({
      id: row.group_id,
      name: row.group_name,
      count: this.countIn(row.group_id),
    })),
  );
  protected readonly time = computed(() => {
    const [first] = groupsOfBatch(this.groups(), this.batch());
    return first && `${DAYS[Number(first.day) - 1] ?? 'Friday'}, ${periodPair(first.session)} Period`;
  });
  /** It stays in view while its pupils are ticked, with their number. */
  protected readonly chosen = computed(() => this.batchGroups().find(({ id }) => sameCode(id, this.group())));

  protected readonly classes = computed(() =>
    this.valuesOf('class_studying_id').map((value) => ({ label: `Class - ${value}`, value })),
  );
  protected readonly sections = computed(() =>
    this.valuesOf('class_section').map((value) => ({ label: String(value), value })),
  );

  protected readonly listed = computed(() => candidates(this.members(), this.cls(), this.section(), this.group()));
  /** Whoever was just ticked into another group is not to be seen here. */
  protected readonly shown = computed(() => this.listed().filter((row) => !row.place || isIn(row, this.group())));
  protected readonly isFull = computed(() => this.countIn(this.group()) === FULL);

  protected readonly sameCode = sameCode;
  protected readonly idOf = idOf;

  readonly ionViewWillEnter = onOpened(() => undefined, this.lists.read);

  protected readonly isUnsaved = () => this.memberList.isEditable() && this.members().some(MEMBER_RULES.isChanged);
  protected readonly toBatches = computed(() => (this.batch() === undefined ? undefined : () => this.open(undefined)));

  protected open(batch: number | undefined) {
    this.batch.set(batch);
    for (const choice of [this.group, this.cls, this.section]) choice.set(undefined);
  }

  private readonly choices = viewChild<ElementRef<HTMLElement>>('choices');

  /** On a small phone the pupils are below the fold. */
  protected choose(choice: WritableSignal<Code>, value: Code) {
    choice.set(value);
    if (this.shown().length)
      setTimeout(() => this.choices()?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'start' }));
  }

  private countIn(group: Code) {
    return this.members().filter((member) => isIn(member, group)).length;
  }

  private valuesOf(field: string): Code[] {
    const values = new Map(this.pupils().map((pupil) => [String(pupil[field]).trim(), pupil[field]]));
    return [...values.values()].sort((a, b) => Number(a > b) - Number(a < b));
  }

  protected formEdit({ pupil }: Member, isTicked: boolean) {
    const place: Place = isTicked ? { batch: this.batch(), group: this.group() } : null;
    this.members.update((members) =>
      members.map((own) => (own.pupil === pupil ? { ...own, place, isChanged: true } : own)),
    );
  }

  protected readonly save = () => {
    const groups = this.batchGroups().map(({ id }) => id);
    this.sent = this.members();
    return this.memberList.save(() => this.memberList.replace(this.sent, (members) => this.send(members, groups)));
  };

  /** `groups` are those of the batch that is open: none may stay empty. */
  private async send(members: readonly Member[], groups: readonly Code[]): Promise<boolean> {
    if (!members.some(({ place }) => place)) return this.refuse('Please Select Students');
    const incomplete = incompleteSections(members);
    if (incomplete.length) {
      await this.viewer.missingStudents(incomplete);
      return this.refuse('Please Select Missing Student');
    }
    if (groups.some((id) => !members.some((member) => isIn(member, id)))) {
      showFirstGap();
      return this.refuse('Please Fill All Groups');
    }
    const answer = await this.ulorService.AddStudToGroup({ records: memberRecords(members, this.school.id()) });
    if (answer?.dataStatus) this.alertService.success('Insert Successfully');
    else this.alertService.refused(answer);
    return !!answer?.dataStatus;
  }

  private refuse(text: string): false {
    this.alertService.error(text);
    return false;
  }
}
