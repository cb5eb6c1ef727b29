import { Component, inject } from '@angular/core';
import { JsonService } from '../../core/school/json.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { HealthQuestionsService } from '../screening/health-questions.service';

const TILES: readonly MenuTile[] = [
  {
    menu: 'Health Screening',
    image: 'health/health-screening.svg',
    mod1: 71,
    url: '/tabs/health-classlist',
    query: { page: 2, menu: 'Health Screening' },
  },
  {
    menu: 'Other Class Screening',
    image: 'health/other-health.svg',
    mod1: 72,
    url: '/tabs/health-classlist',
    query: { menu: 'Other Class Screening' },
  },
  {
    menu: 'Resources',
    image: 'health/go_outline.svg',
    mod1: 71,
    url: '/tabs/health-resources',
    query: { menu: 'Resources' },
  },
  {
    menu: 'Health & Wellness',
    image: 'dashboard/hw.svg',
    mod1: 71,
    url: '/tabs/shwp-session',
    query: { menu: 'Health & Wellness' },
  },
];

/** The hub of the health pages. In passing it sees to it that what the screening needs is on the device. */
@Component({
  selector: 'app-health-dashboard',
  imports: [UI],
  template: `
    <app-page heading="Health & Well-being" backTo="/tabs/dashboard">
      <app-tiles [tiles]="tiles" />
    </app-page>
  `,
})
export default class HealthDashboardPage {
  private readonly jsonService = inject(JsonService);
  private readonly questions = inject(HealthQuestionsService);

  /** Whoever has no list of modules sees them all. */
  protected readonly tiles = inject(UserSessionService).mod1()
    ? TILES
    : TILES.map((tile) => ({ ...tile, mod1: undefined }));

  async ionViewWillEnter() {
    this.jsonService.listsAreThere();
    if (!(await this.questions.areKept())) this.questions.jsonConverter();
  }
}
