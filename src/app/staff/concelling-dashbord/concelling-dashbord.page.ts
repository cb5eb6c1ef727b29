import { Component } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';

/** The hub of the transfer-counselling pages. */
@Component({
  selector: 'app-concelling-dashbord',
  imports: [UI],
  template: `
    <app-page heading="Counselling Dashbord" backTo="/tabs/dashboard">
      <app-tiles [tiles]="tiles" />
    </app-page>
  `,
})
export default class ConcellingDashbordPage {
  protected readonly tiles: MenuTile[] = [
    {
      menu: 'Teacher Transfer',
      image: 'dashboard/teacher_tracking.svg',
      url: '/tabs/teacher-transfer',
      query: { menu: 'Teacher Transfer' },
    },
    {
      menu: 'Mutual Transfer',
      image: 'dashboard/mutual_tracking.svg',
      url: '/tabs/mutual-transfer',
      query: { menu: 'Mutual Transfer' },
    },
  ];
}
