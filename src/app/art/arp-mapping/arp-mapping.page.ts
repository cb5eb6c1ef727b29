import { Component, computed, inject, input, signal } from '@angular/core';
import type { ArpMappingEntry } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, rowsWithin } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { distinctNames } from '../../core/school/namesakes';
import { UserSessionService } from '../../core/session/user-session.service';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { groupsFor } from '../common/art-pupils';
import { ArtSchoolService } from '../common/art-school.service';
import { InstructionsComponent } from '../common/instructions.component';
import { HEADING, STEPS } from './instructions';
import { isLocked, isMapped, mappingRecords, ownArtStaff, Ticks } from './mapping';

interface Mapping {
  persons: ArpMappingEntry[];
  /** How many the school lacks beside its own staff, with nobody mapped. */
  lacking: number;
}

/** Who has none can be chosen, too. */
const artFormOf = ({ key_art_form }: ArpMappingEntry) => key_art_form || '–';

/** The head master chooses the resource persons who teach the school's art groups. */
@Component({
  selector: 'app-arp-mapping',
  imports: [UI, InstructionsComponent],
  templateUrl: './arp-mapping.page.html',
  styles: `
    [strip] {
      z-index: 2;
      display: flex;
      flex: none;
      gap: 6px;
      align-items: baseline;
      padding: 10px 16px;
      margin: 0;
      font-size: 0.9375rem;
      background: #fff;
      box-shadow: 0 1px 4px rgb(20 40 60 / 18%);
    }
    strong {
      font-size: 1.125rem;
      color: var(--ion-color-primary);
    }
  `,
})
export default class ArpMappingPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly school = inject(ArtSchoolService);
  private readonly alertService = inject(AlertService);
  private readonly leadBack = leadBack();
  private readonly turns = inject(SaveTurns);

  /** Counted by the hub; missing when this page was opened before that. */
  readonly groupCount = input<string>();

  protected readonly instructions = { heading: HEADING, lines: STEPS };
  protected readonly showsInstructions = signal(false);

  private readonly mapping = signal<Mapping>({ persons: [], lacking: 0 });
  private readonly ticks = signal<Ticks>(new Map());
  private readonly wasRefused = signal(false);
  protected readonly artForm = signal<Code>(undefined);

  protected readonly persons = computed(() => this.mapping().persons);
  protected readonly shown = computed(() => this.persons().filter((row) => artFormOf(row) === this.artForm()));
  protected readonly nameOf = distinctNames(this.shown, ({ name, id }) => [name, id]);
  protected readonly artForms = computed(() =>
    [...new Set(this.persons().map(artFormOf))].map((value) => ({ label: value, value })),
  );
  protected readonly needed = computed(() => this.neededWith(this.persons()));
  protected readonly canSave = computed(() => !this.wasRefused() && [...this.ticks().values()].includes(true));

  protected readonly saved = new SavedRecord<void, Mapping>(
    () => this.load(),
    (mapping) => this.mapping.set(mapping),
  );

  /** Only somebody newly ticked can be saved. */
  protected readonly isUnsaved = () =>
    [...this.ticks().values()].includes(true) &&
    this.persons().some((person) => this.isTicked(person) !== isMapped(person));

  /** Out of the instructions. */
  protected readonly backStep = computed(() =>
    this.showsInstructions() ? () => this.showsInstructions.set(false) : undefined,
  );

  readonly ionViewWillEnter = onOpened(this.groupCount, () => {
    this.artForm.set(undefined);
    this.ticks.set(new Map());
    return this.saved.read();
  });

  private async load(): Promise<Mapping | undefined> {
    await this.turns.ended(SAVE); // of the page before
    const [groups, file] = await Promise.all([this.countGroups(), this.ulorService.schoolFile(this.school.id(), 2)]);
    if (groups === undefined || !file) return undefined;
    if (!Array.isArray(file['teacherlist'])) return { persons: [], lacking: groups };
    const persons = await this.loadPersons();
    return persons && { persons, lacking: groups - ownArtStaff(file['teacherlist']) };
  }

  private async countGroups(): Promise<number | undefined> {
    const count = parseInt(this.groupCount() ?? '', 10);
    if (!Number.isNaN(count)) return count;
    const pupils = await this.school.pupils();
    return pupils && groupsFor(pupils.length);
  }

  private async loadPersons(): Promise<ArpMappingEntry[] | undefined> {
    const answer = await this.ulorService.ArpListSchl({
      school_id: this.school.id(),
      block_id: this.session.block_id(),
    });
    const order = (a: string, b: string) => Number(a > b) - Number(a < b);
    return answer && rowsWithin(answer.result).sort((a, b) => order(artFormOf(a), artFormOf(b)));
  }

  private neededWith(persons: readonly ArpMappingEntry[]) {
    return this.mapping().lacking - persons.filter((row) => this.isTicked(row)).length;
  }

  protected isTicked(person: ArpMappingEntry) {
    return this.ticks().get(person.id) ?? isMapped(person);
  }

  protected isClosed(person: ArpMappingEntry) {
    return isLocked(person) || (!this.isTicked(person) && this.needed() <= 0);
  }

  protected tick(person: ArpMappingEntry, isTicked: boolean) {
    this.ticks.update((ticks) => new Map(ticks).set(person.id, isTicked));
    this.wasRefused.set(false);
  }

  protected readonly save = () => this.turns.take(SAVE, () => this.send());

  private async send() {
    // Another phone, or a save whose answer got lost, may have made records meanwhile.
    const persons = await this.loadPersons();
    if (!persons?.length) return this.alertService.refused(persons && { message: 'No Data Found' }, UNREACHED);
    const records = mappingRecords(persons, this.ticks(), this.school.id());
    const isTooMany = this.neededWith(persons) < Math.min(0, this.needed());
    if (isTooMany || !records.some(({ Isactive }) => Isactive)) {
      this.mapping.update(({ lacking }) => ({ persons, lacking }));
      this.ticks.set(new Map());
      return this.alertService.overtaken();
    }
    const answer = await this.ulorService.ArpMappingSchl({ records });
    if (!answer?.dataStatus) {
      this.wasRefused.set(!!answer);
      return this.alertService.refused(answer, answer ? undefined : UNREACHED);
    }
    this.ticks.set(new Map());
    this.alertService.success('Mapped Successfully');
    await this.leadBack('/tabs/art-culture');
  }
}

const SAVE = 'artMapping';
const UNREACHED = 'Unable to reach server';
