import { Component, computed, inject, input, resource } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { sectionName } from '../../core/school/class-label';
import { EVENTS } from '../battery-test/events';
import { TestResultsService } from '../battery-test/test-results.service';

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
      @if (unsent(); as names) {
        <p>Kept on this phone, not sent yet: {{ names }}</p>
      }
    </app-page>
  `,
  styles: `
    p {
      padding: 0 16px;
      line-height: 1.4;
    }
  `,
})
export default class SportsGamesPage {
  private readonly results = inject(TestResultsService);

  readonly class = input<string>();
  readonly section = input<string>();
  readonly mappedSchoolid = input<string>();

  private readonly unsentIds = resource({
    params: () => ({
      classId: this.class() ?? '',
      section: this.section() ?? '',
      school: this.mappedSchoolid() ?? '',
      changes: this.results.changes(),
    }),
    loader: ({ params }) => this.results.unsent(params),
  });
  /** Events that still have to be saved. */
  protected readonly unsent = computed(() => {
    const ids = this.unsentIds.value() ?? [];
    return EVENTS.filter(({ id }) => ids.includes(id))
      .map(({ menu }) => menu)
      .join(', ');
  });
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
