import { Component, computed, inject, input, signal } from '@angular/core';
import { NilpAttendanceRecord } from '../../../core/api/literacy';
import { UlorService } from '../../../core/api/ulor.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { EditedList } from '../../../core/http/edited-record';
import { Code, ResponseEnvelope, Row, rowsOf, sameCode } from '../../../core/http/envelope';
import { SavedRecord } from '../../../core/http/saved-record';
import { UserSessionService } from '../../../core/session/user-session.service';
import { dayText, today } from '../../../core/ui/day';
import { UI } from '../../../core/ui/ui';
import { onOpened } from '../../../core/ui/on-opened';
import { RollComponent } from '../../common/roll.component';
import { Kind, LEARNER, SchemePeopleService, VOLUNTEER } from '../scheme-people.service';
import { LEARNERS_ATTENDANCE, MENU, tileOf, VOLUNTEERS_ATTENDANCE } from '../tiles';
import { NoSchoolComponent } from '../no-school.component';
import { batchesOf, MARK_RULES, Marked, MARKED, marksOf, recordsOf, rollOf } from './marks';

/** Who is marked, and of which day. */
interface Marking {
  kind: Kind;
  batch: Code;
  day: string;
  people: readonly Row[];
}

/** Who came today: the learners of a batch, or all volunteer teachers. */
@Component({
  selector: 'app-nilp-attendance',
  imports: [UI, NoSchoolComponent, RollComponent],
  templateUrl: './nilp-attendance.page.html',
  styleUrl: './nilp-attendance.page.css',
})
export default class NilpAttendancePage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly scheme = inject(SchemePeopleService);

  readonly menudata = input<string>();
  protected readonly kind = computed((): Kind => {
    const { id } = tileOf(this.menudata(), LEARNERS_ATTENDANCE);
    return sameCode(id, VOLUNTEERS_ATTENDANCE.id) ? VOLUNTEER : LEARNER;
  });
  protected readonly title = computed(
    () => (this.kind() === LEARNER ? LEARNERS_ATTENDANCE : VOLUNTEERS_ATTENDANCE).menu,
  );
  protected readonly dayText = dayText;

  protected readonly day = signal(today());
  private readonly everyone = signal<readonly Row[]>([]);
  protected readonly batches = computed(() => batchesOf(this.everyone()));
  /** Learners are marked by batch. */
  protected readonly batch = signal<Code>(undefined);
  protected readonly isBatchOpen = computed(() => this.kind() === VOLUNTEER || this.batch() !== undefined);
  protected readonly roll = signal<readonly Marked[]>([]);
  /** As the marks were saved; without any there is none yet. */
  protected readonly summary = signal<{ total: number; present: number; absent: number } | undefined>(undefined);

  /** Another batch may have been marked, and this one not. */
  protected readonly isMarked = signal(false);

  protected readonly people = new SavedRecord(
    (kind: Kind) => this.scheme.list[kind](this.session.school_id()),
    (answer, kind) => {
      this.everyone.set(rowsOf(answer));
      if (kind === VOLUNTEER) void this.open(this.everyone());
    },
  );

  protected readonly marks = new EditedList<Marking, ResponseEnvelope<NilpAttendanceRecord[]>, Marked>({
    ...MARK_RULES,
    name: ({ kind, batch, day }) => `literacy-marks/${kind}/${batch}/${day}`,
    ask: ({ kind }) => this.ulorService.nilpattdentGet(this.session.school_id(), MARKED[kind].userType),
    rows: (answer, { kind, day, people }) => rollOf(kind, people, marksOf(day, rowsOf(answer))),
    show: (roll, answer, { day }) => {
      const saved = marksOf(day, rowsOf(answer));
      const present = roll.filter(({ isPresent }) => isPresent).length;
      this.summary.set(saved.length ? { total: roll.length, present, absent: roll.length - present } : undefined);
      this.isMarked.set(roll.some(({ key }) => saved.some(({ user_id }) => sameCode(user_id, key))));
      this.roll.set(roll);
    },
  });

  protected readonly menu = MENU;
  protected readonly isUnsaved = () => this.roll().some(({ isTapped }) => isTapped);
  readonly ionViewWillEnter = onOpened(this.kind, () => this.load());

  private load() {
    this.day.set(today());
    this.roll.set([]);
    this.batch.set(undefined);
    this.marks.forget();
    return this.people.read(this.kind());
  }

  protected onLrnChanges(batch: Code) {
    this.batch.set(batch);
    return this.open(this.everyone().filter(({ Batch }) => sameCode(Batch, batch)));
  }

  private open = (people: readonly Row[]) =>
    this.marks.read({ kind: this.kind(), batch: this.batch(), day: this.day(), people });

  protected attendanceStatusChange(person: Marked) {
    const marked = { ...person, isPresent: !person.isPresent, isTapped: true };
    this.roll.update((roll) => roll.map((other) => (other === person ? marked : other)));
  }

  protected readonly onSave = () =>
    this.marks.save(async ({ kind, day }) => {
      const isSaved = await this.marks.replace(this.roll(), async (roll, answer) => {
        const stored = marksOf(day, rowsOf(answer));
        const records = recordsOf({ kind, school: this.session.school_id(), day, roll, stored });
        return this.alertService.outcome(await this.ulorService.nilpAttSave({ records }));
      });
      if (isSaved) void this.load();
      return isSaved;
    });
}
