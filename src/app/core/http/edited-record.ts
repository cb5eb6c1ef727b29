import { inject } from '@angular/core';
import { AlertService, UNREACHED } from '../feedback/alert.service';
import { OVERTAKEN } from '../feedback/overtaken';
import { Code, ResponseEnvelope, sameCode } from './envelope';
import { SaveTurns } from './save-turns';
import { SavedRecord } from './saved-record';
import { FIRST_COUNTS } from './unanswered.service';

/** Said where an accepted answer doesn't name what is to be changed: it may be gone, or the server is in trouble. */
export const NOT_FOUND = "The server can't find this right now. Try again, or open the page again";

/** How the rows of a list are edited, one by one. */
export interface RowRules<Row> {
  id: (row: Row) => Code;
  /** What the user decides. Rows are compared by that. */
  value: (row: Row) => unknown;
  /** By the user, since the page shows it. */
  isChanged: (row: Row) => boolean;
  /** The server takes no other value. */
  isFinal?: (row: Row) => boolean;
  /** The user's row, to be sent in the place of the stored one. */
  over: (own: Row, stored: Row) => Row;
}

interface Asked<Choice, Answer> {
  /** Tells it from whatever else the app edits. */
  name: (choice: Choice) => string;
  /** What the server has stands in the answer's `result`. */
  ask: (choice: Choice) => Promise<Answer | undefined>;
  /** Said where another phone was faster: its record counts. Without it, who has filled in an empty form is asked. */
  overtaken?: string;
  /** Named in that question, which may come up over the next one's form. */
  whose?: (choice: Choice) => unknown;
  /**
   * Right before a save the server names nothing any more. As a rule that isn't believed: it may only be busy. Where a record
   * does end, this asks the user whether to make a new one.
   */
  mayRenew?: () => Promise<boolean>;
}

interface ListEditing<Choice, Answer, Row> extends Asked<Choice, Answer>, RowRules<Row> {
  rows: (answer: Answer, choice: Choice) => readonly Row[];
  show: (rows: readonly Row[], answer: Answer, choice: Choice) => unknown;
  isForm?: boolean;
}

interface RecordEditing<Choice, Answer> extends Asked<Choice, Answer> {
  /** What the user decides. Records are compared by that. */
  value: (answer: Answer, choice: Choice) => unknown;
  /** The server takes no other value. */
  isFinal?: (answer: Answer) => boolean;
  show: (answer: Answer, choice: Choice) => unknown;
}

/**
 * What the user changes, and other phones may change, too. Saves go one after the other, and each replaces only what its page
 * has shown or this phone has sent: anything else that the server has by then is shown first. A reading waits for the saves,
 * so no save waits for a reading of its own record.
 */
abstract class Edited<Choice, Answer extends ResponseEnvelope<unknown>, Row> extends SavedRecord<Choice, Answer> {
  private readonly turns = inject(SaveTurns);
  protected readonly alertService = inject(AlertService);
  private shown?: Answer;
  /** What this phone had sent before a form stayed empty: it may be there, but the user hasn't seen it. */
  private missed: readonly string[] = [];

  constructor(private readonly how: ListEditing<Choice, Answer, Row>) {
    super(how.ask, (answer, choice) => this.reveal(how.rows(answer, choice), answer, choice));
  }

  private reveal(rows: readonly Row[], answer: Answer, choice: Choice) {
    this.shown = answer;
    this.missed = this.mayAsk(answer) ? this.sentOf(this.how.name(choice)) : [];
    this.how.show(rows, answer, choice);
  }

  /** The page before may not have what this phone has sent since: then that is read. */
  override know(choice: Choice, answer: Answer) {
    const name = this.how.name(choice);
    if (this.turns.isTaken(name) || this.sentOf(name).length) void this.read(choice);
    else super.know(choice, answer);
  }

  private sentOf(name: string): string[] {
    return [...this.turns.sent].filter((text) => text.startsWith(`${name}/`));
  }

  /** Who has left a page that was still saving, and opens it again, sees what came of it. */
  protected override async readLatest() {
    const latest = this.latest!;
    await this.turns.ended(this.how.name(latest.choice));
    if (this.latest === latest) await super.readLatest();
  }

  protected async send(own: readonly Row[], post: (rows: Row[], stored: Answer) => Promise<boolean>): Promise<boolean> {
    const { latest, shown, missed } = this;
    if (!latest || !shown) return false;
    const { choice } = latest;
    const name = this.how.name(choice);
    return this.turns.take(name, async () => {
      const stored = await this.storedNow(choice, shown);
      if (!stored) return false;
      const textOf = (row: Row) => `${name}/${valueText([this.how.id(row), this.how.value(row)])}`;
      const isSent = (row: Row) => this.turns.sent.has(textOf(row));
      const known = new Set(this.how.rows(shown, choice).map(textOf));
      const isSeen = (row: Row) =>
        isEmpty(stored) || known.has(textOf(row)) || (isSent(row) && !missed.includes(textOf(row)));
      const { rows: merged, unseen } = this.merge(own, this.how.rows(stored, choice), textOf, isSeen);
      const { isFinal, overtaken = OVERTAKEN } = this.how;
      const isAsked = this.mayAsk(shown) && !unseen.some((row) => isFinal?.(row));
      if (unseen.length && !(isAsked && (await this.isNewChosen(choice)))) {
        if (!isAsked) this.alertService.warning(unseen.every(isSent) ? FIRST_COUNTS : overtaken, 4000);
        if (this.latest === latest) this.reveal(merged, stored, choice);
        return false;
      }
      if (unseen.length && this.latest === latest) this.shown = stored; // not asked again when the save fails
      const rows = unseen.length ? [...own] : merged;
      const earlier = this.sentOf(name);
      const sent = rows.map(textOf);
      for (const text of sent) this.turns.sent.add(text); // it may arrive, whatever comes back
      const isAccepted = await post(rows, stored);
      // What it has replaced is this phone's no more: another one may put it there again.
      if (isAccepted) for (const text of earlier) if (!sent.includes(text)) this.turns.sent.delete(text);
      return isAccepted;
    });
  }

  /** The user has filled in an empty form: too much to drop it unasked, as the marks of a list are. */
  private mayAsk(shown: Answer): boolean {
    return !!this.how.isForm && !this.how.overtaken && isEmpty(shown);
  }

  private isNewChosen(choice: Choice): Promise<boolean> {
    const question = [this.how.whose?.(choice), 'Which entry counts?'].filter(Boolean).join(': ');
    const text =
      'The server has an earlier one, perhaps from another phone, which the form did not show. The new one would replace it.';
    return this.alertService.confirm(question, text, 'The new one', 'The earlier one', { backdropDismiss: false });
  }

  /** What the server has right before a save. Nothing where that can't be known, or the user gives up. */
  private async storedNow(choice: Choice, shown: Answer): Promise<Answer | undefined> {
    const { name, ask, mayRenew } = this.how;
    const wasEmpty = isEmpty(shown);
    let stored = await ask(choice);
    // A busy server names nothing, either: what was sent may have arrived all the same.
    if (stored && isEmpty(stored) && wasEmpty && this.sentOf(name(choice)).length) stored = await ask(choice);
    if (stored && (wasEmpty || !isEmpty(stored))) return stored;
    if (stored && mayRenew) return (await mayRenew()) ? stored : undefined;
    this.alertService.refused(stored?.dataStatus ? { message: NOT_FOUND } : stored, UNREACHED);
    return undefined;
  }

  /** The user's rows beside the stored ones. `unseen` are those that the user has to see, and can't replace now. */
  private merge(
    own: readonly Row[],
    stored: readonly Row[],
    textOf: (row: Row) => string,
    isSeen: (row: Row) => boolean,
  ) {
    const { id, isChanged, isFinal, over } = this.how;
    const unseen: Row[] = [];
    const rows = own.map((row) => {
      const there = stored.find((other) => sameCode(id(other), id(row)));
      if (!there || textOf(there) === textOf(row)) return there ? over(row, there) : row;
      if (!isChanged(row)) return there;
      if (!isFinal?.(there) && isSeen(there)) return over(row, there);
      unseen.push(there);
      return there;
    });
    return { rows, unseen };
  }
}

/** A list whose rows are edited one by one: what the user hasn't touched stays as the server has it by now. */
export class EditedList<Choice, Answer extends ResponseEnvelope<unknown>, Row> extends Edited<Choice, Answer, Row> {
  /**
   * `post` gets the rows as they are to be sent, and tells whether the server accepted. A page that stays open calls this
   * within `save`, which reads the list anew.
   */
  replace(own: readonly Row[], post: (rows: Row[], stored: Answer) => Promise<boolean>): Promise<boolean> {
    return this.send(own, post);
  }
}

/** A record that is edited as a whole. */
export class EditedRecord<Choice, Answer extends ResponseEnvelope<unknown>> extends Edited<
  Choice,
  Answer,
  { value: unknown; isFinal?: boolean }
> {
  constructor({ value, isFinal, show, ...asked }: RecordEditing<Choice, Answer>) {
    super({
      ...asked,
      rows: (answer, choice) => [{ value: value(answer, choice), isFinal: isFinal?.(answer) }],
      show: (_, answer, choice) => show(answer, choice),
      isForm: true,
      id: () => '',
      value: (record) => record.value,
      isChanged: () => true,
      isFinal: (record) => !!record.isFinal,
      over: ({ value }, { isFinal }) => ({ value, isFinal }),
    });
  }

  /**
   * `post` gets what the server has by now, for its ids, and tells whether the server accepted. It isn't asked where the same
   * is there for good. A page that stays open calls this within `save`, which reads the record anew.
   */
  replace(entered: unknown, post: (stored: Answer) => Promise<boolean>): Promise<boolean> {
    return this.send([{ value: entered }], async ([{ isFinal }], stored) =>
      isFinal ? this.alertService.outcome({ dataStatus: true }) : post(stored),
    );
  }
}

const isEmpty = ({ result }: ResponseEnvelope<unknown>) => !Object.keys(result ?? {}).length;

/** Values arrive as 1 or "1", and none as null or an empty text. */
const valueText = (value: unknown) =>
  JSON.stringify(value ?? '', (_, part) => (typeof part === 'object' && part ? part : String(part ?? '').trim()));
