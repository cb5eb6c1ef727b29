import { computed, inject, signal } from '@angular/core';
import { OwnListsService } from '../../core/storage/own-lists.service';

/** What the server gave: rows, null for a refusal, of which the user has been told, undefined when it didn't answer. */
export type Fetched<T> = readonly T[] | null | undefined;

/**
 * A list that stays on the device: the server is asked once by each login, when nothing is kept for the choice, and when the
 * user wants it anew. A late list is kept for its own choice, and shown only while that is still the choice.
 */
export class DeviceList<Choice, T> {
  private readonly ownLists = inject(OwnListsService);
  private readonly state = signal<'none' | 'reading' | 'failed' | 'known'>('none');
  private readonly shown = signal<readonly T[]>([]);
  private latest?: { choice: Choice };
  readonly rows = this.shown.asReadonly();
  readonly isReading = computed(() => this.state() === 'reading');
  readonly hasFailed = computed(() => this.state() === 'failed');

  readonly search = signal('');
  readonly found = computed(() => {
    const text = this.search().trim().toLowerCase();
    return this.rows().filter((row) =>
      String(row[this.name] ?? '')
        .toLowerCase()
        .includes(text),
    );
  });

  constructor(
    /** The field that is searched. It tells the list from others, too. */
    private readonly name: keyof T,
    private readonly read: (choice: Choice) => Promise<readonly T[]>,
    /** Asks the server, and keeps what it gives. */
    private readonly fetch: (choice: Choice) => Promise<Fetched<T>>,
    /** Tells that the server didn't answer, while older rows stay. Without any, the page has a button to try again. */
    private readonly tell: () => void,
  ) {}

  /** What the list is of, once anything was chosen. */
  get choice(): Choice | undefined {
    return this.latest?.choice;
  }

  /** Whether it shows rows of the choice, or they are on their way. */
  isOpen(choice: Choice): boolean {
    return (this.isReading() || !!this.rows().length) && sameChoice(choice, this.choice);
  }

  /** Opened again, a list stays in its place: only what the device has of it is read then. */
  async open(choice: Choice) {
    const isShown = !!this.rows().length && sameChoice(choice, this.choice);
    this.latest = { choice };
    if (!isShown) {
      this.show([]);
      this.state.set('reading');
    }
    const isKept = async () => !!(await this.read(choice)).length;
    let fetched: Fetched<T>;
    if (!isShown || !(await isKept())) {
      const fetch = async () => !!(fetched = await this.fetch(choice));
      await this.ownLists.have(this.nameOf(choice), isKept, fetch);
    }
    const kept = await this.read(choice);
    if (!sameChoice(choice, this.choice)) return;
    const rows = kept.length ? kept : fetched; // the device may not have been able to keep them
    if (rows) this.show(rows);
    this.state.set(this.rows().length || fetched !== undefined ? 'known' : 'failed');
  }

  readonly sync = async () => {
    const own = this.latest;
    if (!own) return;
    let fetched: Fetched<T>;
    await this.ownLists.renew(this.nameOf(own.choice), async () => !!(fetched = await this.fetch(own.choice)));
    const kept = fetched ? await this.read(own.choice) : [];
    if (!sameChoice(own.choice, this.choice)) return;
    // The device may not have been able to keep them.
    if (fetched) this.show(kept.length ? kept : fetched);
    const hasFailed = fetched === undefined;
    if (hasFailed && this.rows().length) this.tell();
    this.state.set(hasFailed && !this.rows().length ? 'failed' : 'known');
  };

  private nameOf(choice: Choice): string {
    return `${String(this.name)}/${choiceText(choice)}`;
  }

  private show(rows: readonly T[]) {
    this.shown.set(rows);
    this.search.set('');
  }
}

const choiceText = (choice: unknown) =>
  JSON.stringify(choice, (_, part) => (typeof part === 'object' ? part : String(part)));

/** Also when a code came as text. */
const sameChoice = (a: unknown, b: unknown) => choiceText(a) === choiceText(b);
