import { Component, inject } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { KINDS } from '../tracking-questions/kit-records';
import { KitReceiptsService } from '../tracking-questions/kit-receipts.service';

const tile = (sessionId: number, image: string): MenuTile => ({
  menu: KINDS[sessionId],
  image: `pelvar-drosket/${image}`,
  url: '/tabs/tracking-class',
  query: { session: KINDS[sessionId], sessionId },
});

/** The books and kits whose receipt a school confirms. */
@Component({
  selector: 'app-tracking-dashboard',
  imports: [UI],
  template: `
    <app-page heading="Pelvar Drosket Kit tracking" backTo="/tabs/dashboard">
      <app-tiles [tiles]="tiles" />
    </app-page>
  `,
})
export default class TrackingDashboardPage {
  private readonly receipts = inject(KitReceiptsService);
  protected readonly tiles = [tile(1, 'StudentWorkBook.svg'), tile(2, 'thbicon.svg'), tile(3, 'QVkittracking.svg')];

  ionViewWillEnter() {
    this.receipts.sendWaiting();
  }
}
