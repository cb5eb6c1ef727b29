import { Component, computed, inject, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { rowsOf } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { inSteps } from '../../core/ui/in-steps';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { CountComponent } from '../common/count.component';
import { countIn, isFilled, problemIn, StockLine, stockLine, stockRecord, withTyped } from './stock-lines';

/** How many copies of each book of the reading campaign the school has received. */
@Component({
  selector: 'app-lumaro-draskol-book',
  imports: [UI, CountComponent],
  templateUrl: './lumaro-draskol-book.page.html',
  styles: `
    table {
      margin-top: 12px;
    }
    td:last-child {
      width: 88px;
    }
    app-count {
      width: 80px;
    }
  `,
})
export default class LumaroDraskolBookPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly turns = inject(SaveTurns);
  private readonly leadBack = leadBack();
  private readonly school = this.session.school_id();

  protected readonly lines = signal<readonly StockLine[]>([]);
  protected readonly submitted = signal(false);
  protected readonly rows = computed(() =>
    this.lines().map((line) => {
      const problem = problemIn(line);
      const isWrong = !!problem && (problem !== 'required' || this.submitted());
      const take = (typed: string) => this.enter(line, typed);
      return { ...line, name: String(line.name ?? ''), count: countIn(line), problem, isWrong, take };
    }),
  );

  protected readonly drawn = inSteps(this.rows);

  protected readonly list = new SavedRecord(
    () => this.ulorService.LDBookList({ SchlId: this.school }),
    (answer) => this.lines.set(rowsOf(answer).map(stockLine)),
  );

  protected readonly isUnsaved = () => this.list.isKnown() && countTyped(this.lines()) > 0;
  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => {
      this.submitted.set(false);
      return this.list.read();
    },
  );

  /** Gives what the field shows then. */
  private enter({ book }: StockLine, typed: string): string {
    this.lines.update((lines) => lines.map((line) => (line.book === book ? { ...line, typed } : line)));
    return typed;
  }

  protected readonly submit = async () => {
    if (this.isReady()) await this.turns.take('campaign-stock', () => this.send());
  };

  private async send() {
    const stored = await this.list.stored();
    if (!stored) return this.alertService.refused(stored);
    if (stored.dataStatus) {
      const shown = this.lines();
      this.lines.set(withTyped(rowsOf(stored).map(stockLine), shown));
      const isOvertaken = countTyped(this.lines()) < countTyped(shown);
      if (isOvertaken) return this.alertService.overtaken();
      if (!this.isReady()) return;
    }

    const records = this.lines()
      .filter(isFilled)
      .map((line) => stockRecord(line, this.school, this.session.ulor_username()));
    this.lines.update((lines) => lines.map((line) => ({ ...line, sent: line.typed })));
    const answer = await this.ulorService.LDBookStockListStore({ records });
    if (!this.alertService.outcome(answer)) return;
    if (!(await this.leadBack('/library-tabs/school-dashboard?page=1'))) await this.list.again();
  }

  private isReady(): boolean {
    const isSound = !this.lines().some(problemIn);
    this.submitted.set(!isSound);
    if (!isSound) {
      this.alertService.error('Field is Required');
      showFirstGap();
    } else if (!this.lines().some(isFilled)) {
      this.alertService.error('Please fill minimum one books');
      return false;
    }
    return isSound;
  }
}

const countTyped = (lines: readonly StockLine[]) => lines.filter(({ typed }) => typed !== undefined).length;
