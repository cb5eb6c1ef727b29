import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../../core/feedback/alert.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { ProfileService } from '../profile/profile.service';
import { SECTIONS } from '../profile/sections';

/** The sections of a staff member's own service record. */
@Component({
  selector: 'app-settings',
  imports: [UI],
  template: `
    <app-page heading="My Profile" backTo="/tabs/e-sr" [person]="teacher_id">
      <ion-button end aria-label="Refresh" (click)="refreshAllList()">
        <ion-icon slot="icon-only" name="refresh" />
      </ion-button>
      <div class="app-choices">
        @for (section of sections; track section.table) {
          <app-choice-row [image]="'leave/' + section.image" (picked)="getTchrinfo($index + 1)">
            {{ section.label }}
          </app-choice-row>
        }
      </div>
    </app-page>
  `,
})
export default class SettingsPage {
  private readonly profile = inject(ProfileService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);

  protected readonly teacher_id = inject(UserSessionService).teacher_id();
  protected readonly sections = SECTIONS;

  protected getTchrinfo(section: number) {
    return this.nav.navigateForward(['/tabs/profile'], { queryParams: { export: section } });
  }

  protected async refreshAllList() {
    await this.profile.askAnew();
    this.alertService.success('Data Refreshed');
  }
}
