import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { detailsIn, TeacherDetails, TeacherDetailsService } from '../teacher-details.service';

const MAIN: readonly MenuTile[] = [
  { menu: 'My Profile', mod1: 42, image: 'leave/profile.svg', url: '/tabs/settings' },
  { menu: 'Leave Management', mod1: 42, image: 'leave/Leave Management.svg' },
];

const LEAVE: readonly MenuTile[] = [
  { menu: 'My Leaves', mod1: 43, image: 'leave/myleaves.svg', url: '/tabs/leave' },
  { menu: 'Apply Leaves', mod1: 43, image: 'leave/applyleaves.svg', url: '/tabs/leave' },
  { menu: 'View Leaves History', mod1: 43, image: 'leave/viewleaves.svg', url: '/tabs/leavehistory' },
  { menu: 'Leave Sanction', mod1: 44, image: 'leave/leaveapproval.svg', url: '/tabs/leave-approval-list' },
  { menu: 'Know Your Leaves', mod1: 43, image: 'leave/knowyourleaves.svg', url: '/tabs/know-your-leaves' },
];

/** The hub of the staff services: the profile and, one level below, all about leave. */
@Component({
  selector: 'app-e-sr',
  imports: [UI],
  template: `
    <app-page heading="e-Profile" backTo="/tabs/dashboard" [person]="teacher_id" [backStep]="toMain()">
      <app-tiles [perRow]="2" [tiles]="tiles()" />
      <footer><img src="assets/images/leave/bg.svg" alt="" /></footer>
    </app-page>
  `,
  styles: `
    footer img {
      display: block;
      width: 100%;
    }
  `,
})
export default class ESRPage {
  private readonly teachers = inject(TeacherDetailsService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);

  /** 2 opens the leave tiles at once. */
  readonly page = input<string>();

  protected readonly teacher_id = this.session.teacher_id();
  private readonly profileOnly = this.teachers.hasProfileOnly();
  protected readonly leave_dash = linkedSignal(() => sameCode(this.page(), 2));
  protected readonly toMain = computed(() => (this.leave_dash() ? () => this.leave_dash.set(false) : undefined));

  private readonly details = signal<TeacherDetails>({});
  protected readonly tiles = computed(() => this.getMenuList(this.leave_dash() ? LEAVE : MAIN));

  async ionViewWillEnter() {
    const answer = await this.teachers.ask();
    if (answer?.dataStatus) this.details.update((details) => ({ ...details, ...detailsIn(answer) }));
    else this.alertService.refused(answer && { message: 'Something went wrong' });
  }

  private getMenuList(menu: readonly MenuTile[]): MenuTile[] {
    const query = { from_page: 'e-sr', ...this.details() };
    return (this.profileOnly && menu === MAIN ? MAIN.slice(0, 1) : menu).map((tile) => ({
      ...tile,
      mod1: this.session.mod1() ? tile.mod1 : undefined, // without a module list all tiles show
      query: { menu: tile.menu, ...query },
      action: tile.url ? undefined : () => this.leave_dash.set(true),
    }));
  }
}
