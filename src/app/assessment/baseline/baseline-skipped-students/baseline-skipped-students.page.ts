import { Component } from '@angular/core';
import { UI } from '../../../core/ui/ui';

/** The frame of a form without pupils yet; reasons for skipping are given while assessing. */
@Component({
  selector: 'app-baseline-skipped-students',
  imports: [UI],
  template: `
    <app-page heading="ASSESSMENT">
      <ion-icon start name="menu" />
      <ion-card>
        <ion-card-content>Select the reasons for not assessing the following students</ion-card-content>
      </ion-card>
      <ion-footer>
        <ion-button expand="block">SUBMIT</ion-button>
      </ion-footer>
    </app-page>
  `,
})
export default class BaselineSkippedStudentsPage {}
