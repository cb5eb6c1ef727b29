import { Component, inject, signal } from '@angular/core';
import type { CampaignMessage } from '../../core/api/library';
import { AlertService } from '../../core/feedback/alert.service';
import { SavedRecord } from '../../core/http/saved-record';
import { UI } from '../../core/ui/ui';
import { CampaignListsService } from '../campaign/campaign-lists.service';

/** The entry to the reading campaign, with the department's note. */
@Component({
  selector: 'app-lumero-dashboard',
  imports: [UI],
  template: `
    <app-page heading="Lumero Draskel" backTo="/tabs/dashboard">
      <app-icon-action end name="Refresh" icon="refresh" free [run]="refresh" />
      <app-tiles [tiles]="tiles" />
      <app-saved [of]="file">
        <p class="app-note">
          <b>Note:</b>
          {{ message() }}
        </p>
      </app-saved>
    </app-page>
  `,
  styles: `
    p {
      font-size: 1rem;
      line-height: 1.5;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }
    b {
      color: var(--ion-color-danger);
    }
  `,
})
export default class LumeroDashboardPage {
  private readonly lists = inject(CampaignListsService);
  private readonly alertService = inject(AlertService);

  protected readonly tiles = [
    { menu: 'Student Status', image: 'dashboard/SCHEMES.svg', url: '/tabs/student-status' },
    { menu: 'Termly Update Status', image: 'dashboard/teacher-attendance.svg', url: '/tabs/term-update-status' },
  ];
  protected readonly message = signal<string | undefined>('');
  protected readonly file = new SavedRecord<void, CampaignMessage>(
    () => this.lists.message(),
    ({ message }) => this.message.set(message),
  );

  ionViewWillEnter() {
    return this.file.read();
  }

  protected readonly refresh = async () => {
    if (await this.lists.fetchMessage()) await this.file.read();
    else this.alertService.refused(undefined);
  };
}
