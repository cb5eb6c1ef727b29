import { Component, computed, inject, signal } from '@angular/core';
import type { BookReceipt, DeliveredBook } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedList } from '../../core/http/edited-record';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { leadBack } from '../../core/ui/lead-back';
import { showFirstGap } from '../../core/ui/first-gap';
import { inSteps } from '../../core/ui/in-steps';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import {
  changedReceipt,
  firstReceipt,
  isAnswered,
  newReceipt,
  NO,
  Receipt,
  RECEIPT_RULES,
  savedReceipt,
  withDefectives,
  withStocks,
  YES,
} from './receipts';

/** What the school has told. When it hasn't yet, the books to tell of. */
interface Delivery extends ResponseEnvelope<BookReceipt[]> {
  master?: ResponseEnvelope<DeliveredBook[]>;
}

/** Whether the library books that the department sent have arrived, and arrived whole. */
@Component({
  selector: 'app-library-tracking',
  imports: [UI],
  templateUrl: './library-tracking.page.html',
  styleUrl: './library-tracking.page.css',
})
export default class LibraryTrackingPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly leadBack = leadBack();
  private readonly school = inject(UserSessionService).school_id();

  /** Undefined when there is nothing to tell of. */
  protected readonly lines = signal<readonly Receipt[] | undefined>(undefined);
  protected readonly rows = computed(() =>
    this.lines()?.map((line) => ({
      ...line,
      name: String(line.BookTittle ?? ''),
      isReceived: line.Stocks === YES,
      isDamaged: line.Defectives === YES,
      isLocked: line.Stocks === NO,
      isMissing: !isAnswered(line),
    })),
  );

  protected readonly drawn = inSteps(() => this.rows() ?? []);

  protected readonly delivery = new EditedList<void, Delivery, Receipt>({
    ...RECEIPT_RULES,
    name: () => 'library-receipts',
    ask: async () => {
      const saved = await this.ulorService.LibBookRcvdGetBySchl(this.school);
      if (!saved || saved.dataStatus) return saved;
      const master = await this.ulorService.LibBookMaster(this.school);
      return master && { ...saved, master };
    },
    rows: ({ master, ...saved }) => (master ? rowsOf(master).map(newReceipt) : rowsOf(saved).map(savedReceipt)),
    show: (lines, { master }) => {
      const isRefused = master && !master.dataStatus;
      if (isRefused) this.alertService.refused(master);
      this.lines.set(isRefused ? undefined : lines);
    },
  });

  protected readonly isUnsaved = () => this.delivery.isKnown() && !!this.lines()?.some(RECEIPT_RULES.isChanged);
  readonly ionViewWillEnter = onOpened(() => undefined, this.delivery.read);

  protected getBookStocks(place: number) {
    this.change(place, withStocks);
  }

  protected getBookDefectives(place: number) {
    this.change(place, withDefectives);
  }

  private change(place: number, answer: (line: Receipt) => Receipt) {
    this.lines.update((lines) => lines?.map((line, i) => (i === place ? answer(line) : line)));
  }

  protected readonly onSubmit = async () => {
    const lines = this.lines() ?? [];
    if (!lines.every(isAnswered)) {
      this.alertService.error('Please Fill Book Data');
      showFirstGap();
      return;
    }
    const isSaved = await this.delivery.replace(lines, async (lines, { master }) =>
      this.alertService.outcome(await this.send(lines, master)),
    );
    if (isSaved && !(await this.leadBack('/library-tabs/school-dashboard?page=1'))) await this.delivery.again();
  };

  private send(lines: readonly Receipt[], master: Delivery['master']): Promise<ResponseEnvelope | undefined> {
    if (!master) return this.ulorService.LibBookRcvdUpdate({ records: lines.map(changedReceipt) });
    if (!master.dataStatus) return Promise.resolve(master); // it has refused both lists, not only the one that may be empty
    return this.ulorService.LibBookRcvd({ records: lines.map(firstReceipt) });
  }
}
