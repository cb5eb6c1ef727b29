import { signal } from '@angular/core';
import { ResponseEnvelope, Row } from './envelope';
import { SavedRecord } from './saved-record';

/** A list that stays on the screen while the same is asked for again; another choice empties it at once. */
export class KeptList<Choice extends readonly unknown[], Answer = ResponseEnvelope, T = Row> {
  private choice?: string;
  readonly rows = signal<readonly T[]>([]);
  readonly record: SavedRecord<Choice, Answer>;

  constructor(
    ask: (choice: Choice) => Promise<Answer | undefined>,
    rowsIn: (answer: Answer, choice: Choice) => readonly T[] | undefined,
  ) {
    this.record = new SavedRecord<Choice, Answer>(ask, (answer, choice) => {
      const rows = rowsIn(answer, choice);
      if (rows) this.rows.set(rows);
    });
  }

  read(...choice: Choice) {
    const text = JSON.stringify(choice);
    if (text !== this.choice) this.rows.set([]);
    this.choice = text;
    return this.record.read(choice);
  }
}
