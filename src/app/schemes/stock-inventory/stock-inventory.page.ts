import { Component, computed, inject, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { Row, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { SchemeTab, SchemeTabsComponent } from '../scheme-tabs.component';
import { StockEntry, stockSchemes, totalOf, viewOf } from './stock-views';

/** What the school has in stock of each scheme. The department takes no balances yet, so nothing is kept. */
@Component({
  selector: 'app-stock-inventory',
  imports: [UI, SchemeTabsComponent],
  templateUrl: './stock-inventory.page.html',
  styleUrl: './stock-inventory.page.css',
})
export default class StockInventoryPage {
  private readonly ulorService = inject(UlorService);

  protected readonly hasBooks = !sameCode(inject(UserSessionService).ulor_usertype(), 8);
  /** None while the kind of balance is asked for. */
  protected readonly tab = signal<SchemeTab | undefined>(undefined);
  protected readonly scheme = signal('');
  protected readonly view = computed(() => viewOf(this.scheme()));
  /** They stay from one scheme to the next. */
  protected readonly entries = signal<readonly StockEntry[]>(Array(3).fill({ good: '', damage: '' }));
  protected readonly schemes = signal<readonly Row[]>([]);
  protected readonly totalOf = totalOf;

  protected readonly list = new SavedRecord<void, Row>(
    () => this.ulorService.schemesMaster(),
    (file) => this.schemes.set(stockSchemes(file['schemes_master_list'] ?? [])),
  );

  constructor() {
    this.list.read();
  }

  protected pick(tab: SchemeTab) {
    this.tab.set(tab === 'Distribution' ? tab : 'Schemes');
  }

  protected open(scheme: string) {
    this.scheme.set(scheme);
    this.tab.set('Distribution');
  }

  protected enter(place: number, change: Partial<StockEntry>) {
    this.entries.update((entries) => entries.map((entry, i) => (i === place ? { ...entry, ...change } : entry)));
  }

  protected readonly backStep = computed(() => {
    const tab = this.tab();
    return tab && (() => this.tab.set(tab === 'Distribution' ? 'Schemes' : undefined));
  });
}
