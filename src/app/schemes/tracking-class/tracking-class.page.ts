import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { KitTerm } from '../../core/api/schemes';
import { Code, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { QV_KIT } from '../tracking-questions/kit-records';
import { KitReceiptsService } from '../tracking-questions/kit-receipts.service';

/** The classes that get each kind, by the number that stands for them. */
const CLASSES: Record<string, { label: string; value: string }[] | undefined> = {
  1: ['1', '2', '3', '4', '5'].map((value) => ({ label: value, value })),
  2: [
    { label: '1 , 2 & 3', value: '1' },
    { label: '4 & 5', value: '4' },
  ],
  3: ['4', '5'].map((value) => ({ label: value, value })),
};

/** Asks for the class and the term; a recorded term is green. */
@Component({
  selector: 'app-tracking-class',
  imports: [UI],
  template: `
    <app-page [heading]="session() ?? 'Pelvar Drosket Kit tracking'" backTo="/tabs/tracking-dashboard">
      <h2>Class</h2>
      <div class="cards">
        @for (card of classes(); track card.value) {
          <button type="button" [attr.aria-pressed]="card.value === chosen()" (click)="selectSection(card.value)">
            {{ card.label }}
          </button>
        }
      </div>
      @if (chosen()) {
        <h2>Class {{ chosen() }} - Term</h2>
        <app-saved [of]="list">
          <div class="cards terms">
            @for (row of terms(); track row.term) {
              <button type="button" [class.done]="is(row, 1)" (click)="navigatePage(row.term)">
                Term {{ row.term }}
                @if (is(row, 1)) {
                  <ion-icon name="checkmark" role="img" aria-label="recorded" />
                }
              </button>
            }
          </div>
          @if (!terms().length) {
            <p class="app-empty">No Data Found</p>
          }
        </app-saved>
      }
    </app-page>
  `,
  styleUrl: './tracking-class.page.css',
})
export default class TrackingClassPage {
  private readonly receipts = inject(KitReceiptsService);
  private readonly nav = inject(NavController);

  readonly session = input<string>();
  readonly sessionId = input<string>();
  /** From a receipt, by its arrow. */
  readonly class_studying_id = input<string>();

  protected readonly classes = computed(() => CLASSES[this.sessionId() ?? ''] ?? []);
  protected readonly isKit = computed(() => sameCode(this.sessionId(), QV_KIT));
  /** It stays chosen while a receipt is open. */
  protected readonly chosen = linkedSignal(() => (this.isKit() ? undefined : this.class_studying_id()));
  protected readonly terms = signal<readonly KitTerm[]>([]);
  protected readonly list = new SavedRecord<string, KitTerm[]>(
    (classId) => this.receipts.terms(this.sessionId()!, classId),
    (terms) => this.terms.set(terms.filter((row) => this.is(row, 0) || this.is(row, 1))),
  );

  constructor() {
    onLateSave(() => this.selectbookList());
  }

  ionViewWillEnter() {
    this.receipts.sendWaiting();
    return this.selectbookList();
  }

  protected selectSection(value: string) {
    if (this.isKit()) return this.open(value, '0');
    this.chosen.set(value);
    return this.selectbookList();
  }

  private async selectbookList() {
    const chosen = this.chosen();
    if (chosen) await this.list.read(chosen);
  }

  protected is = (row: KitTerm, status: number) => sameCode(row.status, status);
  protected navigatePage = (term: Code) => this.open(this.chosen()!, term);

  private async open(class_studying_id: string, term: Code) {
    const queryParams = { session: this.session(), class_studying_id, term, sessionId: this.sessionId() };
    await this.nav.navigateForward(['/tabs/tracking-questions'], { queryParams });
  }
}
