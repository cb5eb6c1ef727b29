import { Component, inject, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Row } from '../../core/http/envelope';
import { MappedSchoolsComponent } from './mapped-schools.component';

/** Whose pupils are to be brought onto the device. */
@Component({
  selector: 'app-sync-petschoollist',
  imports: [MappedSchoolsComponent],
  template: `
    <app-mapped-schools backTo="/tabs/attendance/sync-settings" (picked)="goToPetClasslist($event)" />
  `,
})
export default class SyncPetschoollistPage {
  private readonly nav = inject(NavController);
  private readonly list = viewChild.required(MappedSchoolsComponent);

  ionViewWillEnter() {
    return this.list().checkLocalData();
  }

  protected goToPetClasslist({ AssiSchlId: schoolid, AssiSchlName: schoolname }: Row) {
    return this.nav.navigateForward(['/tabs/sync-petstudentlist'], { queryParams: { schoolid, schoolname } });
  }
}
