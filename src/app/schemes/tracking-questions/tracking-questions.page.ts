import { Component, computed, inject, input, signal } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { withQuery } from '../../core/http/address';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { isKit, isMinority, KitBook, KitChoice, kitRecords, seenBooks } from './kit-records';
import { KitReceiptsService } from './kit-receipts.service';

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
  });
  protected readonly isKit = computed(() => isKit(this.choice()));

  protected readonly state = signal<'reading' | 'failed' | 'known'>('reading');
  protected readonly books = signal<KitBook[]>([]);
  protected readonly groups = computed(() => [
    { heading: '', books: this.books().filter((book) => !isMinority(book)) },
    { heading: 'Minority Language', books: this.books().filter(isMinority) },
  ]);
  protected readonly isCount = isCount;
  protected readonly tried = signal(false);
  private readonly seen = seenBooks();
  /** What was asked for an earlier one doesn't count any more. */
  private opening = {};

  protected readonly isUnsaved = () => this.books().some(({ isChanged }) => isChanged);
  protected readonly before = computed(() =>
    withQuery('/tabs/tracking-class', { session: this.session(), ...this.choice() }),
  );

  protected readonly load = async () => {
    const opening = (this.opening = {});
    this.tried.set(false);
    this.state.set('reading');
    this.books.set([]);
    const books = await this.receipts.books(this.choice());
    if (this.opening !== opening) return;
    this.seen.show(books ?? []);
    this.books.set(books ?? []);
    this.state.set(books ? 'known' : 'failed');
  };
  readonly ionViewWillEnter = onOpened(this.choice, this.load);

  protected enter({ kit_id }: KitBook, typed: unknown) {
    const change = { recive_qty: String(typed ?? ''), isChanged: true };
    this.books.update((books) => books.map((own) => (own.kit_id === kit_id ? { ...own, ...change } : own)));
  }

  protected readonly autoSync = async () => {
    const choice = this.choice();
    const { opening } = this;
    this.tried.set(true);
    if (!this.books().every(({ recive_qty }) => isCount(recive_qty))) {
      const isEmpty = this.isKit() && !this.books()[0].recive_qty;
      this.alertService.error(isEmpty ? 'Please fill all the fields' : 'Please enter valid data');
      setTimeout(showFirstGap);
      return;
    }
    const stored = await this.receipts.stored(choice);
    if (!stored) return this.alertService.refused(stored);
    const { rows: books, isOvertaken } = this.seen.beside(stored, this.books());
    if (isOvertaken) {
      this.books.set(books);
      return this.alertService.overtaken();
    }
    const submitted = await this.receipts.submit(choice, kitRecords(choice, this.receipts.school(), books));
    // A failed one is kept all the same where an older one waited.
    const isKept = submitted !== 'failed' || (await this.receipts.waiting(choice)).length > 0;
    const isOpen = this.opening === opening;
    if (isKept && isOpen) this.books.set(books.map((book) => ({ ...book, isChanged: false })));
    if (submitted === 'failed') return;
    if (submitted === 'sent') this.alertService.success('Saved');
    else this.alertService.warning('Offline, Data stored in local!!');
    if (isOpen) await this.leadBack(this.before());
  };
}
