import { computed, signal } from '@angular/core';
import { ResponseEnvelope } from './envelope';

/**
 * What the server has of a choice, for a page that saves. A refused reading is an answer too: the page says what it
 * means. After a failed one nothing can be saved until it is known what is there. An answer that comes after a later
 * choice is dropped. `<app-saved [of]="record">` shows how it stands.
 */
export class SavedRecord<Choice = void, Answer = ResponseEnvelope> {
  protected latest?: { choice: Choice };
  private saving?: { choice: Choice };
  private readonly state = signal<'none' | 'reading' | 'failed' | 'known'>('none');
  readonly isReading = computed(() => this.state() === 'reading');
  readonly hasFailed = computed(() => this.state() === 'failed');
  /** The page may show it and save. */
  readonly isKnown = computed(() => this.state() === 'known');
  private readonly accepted = signal(false);
  /** Not while the page still shows what the server has just accepted: nothing of that is unsaved. */
  readonly isEditable = computed(() => this.isKnown() && !this.accepted());

  constructor(
    private readonly ask: (choice: Choice) => Promise<Answer | undefined>,
    private readonly take: (answer: Answer, choice: Choice) => unknown,
    private readonly lose?: () => unknown,
  ) {}

  readonly read = (choice: Choice): Promise<void> => {
    this.latest = { choice };
    this.accepted.set(false);
    this.state.set('reading');
    return this.readLatest();
  };

  /** After a failure. */
  readonly again = async () => {
    if (this.latest) await this.read(this.latest.choice);
  };

  /** Nothing is chosen any more. */
  forget() {
    this.latest = undefined;
    this.state.set('none');
  }

  /**
   * Asked right before a save, for the ids and states of the rows that it replaces: since the page was opened another
   * phone may have saved, or a save of this one whose answer got lost.
   */
  async stored(): Promise<Answer | undefined> {
    return this.latest && this.ask(this.latest.choice);
  }

  /** Shows what `stored()` gave, in the place of what was entered: another phone was faster. */
  show(stored: Answer) {
    if (this.latest) this.take(stored, this.latest.choice);
  }

  /** In the place of `read`, where the page before has the answer already. */
  know(choice: Choice, answer: Answer) {
    this.latest = { choice };
    this.show(answer);
    this.state.set('known');
  }

  /**
   * `send` tells whether the server accepted: then the record is read anew, unless another choice was made meanwhile. Nobody
   * waits for that, and until it is there `<app-saved>` takes no changes. A second quick tap does nothing.
   */
  async save(send: (choice: Choice) => Promise<boolean>): Promise<boolean> {
    const { latest } = this;
    if (!latest || this.saving === latest || !this.isEditable()) return false;
    this.saving = latest;
    let isAccepted: boolean;
    try {
      isAccepted = await send(latest.choice);
    } finally {
      this.saving = undefined;
    }
    if (isAccepted && this.latest === latest) {
      this.accepted.set(true);
      void this.readLatest();
    }
    return isAccepted;
  }

  protected async readLatest() {
    const latest = this.latest!;
    let isKnown = false;
    try {
      const answer = await this.ask(latest.choice);
      if (this.latest !== latest) return;
      if (answer) this.take(answer, latest.choice);
      isKnown = !!answer;
    } catch (error) {
      console.error(error); // an answer that makes no sense, or no place to keep it
      if (this.latest !== latest) return;
    }
    this.accepted.set(false);
    this.state.set(isKnown ? 'known' : 'failed');
    if (!isKnown) this.lose?.();
  }
}
