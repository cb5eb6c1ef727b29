import { Component, inject, signal } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { PlacesService } from '../places/places.service';
import { surveyorName } from '../surveyor';

/** The way into the surveys of children who are out of school. */
@Component({
  selector: 'app-oosctype',
  imports: [UI],
  template: `
    <app-page heading="Dashboard" backTo="/tabs/dashboard" [person]="person()">
      <app-tiles [tiles]="tiles" [perRow]="1" />
    </app-page>
  `,
})
export default class OosctypePage {
  private readonly session = inject(UserSessionService);
  private readonly places = inject(PlacesService);

  protected readonly person = signal<Code>('');
  protected readonly tiles: readonly MenuTile[] = [
    {
      menu: 'OOSC Survey',
      image: 'dashboard/oosc.svg',
      url: '/tabs/ooscsurvey',
      query: { Id: '1', page: 1 },
    },
    {
      menu: 'Never enrolled student / Migrant students outside common pool',
      image: 'dashboard/oosc.svg',
      url: '/tabs/never-enrolled-stu-list',
      query: { Id: '2', page: 1 },
    },
  ];

  ionViewWillEnter() {
    this.person.set(surveyorName(this.session));
    void this.places.fillMasters();
  }
}
