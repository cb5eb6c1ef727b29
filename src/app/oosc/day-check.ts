import { AlertService } from '../core/feedback/alert.service';
import { Code, ResponseEnvelope, Row, rowsOf, sameCode } from '../core/http/envelope';

type Answer = Promise<ResponseEnvelope | undefined>;

/**
 * A surveyor's day check makes a row on the server, whose `id` the record of the child found that day carries. It is the
 * first row that wasn't there before.
 */
export class DayCheck {
  /** What was there before a check whose row hasn't been found yet. */
  private before?: readonly Code[];

  constructor(
    private readonly alertService: AlertService,
    private readonly list: () => Answer,
  ) {}

  /**
   * Gives the row; without one the user knows why. After a lost answer the row is looked for first, and only when there
   * is none the check is sent again.
   */
  async save(send: () => Answer): Promise<Row | undefined> {
    const listed = await this.list();
    if (!listed) return void this.alertService.refused(listed);
    const arrived = this.newRow(listed);
    if (arrived) {
      this.alertService.success('Saved successfully');
      return arrived;
    }
    this.before = rowsOf(listed).map(({ id }) => id);
    const answer = await send();
    if (answer && !answer.dataStatus) this.before = undefined;
    if (!this.alertService.outcome(answer)) return undefined;
    const after = await this.list();
    const row = after && this.newRow(after);
    if (!row) this.alertService.refused(after && { message: 'No Data Found' });
    return row;
  }

  private newRow(answer: ResponseEnvelope): Row | undefined {
    const { before } = this;
    const row = before && rowsOf(answer).find(({ id }) => !before.some((known) => sameCode(known, id)));
    if (row) this.before = undefined;
    return row;
  }
}
