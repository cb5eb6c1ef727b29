import { Component, computed, inject, input, signal } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { withQuery } from '../../core/http/address';
import { SavedRecord } from '../../core/http/saved-record';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { isKit, isMinority, KitBook, KitChoice } from './kit-records';
import { KitReceiptsService } from './kit-receipts.service';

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
  private readonly isInView = inView();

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
  protected readonly isEmpty = ({ recive_qty, isUncounted }: KitBook) => !recive_qty || !!isUncounted;
  protected readonly isCount = (book: KitBook) => !this.isEmpty(book) && /^[0-9]+$/.test(book.recive_qty);
  protected readonly tried = signal(false);

  protected readonly isUnsaved = signal(false);
  protected readonly saved = new SavedRecord<KitChoice, KitBook[]>(
    (choice) => this.receipts.books(choice),
    (books) => this.books.set(books),
  );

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
    this.isUnsaved.set(false);
    return this.saved.read(choice);
  });

  protected enter(book: KitBook, typed: unknown) {
    this.change(book, { recive_qty: String(typed ?? ''), isUncounted: false });
    this.isUnsaved.set(true);
  }

  protected change({ kit_id }: KitBook, change: Partial<KitBook>) {
    this.books.update((books) => books.map((own) => (own.kit_id === kit_id ? { ...own, ...change } : own)));
  }

  protected readonly autoSync = async () => {
    this.tried.set(true);
    if (!this.books().every(this.isCount)) {
      const isLeftOut = this.isKit() && this.isEmpty(this.books()[0]);
      this.alertService.error(isLeftOut ? 'Please fill all the fields' : 'Please enter valid data');
      setTimeout(showFirstGap);
      return;
    }
    const submitted = await this.receipts.submit(this.choice(), this.books(), this.isInView);
    if (submitted === 'failed') return;
    this.isUnsaved.set(false);
    if (submitted === 'kept') return;
    if (submitted === 'overtaken') return this.saved.again();
    if (submitted === 'sent') this.alertService.success('Saved');
    else this.alertService.warning('Offline, Data stored in local!!');
    await this.leadBack(this.before());
  };
}
