import { Component } from '@angular/core';
import { UI } from '../../../core/ui/ui';
import { ADD_LEARNERS, ADD_VOLUNTEERS, LEARNERS_ATTENDANCE, SAVED, VOLUNTEERS_ATTENDANCE } from '../tiles';

const TILES = [ADD_LEARNERS, ADD_VOLUNTEERS, SAVED, LEARNERS_ATTENDANCE, VOLUNTEERS_ATTENDANCE];

/** The way into the adult-literacy scheme. */
@Component({
  selector: 'app-tarvel-omisk-dashboard',
  imports: [UI],
  template: `
    <app-page heading="Menu" backTo="/tabs/dashboard">
      <app-tiles [tiles]="tiles" />
    </app-page>
  `,
})
export default class TarvelOmiskDashboardPage {
  protected readonly tiles = TILES.map((tile) => ({
    ...tile,
    image: tile.image.replace('assets/images/', ''),
    query: { menudata: JSON.stringify(tile) },
  }));
}
