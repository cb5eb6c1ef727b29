import { Component, computed, ElementRef, inject, signal, viewChild, WritableSignal } from '@angular/core';
import type { AllocatedGroup, StudListEntry } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { SeenValues } from '../../core/http/seen-values';
import { showFirstGap } from '../../core/ui/first-gap';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { ViewerService } from '../../core/viewers/viewer.service';
import { ArtSchoolService } from '../common/art-school.service';
import { batchNumbers, groupsOfBatch, periodPair } from '../common/groups';
import { candidates, idOf, incompleteSections, isIn, Member, memberRecords, membersOf, Place, Ticks } from './places';

const DAYS = ['Monday', 'Tuesday', 'Wednessday', 'Thursday', 'Friday'];
/** A group of exactly so many takes nobody else. */
const FULL = 50;

interface School {
  pupils: Row[];
  saved: StudListEntry[];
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
  private readonly turns = inject(SaveTurns);

  private readonly groups = signal<readonly AllocatedGroup[]>([]);
  protected readonly groupList = new SavedRecord<void, AllocatedGroup[]>(
    () => this.school.groups(),
    (groups) => this.groups.set(groups),
  );

  private readonly roster = signal<School>({ pupils: [], saved: [] });
  private readonly ticks = signal<Ticks>(new Map());
  private readonly members = computed(() => membersOf(this.roster().pupils, this.roster().saved, this.ticks()));
  protected readonly memberList = new SavedRecord<void, School>(
    async () => {
      const pupils = await this.school.pupils();
      const saved = pupils && (await this.school.members()); // last, right before a save
      return pupils && saved && { pupils, saved };
    },
    (school) => this.take(school, this.tickedSince()),
    ({ saved }) => !saved.length,
  );
  private readonly seen = new SeenValues();

  private accepted: Ticks = new Map();
  /** Who has gone on to another batch while a save was on its way keeps what was ticked there. */
  private tickedSince = (): Ticks =>
    new Map([...this.ticks()].filter(([id, place]) => this.accepted.get(id) !== place));

  /** The ticks of a save stay until its list has come. */
  private take(school: School, ticks: Ticks = new Map()) {
    for (const member of membersOf(school.pupils, school.saved, new Map()))
      this.seen.show(idOf(member.pupil), member.place?.group);
    this.roster.set(school);
    this.ticks.set(ticks);
  }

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

  constructor() {
    void this.memberList.read();
  }

  readonly ionViewWillEnter = onOpened(() => undefined, this.groupList.read);

  protected readonly isUnsaved = () => this.memberList.isEditable() && this.ticks().size > 0;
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
    const values = new Map(this.roster().pupils.map((pupil) => [String(pupil[field]).trim(), pupil[field]]));
    return [...values.values()].sort((a, b) => Number(a > b) - Number(a < b));
  }

  protected formEdit({ pupil }: Member, isTicked: boolean) {
    const place: Place = isTicked ? { batch: this.batch(), group: this.group() } : null;
    this.ticks.update((ticks) => new Map(ticks).set(idOf(pupil), place));
  }

  protected readonly save = () => this.turns.take('artMembers', () => this.memberList.save(() => this.send()));

  private async send(): Promise<boolean> {
    const ticks = this.ticks();
    const stored = await this.memberList.stored();
    if (!stored) return this.alertService.outcome(undefined);
    if (this.isOvertaken(stored)) return false;
    const members = membersOf(stored.pupils, stored.saved, ticks);
    if (!members.some(({ place }) => place)) return this.refuse('Please Select Students');
    const incomplete = incompleteSections(members);
    if (incomplete.length) {
      await this.viewer.missingStudents(incomplete);
      return this.refuse('Please Select Missing Student');
    }
    if (this.batchGroups().some(({ id }) => !members.some((member) => isIn(member, id)))) {
      showFirstGap();
      return this.refuse('Please Fill All Groups');
    }
    const answer = await this.ulorService.AddStudToGroup({ records: memberRecords(members, this.school.id()) });
    if (answer?.dataStatus) this.accepted = ticks;
    if (answer?.dataStatus) this.alertService.success('Insert Successfully');
    else this.alertService.refused(answer);
    return !!answer?.dataStatus;
  }

  private refuse(text: string): false {
    this.alertService.error(text);
    return false;
  }

  /** Another phone has placed somebody who was ticked here: that one stays there, and the other ticks stay, too. */
  private isOvertaken(stored: School): boolean {
    const ticks = [...this.ticks()];
    for (const [id, place] of ticks) this.seen.send(id, place?.group);
    const now = new Map(stored.saved.map((row) => [idOf(row), row.group_id]));
    const left = ticks.filter(([id]) => !this.seen.isFromElsewhere(id, now.get(id)));
    if (left.length === ticks.length) return false;
    this.take(stored, new Map(left));
    this.alertService.overtaken();
    return true;
  }
}
