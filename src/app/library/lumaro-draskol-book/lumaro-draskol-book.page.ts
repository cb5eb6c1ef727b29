import { Component, computed, inject, signal } from '@angular/core';
import type { CampaignBookRow } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedList } from '../../core/http/edited-record';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { inSteps } from '../../core/ui/in-steps';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { CountComponent } from '../common/count.component';
import { countIn, isFilled, LINE_RULES, problemIn, StockLine, stockLine, stockRecord } from './stock-lines';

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

  protected readonly list = new EditedList<void, ResponseEnvelope<CampaignBookRow[]>, StockLine>({
    ...LINE_RULES,
    name: () => 'campaign-stock',
    ask: () => this.ulorService.LDBookList({ SchlId: this.school }),
    rows: (answer) => rowsOf(answer).map(stockLine),
    show: (lines) => this.lines.set(lines),
  });

  protected readonly isUnsaved = () => this.list.isKnown() && this.lines().some(LINE_RULES.isChanged);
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
    if (!this.isReady()) return;
    const isSaved = await this.list.replace(this.lines(), async (lines) => {
      this.lines.set(lines); // with the limits that hold by now
      if (!this.isReady()) return false;
      const records = lines
        .filter(isFilled)
        .map((line) => stockRecord(line, this.school, this.session.ulor_username()));
      return this.alertService.outcome(await this.ulorService.LDBookStockListStore({ records }));
    });
    if (isSaved && !(await this.leadBack('/library-tabs/school-dashboard?page=1'))) await this.list.again();
  };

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
