import { inject, signal } from '@angular/core';
import { AlertService } from '../feedback/alert.service';
import { HeldPages } from '../feedback/held-pages';
import { ResponseEnvelope, Row } from './envelope';
import { SavedRecord } from './saved-record';

/**
 * A list that stays on the screen while the same is asked for again; another choice empties it at once. When it can't be had
 * anew, that is said; and where a save may have changed it, it gives way to "Try again".
 */
export class KeptList<Choice extends readonly unknown[], Answer = ResponseEnvelope, T = Row> {
  private readonly alertService = inject(AlertService);
  private readonly pages = inject(HeldPages);
  private choice?: string;
  /** Which changes the rows know of, and which those that were asked for last will. */
  private known = 0;
  private asked = 0;
  readonly rows = signal<readonly T[]>([]);
  readonly record: SavedRecord<Choice, Answer>;

  /** `failed`: the page's own words, which are said in any case. */
  constructor(
    ask: (choice: Choice) => Promise<Answer | undefined>,
    rowsIn: (answer: Answer, choice: Choice) => readonly T[] | undefined,
    failed?: string,
  ) {
    this.record = new SavedRecord<Choice, Answer>(
      (choice) => {
        this.asked = this.pages.changes;
        return ask(choice);
      },
      (answer, choice) => {
        const rows = rowsIn(answer, choice);
        if (!rows) return;
        this.known = this.asked;
        this.rows.set(rows);
      },
      () => {
        if (this.known !== this.pages.changes) this.rows.set([]);
        if (this.rows().length || failed) this.alertService.refused(undefined, failed);
      },
    );
  }

  /** The page itself enters what was saved. */
  enter(change: (rows: readonly T[]) => readonly T[]) {
    this.known = this.pages.changes;
    this.rows.update(change);
  }

  read(...choice: Choice) {
    const text = JSON.stringify(choice);
    if (text !== this.choice) this.rows.set([]);
    this.choice = text;
    return this.record.read(choice);
  }
}
