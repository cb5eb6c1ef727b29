import { Code, sameCode } from './envelope';
import { SeenValues } from './seen-values';

/** Of a list whose rows the user answers one by one. */
interface Answers<T> {
  id(row: T): Code;
  /** What is answered. */
  value(row: T): unknown;
  /** By the user, since the page was opened. */
  isChanged(row: T): boolean;
  /** The server takes no other answer. */
  isFinal?(row: T): boolean;
  /** The user's answer, to be sent in the place of the stored one. */
  over(own: T, stored: T): T;
}

/** The answers of a list that several phones may save, as the page has seen them. */
export class SeenAnswers<T> {
  private readonly seen = new SeenValues();

  constructor(private readonly how: Answers<T>) {}

  /** As the page shows them now. */
  show(rows: readonly T[]) {
    for (const row of rows) this.seen.show(this.how.id(row), this.how.value(row));
  }

  /**
   * The user's answers beside what the server has right before the save. What is final there, or came from another phone,
   * takes the place of the user's: then they are overtaken, and to be shown in place of being sent.
   */
  beside(stored: readonly T[], own: readonly T[]): { rows: T[]; isOvertaken: boolean } {
    const { id, value, isChanged, isFinal, over } = this.how;
    let isOvertaken = false;
    const rows = own.map((row) => {
      const now = stored.find((other) => sameCode(id(other), id(row)));
      if (!now || JSON.stringify(value(now)) === JSON.stringify(value(row))) return now ? over(row, now) : row;
      if (!isChanged(row)) return now;
      if (!isFinal?.(now) && !this.seen.isFromElsewhere(id(row), value(now))) return over(row, now);
      isOvertaken = true;
      return now;
    });
    if (isOvertaken) this.show(stored);
    else for (const row of rows) this.seen.send(id(row), value(row));
    return { rows, isOvertaken };
  }
}
