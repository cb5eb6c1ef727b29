import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, rowsOf } from '../../core/http/envelope';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { sameAddress } from '../../core/ui/same-address';
import { UI } from '../../core/ui/ui';
import { bookRecords, isKit, isMinority, KitBook, KitChoice, kitRecord } from './kit-records';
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
  private readonly network = inject(NetworkService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();
  private readonly isSame = sameAddress();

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
  protected readonly kits = signal('');
  private kitId: Code;
  protected readonly isCount = isCount;
  protected readonly tried = signal(false);
  private isUnsaved = false;
  private isSending = false;
  /** What was asked for, or is sent, for an earlier one doesn't count any more. */
  private opening = {};
  readonly mayLeave = () => this.alertService.mayLeave(this.isUnsaved);

  async ionViewWillEnter() {
    if (this.isSame() && (this.isUnsaved || this.isSending)) return; // it lay under the settings
    await this.load();
  }

  protected readonly load = async () => {
    const choice = this.choice();
    this.tried.set(false);
    this.isUnsaved = false;
    this.isSending = false;
    const opening = (this.opening = {});
    this.state.set('reading');
    this.books.set([]);
    this.kits.set('');
    this.kitId = undefined;
    if (isKit(choice)) return this.loadKit(choice, opening);
    const books = await this.receipts.books(choice);
    if (this.opening !== opening) return;
    this.books.set(books ?? []);
    this.state.set(books ? 'known' : 'failed');
  };

  /** Without network kits can be entered all the same: their record is looked up before it is sent. */
  private async loadKit(choice: KitChoice, opening: object) {
    const [waiting] = await this.receipts.waiting(choice);
    const answer = this.network.isOnline() ? await this.receipts.list(choice) : undefined;
    if (this.opening !== opening) return;
    const [kit] = rowsOf(answer);
    this.kitId = kit?.['id'];
    this.kits.set(waiting?.recive_qty ?? (Number(kit?.['recive_qty']) ? String(kit['recive_qty']) : ''));
    this.state.set(answer || !this.network.isOnline() ? 'known' : 'failed');
  }

  protected enterKits(recive_qty: unknown) {
    this.isUnsaved = true;
    this.kits.set(String(recive_qty ?? ''));
  }

  protected enter({ kit_id }: KitBook, recive_qty: unknown) {
    this.isUnsaved = true;
    const text = String(recive_qty ?? '');
    this.books.update((books) => books.map((own) => (own.kit_id === kit_id ? { ...own, recive_qty: text } : own)));
  }

  protected readonly autoSync = async () => {
    const choice = this.choice();
    const school = this.receipts.school();
    const counts = this.isKit() ? [this.kits()] : this.books().map((book) => book.recive_qty);
    this.tried.set(true);
    if (!counts.every(isCount)) {
      this.alertService.error(this.isKit() && !this.kits() ? 'Please fill all the fields' : 'Please enter valid data');
      setTimeout(showFirstGap);
      return;
    }
    const records = this.isKit()
      ? [kitRecord(choice, school, this.kitId, this.kits())]
      : bookRecords(choice, school, this.books());
    const { opening } = this;
    this.isUnsaved = false; // it is on its way
    this.isSending = true;
    const submitted = await this.receipts.submit(choice, records);
    // A failed one is kept all the same where an older one waited.
    const isLost = submitted === 'failed' && !(await this.receipts.waiting(choice)).length;
    const isOpen = this.opening === opening;
    if (isOpen) [this.isUnsaved, this.isSending] = [isLost, false];
    if (submitted === 'failed') return;
    if (submitted === 'sent') this.alertService.success('Saved');
    else this.alertService.warning('Offline, Data stored in local!!');
    if (isOpen && this.isInView()) await this.goBack();
  };

  protected readonly goBack = () =>
    this.nav.navigateBack(['/tabs/tracking-class'], { queryParams: { session: this.session(), ...this.choice() } });
}
