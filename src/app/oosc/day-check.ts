import { inject } from '@angular/core';
import { AlertService } from '../core/feedback/alert.service';
import { Code, ResponseEnvelope, Row, rowsOf, sameCode } from '../core/http/envelope';
import { UnansweredService } from '../core/http/unanswered.service';
import { today } from '../core/ui/day';

/** Another phone with the same login was quicker. */
export const TAKEN = 'Another phone has entered a child for this Survey Check. Please do the check again.';

interface DayChecks<T> {
  /** The name by which one without an answer is remembered. */
  kind: string;
  /** The surveyor's, the newest first. */
  list(): Promise<ResponseEnvelope<Row[]> | undefined>;
  send(record: T): Promise<ResponseEnvelope | undefined>;
  /** The fields that tell one check from another. */
  answers: readonly (keyof T & string)[];
  /** Of these, whether a child was found. */
  found: keyof T & string;
  /** The name of the child that a row has once it is complete. */
  child: string;
}

/**
 * A surveyor's day check makes a row on the server, whose `id` the record of the child found that day carries. A page's
 * field.
 */
export class DayCheck<T extends object> {
  private readonly alertService = inject(AlertService);
  private readonly unanswered = inject(UnansweredService);
  /** The check that was accepted last, until its row has been read, and the rows before it. */
  private accepted?: { answers: Row; before: readonly string[] };

  constructor(private readonly how: DayChecks<T>) {}

  /** Tells the row for the child, if one was found. Nothing until the check is saved and that is known: the user has been told. */
  async save(record: T): Promise<{ row: Code } | undefined> {
    const answers: Row = Object.fromEntries(this.how.answers.map((name) => [name, record[name]]));
    const isAccepted = JSON.stringify(answers) === JSON.stringify(this.accepted?.answers);
    if (!isAccepted && !(await this.send(record, answers))) return undefined;
    const { before } = this.accepted!;
    const hasFound = sameCode(answers[this.how.found], 1);
    const listed = hasFound ? await this.how.list() : undefined;
    if (hasFound && !listed) return void this.alertService.refused(listed);
    this.accepted = undefined;
    const free = rowsOf(listed).filter((row) => !before.includes(String(row['id'])) && !row[this.how.child]);
    const own = free.find((row) => this.isOf(row, answers)) ?? free.find((row) => sameCode(row[this.how.found], 1));
    if (hasFound && !own) this.alertService.error('No Data Found');
    return { row: own?.['id'] };
  }

  private async send(record: T, answers: Row): Promise<boolean> {
    const { kind, list, send } = this.how;
    let before = (await this.unanswered.sent<{ before: string[] }>(kind))?.before;
    const answer = await this.unanswered.add<Row>(
      kind,
      { ...answers, day: today() },
      {
        rows: async () => {
          const listed = await list();
          before ??= rowsOf(listed).map(({ id }) => String(id));
          return listed && rowsOf(listed);
        },
        id: 'id',
        isSent: (row, sent) => this.isOf(row, sent),
        post: () => send(record),
      },
    );
    if (!this.alertService.outcome(answer)) return false;
    // They weren't read when the same check was still on its way, from a page that was left.
    this.accepted = { answers, before: before ?? [] };
    return true;
  }

  /** As far as the row tells: it may lack an answer, or have the name that belongs to a code. */
  private isOf(row: Row, answers: Row): boolean {
    const isSame = (name: string) => sameCode(row[name], '') || sameCode(row[name], answers[name]);
    const isNamed = (name: string) => isCode(answers[name]) && !isCode(row[name]);
    return !row[this.how.child] && this.how.answers.every((name) => isSame(name) || isNamed(name));
  }
}

const isCode = (value: unknown) => /^\d+$/.test(String(value));
