import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { MappedSchool } from '../../core/api/sports';
import { UI } from '../../core/ui/ui';
import { MappedSchoolsOnline } from '../mapped-sections/mapped-schools-online';

/** How far the battery test has got: asks for the school. */
@Component({
  selector: 'app-sports-schoollist',
  imports: [UI],
  template: `
    <app-page heading="Schools List" backTo="/tabs/sports-menus">
      <app-saved [of]="schools.list">
        <div class="app-choices">
          @for (school of schools.rows(); track $index) {
            <app-choice-row image="sports/School_outline.svg" (picked)="onStatus(school)">
              {{ school.AssiSchlName }}
            </app-choice-row>
          } @empty {
            <p class="app-empty">No Data Found</p>
          }
        </div>
      </app-saved>
    </app-page>
  `,
})
export default class SportsSchoollistPage {
  private readonly nav = inject(NavController);
  protected readonly schools = new MappedSchoolsOnline();

  ionViewWillEnter() {
    return this.schools.list.read();
  }

  protected onStatus({ AssiSchlId, AssiSchlName }: MappedSchool) {
    return this.nav.navigateForward(['/tabs/sports-status'], { queryParams: { AssiSchlId, AssiSchlName } });
  }
}
