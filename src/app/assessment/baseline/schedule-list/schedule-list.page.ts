import { Component, inject } from '@angular/core';
import { AppEnvironment } from '../../../core/settings/app-environment';
import { UI } from '../../../core/ui/ui';
import { ViewerService } from '../../../core/viewers/viewer.service';

@Component({
  selector: 'app-schedule-list',
  imports: [UI],
  template: `
    <app-page heading="Schedule List" backTo="/tabs/menu">
      <ion-card>
        <ion-item button [detail]="false" lines="none" (click)="open()">
          <ion-label>FA(B) Schedule - Term 2</ion-label>
          <ion-icon slot="end" name="cloud-download" color="primary" />
        </ion-item>
      </ion-card>
    </app-page>
  `,
})
export default class ScheduleListPage {
  private readonly viewer = inject(ViewerService);
  private readonly schedule = `${inject(AppEnvironment).resourceCdnUrl}FA(b)_Term_II_2024_25_Schedule_Class_1_to_5.pdf`;

  protected open() {
    this.viewer.pdf(this.schedule);
  }
}
