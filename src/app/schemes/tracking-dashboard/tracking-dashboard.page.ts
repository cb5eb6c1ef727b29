import { Component, inject } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { KitReceiptsService } from '../tracking-questions/kit-receipts.service';

const tile = (menu: string, image: string, sessionId: number): MenuTile => ({
  menu,
  image: `pelvar-drosket/${image}`,
  url: '/tabs/tracking-class',
  query: { session: menu, sessionId },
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
  protected readonly tiles = [
    tile('SWB', 'StudentWorkBook.svg', 1),
    tile('THB', 'thbicon.svg', 2),
    tile('QV kit', 'QVkittracking.svg', 3),
  ];

  ionViewWillEnter() {
    this.receipts.sendWaiting();
  }
}
