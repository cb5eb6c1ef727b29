import { Component, computed, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { MappedSchool } from '../../core/api/sports';
import { mappedPieces, mappedSection } from '../../core/school/mapped-section';
import { UI } from '../../core/ui/ui';
import { MappedSchoolsOnline } from './mapped-schools-online';

/** The teacher's sections as the server has them, school by school. */
@Component({
  selector: 'app-sports-classlist',
  imports: [UI],
  template: `
    <app-page heading="PET Schools & Class List" backTo="/tabs/sports-menus">
      <app-saved [of]="schools.list">
        @for (block of blocks(); track $index) {
          <h2 class="app-heading">{{ block.school.AssiSchlName }}</h2>
          <div class="cards">
            @for (piece of block.pieces; track $index) {
              <button type="button" class="ion-activatable" (click)="classSelected(piece, block.school)">
                {{ piece }}
                <ion-ripple-effect />
              </button>
            }
          </div>
        } @empty {
          <p class="app-empty">No Data Found</p>
        }
      </app-saved>
    </app-page>
  `,
  styles: `
    .cards {
      display: grid;
      grid-template-columns: repeat(3, minmax(0, 1fr));
      gap: 12px;
      padding: 0 12px;
    }
    button {
      position: relative;
      min-height: 60px;
      padding: 8px 4px;
      overflow: hidden;
      font-size: 1rem;
      font-weight: 500;
      line-height: 1.25;
      overflow-wrap: anywhere;
      color: var(--ion-color-primary);
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
  `,
})
export default class SportsClasslistPage {
  private readonly nav = inject(NavController);
  protected readonly schools = new MappedSchoolsOnline();
  protected readonly blocks = computed(() =>
    this.schools.rows().map((school) => ({ school, pieces: mappedPieces(school.MapedClsSec) })),
  );

  ionViewWillEnter() {
    return this.schools.list.read();
  }

  protected classSelected(piece: string, { AssiSchlId: mappedSchoolid }: MappedSchool) {
    const { classId, section } = mappedSection(piece);
    const queryParams = { class: classId, section, mappedSchoolid };
    return this.nav.navigateForward(['/tabs/sports-games'], { queryParams });
  }
}
