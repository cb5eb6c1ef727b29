import { Component, computed, inject, input, signal } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { withQuery } from '../../core/http/address';
import { EditedList } from '../../core/http/edited-record';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import {
  BOOK_RULES,
  isKit,
  isMinority,
  KitBook,
  KitChoice,
  KitList,
  kitRecords,
  receiptName,
  toCount,
} from './kit-records';
import { KitReceiptsService, Submitted } from './kit-receipts.service';

const isCount = (text: string) => /^[0-9]+$/.test(text);

/** How many books, or kits, a class received. */
@Component({
  selector: 'app-tracking-questions',
  imports: [UI],
  templateUrl: './tracking-questions.page.html',
  styles: `
    .form {
      padding: 16px 16px 0;
    }
    h2 {
      margin: 8px 0 12px;
      font-size: 1.0625rem;
      font-weight: 600;
    }
    small {
      color: var(--ion-color-danger);
    }
  `,
})
export default class TrackingQuestionsPage {
  private readonly receipts = inject(KitReceiptsService);
  private readonly alertService = inject(AlertService);
  private readonly leadBack = leadBack();

  readonly session = input<string>();
  readonly sessionId = input<string>('');
  readonly class_studying_id = input<string>('');
  readonly term = input<string>('');
  private readonly choice = (): KitChoice => ({
    class_studying_id: this.class_studying_id(),
    term: this.term(),
    sessionId: this.sessionId(),
    school_id: this.receipts.school(),
  });
  protected readonly isKit = computed(() => isKit({ sessionId: this.sessionId() }));

  protected readonly books = signal<readonly KitBook[]>([]);
  protected readonly groups = computed(() => [
    { heading: '', books: this.books().filter((book) => !isMinority(book)) },
    { heading: 'Minority Language', books: this.books().filter(isMinority) },
  ]);
  protected readonly isCount = isCount;
  protected readonly tried = signal(false);

  protected readonly saved = new EditedList<KitChoice, KitList, KitBook>({
    ...BOOK_RULES,
    name: receiptName,
    // An opening takes what the device has. Right before a save the server tells.
    ask: (choice): Promise<KitList | undefined> =>
      this.saved.isKnown() ? this.receipts.list(choice) : this.receipts.books(choice),
    rows: (list, choice) => toCount(choice, list),
    show: (books) => this.books.set(books),
  });

  protected readonly isUnsaved = () => this.books().some(({ isChanged }) => isChanged);
  protected readonly before = computed(() =>
    withQuery('/tabs/tracking-class', {
      session: this.session(),
      class_studying_id: this.class_studying_id(),
      term: this.term(),
      sessionId: this.sessionId(),
    }),
  );

  readonly ionViewWillEnter = onOpened(this.choice, (choice) => {
    this.tried.set(false);
    return this.saved.read(choice);
  });

  protected enter({ kit_id }: KitBook, typed: unknown) {
    const change = { recive_qty: String(typed ?? ''), isChanged: true };
    this.books.update((books) => books.map((own) => (own.kit_id === kit_id ? { ...own, ...change } : own)));
  }

  protected readonly autoSync = async () => {
    this.tried.set(true);
    if (!this.areCounted(this.books())) return;
    const choice = this.choice();
    const submitted = (await this.receipts.isQueued(choice))
      ? await this.receipts.submit(choice, this.books())
      : await this.send(choice);
    if (submitted === 'failed') return;
    this.books.update((books) => books.map((book) => ({ ...book, isChanged: false })));
    if (submitted === 'kept') return;
    if (submitted === 'overtaken') return this.saved.again();
    if (submitted === 'sent') this.alertService.success('Saved');
    else this.alertService.warning('Offline, Data stored in local!!');
    await this.leadBack(this.before());
  };

  private async send(choice: KitChoice): Promise<Submitted> {
    const isSent = await this.saved.replace(this.books(), async (books, list) => {
      // What wasn't touched here is as the server has it by now.
      return this.areCounted(books) && this.receipts.send(choice, kitRecords(choice, books), list);
    });
    return isSent ? 'sent' : 'failed';
  }

  private areCounted(books: readonly KitBook[]): boolean {
    if (books.every(({ recive_qty }) => isCount(recive_qty))) return true;
    this.books.set(books);
    const isEmpty = this.isKit() && !books[0].recive_qty;
    this.alertService.error(isEmpty ? 'Please fill all the fields' : 'Please enter valid data');
    setTimeout(showFirstGap);
    return false;
  }
}
