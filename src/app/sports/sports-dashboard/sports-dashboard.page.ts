import { Component } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';

@Component({
  selector: 'app-sports-dashboard',
  imports: [UI],
  template: `
    <app-page heading="Sports Dashboard" backTo="/tabs/dashboard">
      <app-tiles [tiles]="tiles" />
    </app-page>
  `,
})
export default class SportsDashboardPage {
  protected readonly tiles: MenuTile[] = [
    { menu: 'Battery Test', image: 'sports/Battery_Test.svg', url: '/tabs/sports-menus' },
    { menu: 'Registers', image: 'sports/Registers_new.svg', url: '/tabs/coming-soons' },
    { menu: 'Time Table', image: 'sports/Time_table.svg', url: '/tabs/coming-soons' },
    { menu: 'Events', image: 'sports/Events_new.svg', url: '/tabs/coming-soons' },
  ];
}
