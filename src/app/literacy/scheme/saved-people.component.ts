import {
  afterNextRender,
  booleanAttribute,
  Component,
  ElementRef,
  inject,
  Injector,
  input,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { LiteracyLearnerRow, LiteracyVolunteerRecord } from '../../core/api/literacy';
import { Row, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { KnownLists, readable } from '../../core/questions/record-form';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText } from '../../core/ui/day';
import { inSteps } from '../../core/ui/in-steps';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { Kind, LEARNER, SchemePeopleService, VOLUNTEER } from './scheme-people.service';
import { StoredLists } from './stored-lists';

type Fact<Person> = [label: string, field: keyof Person];

/** What the card of a person says. */
const FACTS: { [LEARNER]: Fact<LiteracyLearnerRow>[]; [VOLUNTEER]: Fact<LiteracyVolunteerRecord>[] } = {
  [LEARNER]: [
    ['Date of Birth', 'Dob'],
    ['Date of Enrollment', 'EnrollmentDate'],
    ['Contact Number', 'ContactNumber'],
  ],
  [VOLUNTEER]: [
    ['Date of Birth', 'Dob'],
    ['Date of Joining', 'Doj'],
    ['Mobile Number', 'MblNumber'],
  ],
};
const STEP = 20;
const BATCH: Fact<LiteracyLearnerRow> = ['Batch', 'Batch'];

/** The learners and the volunteer teachers of the login's school. */
@Component({
  selector: 'app-saved-people',
  imports: [UI],
  templateUrl: './saved-people.component.html',
  styleUrl: './saved-people.component.css',
})
export class SavedPeopleComponent implements OnInit {
  private readonly scheme = inject(SchemePeopleService);
  private readonly session = inject(UserSessionService);
  private readonly injector = inject(Injector);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly storedLists = inject(StoredLists);

  /** The person whose place in their list shows at first. */
  readonly last = input<{ kind: Kind; row: Row }>();
  /** Only to be looked at. */
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly edit = output<{ kind: Kind; row: Row }>();

  protected readonly kinds = [
    { kind: LEARNER, label: 'Learners' },
    { kind: VOLUNTEER, label: 'Volunteers' },
  ] as const;
  protected readonly savedId = signal<Kind>(LEARNER);
  protected readonly rows = signal<readonly Row[]>([]);
  /** Whose record shows whole. */
  protected readonly opened = signal<Row | undefined>(undefined);
  private readonly lists = signal<KnownLists>({});
  /** At once as far as the person who was open last. */
  protected readonly drawn = inSteps(this.rows, this.rows, STEP, () =>
    Math.max(STEP, this.rows().findIndex((row) => this.isLast(row)) + 1),
  );
  readonly list = new SavedRecord<Kind>(
    (kind) => this.scheme.list[kind](this.session.school_id()),
    (answer) => this.rows.set(this.readonly() ? rowsWithin(answer.result) : rowsOf(answer)),
  );

  constructor() {
    onLateSave(this.list.again);
  }

  async ngOnInit() {
    await this.show(this.last()?.kind ?? LEARNER);
    if (this.last()) afterNextRender(() => this.showLast(), { injector: this.injector });
    if (this.readonly()) this.lists.set(await this.storedLists.read());
  }

  private async showLast() {
    await this.element.closest('ion-content')?.getScrollElement(); // the page is as new as its list
    const last = this.element.querySelector('[data-last]');
    last?.scrollIntoView({ block: 'center' });
    last?.querySelector('ion-button')?.shadowRoot?.querySelector('button')?.focus({ preventScroll: true });
  }

  protected show(kind: Kind) {
    this.savedId.set(kind);
    return this.list.read(kind);
  }

  /** A key chooses without a tap. */
  protected follow(kind: unknown) {
    if (kind !== this.savedId()) void this.show(kind as Kind);
  }

  protected isLast({ IndexId }: Row): boolean {
    const last = this.last();
    return last?.kind === this.savedId() && sameCode(last.row['IndexId'], IndexId);
  }

  protected nameOf(row: Row): string {
    return row[this.scheme.people[this.savedId()].name];
  }

  protected toggle(row: Row) {
    this.opened.update((opened) => (opened === row ? undefined : row));
  }

  protected factsOf(row: Row) {
    const kind = this.savedId();
    const facts = kind === LEARNER && !this.readonly() ? [BATCH, ...FACTS[kind]] : FACTS[kind];
    return facts.map(([label, field]) => ({ label, value: dayText(row[field]) || '-' }));
  }

  protected recordOf(row: Row) {
    const asked = this.scheme.questions[this.savedId()].filter(({ label }) => label);
    return asked.map((question) => ({ label: question.label, value: readable(question, row, this.lists()) }));
  }
}
