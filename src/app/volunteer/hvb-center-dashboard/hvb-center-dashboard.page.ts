/*
 * Shows the menu of the volunteer scheme as tiles that lead to its pages. The fixed list gets the
 * same mod1 on each tile before it goes to app-tiles.
 */
import { Component, inject } from '@angular/core';
import { UserSessionService } from '../../core/session/user-session.service';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';

/**
 * The module number that the tiles carry when the session has a list of modules.
 */
const MODULE = 29;

/**
 * Each url has to match a route of the app.
 */
const TILES: readonly MenuTile[] = [
  { menu: 'HVB Center Support', image: 'dashboard/inspection.svg', url: '/tabs/teacher/volunteer-search' },
  { menu: 'HVB Center Support Details', image: 'hvb/my-inspections.svg', url: '/tabs/my-inspections2' },
  { menu: 'HVB Volunteer Bank Details', image: 'hvb/VolunteerBankdetails.svg', url: '/tabs/volunteer-bank-edit' },
  { menu: 'HVB Student Attendance', image: 'hvb/hvb-timeline/timeline.svg', url: '/tabs/hvb-timeline-images' },
  {
    menu: 'Unmarked Attendance',
    image: 'hvb/hvb-timeline/nonMarkedAttendnce.svg',
    url: '/tabs/hvb-notmarked-attendence',
  },
  {
    menu: 'HVB Center Evaluation',
    image: 'dashboard/Volunteer-Performance.svg',
    url: '/tabs/volunteer-performance-rubic',
  },
  { menu: 'Lead Volunteer Selection', image: 'dashboard/Volunteer_Lead.svg', url: '/tabs/league-volunteer-selection' },
];

/** The pages of the volunteer scheme. */
@Component({
  selector: 'app-hvb-center-dashboard',
  imports: [UI],
  template: `
    <app-page heading="HVB Center Dashboard" backTo="/tabs/dashboard">
      <app-tiles [tiles]="tiles" />
    </app-page>
  `,
})
export default class HvbCenterDashboardPage {
  /** Who has no list of modules sees them all. */
  private readonly mod1 = inject(UserSessionService).mod1() ? MODULE : undefined;
  /**
   * Copies the tiles, so that the shared constant stays as it is. Fields are initialised in order,
   * so this one has to stand below mod1, which is read once when the page is created.
   */
  protected readonly tiles = TILES.map((tile) => ({ ...tile, mod1: this.mod1 }));
}
