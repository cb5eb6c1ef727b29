import { Component, inject, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Row } from '../../core/http/envelope';
import { MappedSchoolsComponent } from './mapped-schools.component';

/** In which school the battery test is held. */
@Component({
  selector: 'app-sync-schoollist',
  imports: [MappedSchoolsComponent],
  template: `
    <app-mapped-schools backTo="/tabs/sports-menus" (picked)="goToPetClasslist($event)" />
  `,
})
export default class SyncSchoollistPage {
  private readonly nav = inject(NavController);
  private readonly list = viewChild.required(MappedSchoolsComponent);

  ionViewWillEnter() {
    return this.list().checkLocalData();
  }

  protected goToPetClasslist({ AssiSchlId: schoolid }: Row) {
    return this.nav.navigateForward(['/tabs/sync-classlist'], { queryParams: { schoolid } });
  }
}
