import { Component, computed, input } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { EVENTS, sectionName } from '../battery-test/events';

/** The events of the battery test, for the section that was chosen. */
@Component({
  selector: 'app-sports-games',
  imports: [UI],
  template: `
    <app-page
      heading="PET Sports"
      [under]="sectionName(class(), section())"
      [backTo]="'/tabs/sync-classlist?schoolid=' + (mappedSchoolid() ?? '')"
    >
      <app-tiles [tiles]="tiles()" />
    </app-page>
  `,
})
export default class SportsGamesPage {
  readonly class = input<string>();
  readonly section = input<string>();
  readonly mappedSchoolid = input<string>();

  protected readonly sectionName = sectionName;
  protected readonly tiles = computed(() =>
    EVENTS.map(({ id, menu, image }): MenuTile => ({
      menu,
      image,
      url: '/tabs/sports-newstudents',
      // The next page spells the school with a capital I.
      query: { class: this.class(), section: this.section(), mappedSchoolId: this.mappedSchoolid(), id, menu },
    })),
  );
}
