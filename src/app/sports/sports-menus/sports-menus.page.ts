import { Component } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';

@Component({
  selector: 'app-sports-menus',
  imports: [UI],
  template: `
    <app-page heading="Battery Test" backTo="/tabs/sports-dashboard">
      <app-tiles [tiles]="tiles" />
    </app-page>
  `,
})
export default class SportsMenusPage {
  protected readonly tiles: MenuTile[] = [
    { menu: 'My Schools', image: 'sports/School.svg', url: '/tabs/sync-schoollist' },
    { menu: 'Circulars', image: 'sports/Circulars.svg', url: '/tabs/coming-soons' },
    { menu: 'Status', image: 'sports/Status.svg', url: '/tabs/sports-schoollist' },
  ];
}
