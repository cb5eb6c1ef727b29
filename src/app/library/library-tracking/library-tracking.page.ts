import { Component, computed, inject, signal } from '@angular/core';
import type { BookReceipt, DeliveredBook } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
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
  isSameAnswer,
  newReceipt,
  NO,
  Receipt,
  savedReceipt,
  withDefectives,
  withIdOf,
  withStocks,
  YES,
} from './receipts';

/** What the school has told, or the books to tell of when it hasn't yet. */
type Delivery =
  | { isNew: false; answer: ResponseEnvelope<BookReceipt[]> }
  | { isNew: true; answer: ResponseEnvelope<DeliveredBook[]> };

const linesOf = ({ isNew, answer }: Delivery): readonly Receipt[] =>
  isNew ? rowsOf(answer).map(newReceipt) : rowsOf(answer).map(savedReceipt);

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
  private readonly turns = inject(SaveTurns);
  private readonly leadBack = leadBack();
  private readonly school = inject(UserSessionService).school_id();

  private isNew = false;
  /** As the server has them. */
  private told: readonly Receipt[] = [];
  /** What may have arrived, though nobody has answered. */
  private sent: readonly Receipt[] = [];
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

  protected readonly delivery = new SavedRecord<void, Delivery>(
    async () => {
      const saved = await this.ulorService.LibBookRcvdGetBySchl(this.school);
      if (!saved || saved.dataStatus) return saved && { isNew: false, answer: saved };
      const master = await this.ulorService.LibBookMaster(this.school);
      return master && { isNew: true, answer: master };
    },
    (delivery) => {
      if (!delivery.answer.dataStatus) this.alertService.refused(delivery.answer);
      this.show(delivery);
    },
  );

  protected readonly isUnsaved = () => this.delivery.isKnown() && !isSameAnswer(this.told, this.lines() ?? this.told);
  readonly ionViewWillEnter = onOpened(() => undefined, this.delivery.read);

  private show(delivery: Delivery) {
    this.isNew = delivery.isNew;
    this.told = linesOf(delivery);
    this.lines.set(delivery.answer.dataStatus ? this.told : undefined);
  }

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
    await this.turns.take('library-receipts', () => this.send(lines));
  };

  private async send(lines: readonly Receipt[]) {
    const stored = await this.ulorService.LibBookRcvdGetBySchl(this.school);
    if (!stored) return this.alertService.refused(stored);
    const told = rowsOf(stored).map(savedReceipt);
    const isOwn = [this.isNew ? [] : this.told, this.sent, lines].some((own) => isSameAnswer(told, own));
    if (stored.dataStatus && !isOwn) {
      this.show({ isNew: false, answer: stored });
      return this.alertService.overtaken();
    }
    this.sent = lines;
    const answer = await (this.isNew && !told.length
      ? this.ulorService.LibBookRcvd({ records: lines.map(firstReceipt) })
      : this.ulorService.LibBookRcvdUpdate({ records: lines.map((line) => changedReceipt(withIdOf(line, told))) }));
    if (!this.alertService.outcome(answer)) return;
    if (!(await this.leadBack('/library-tabs/school-dashboard?page=1'))) await this.delivery.again();
  }
}
