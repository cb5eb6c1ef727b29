import { Component } from '@angular/core';
import { UI } from '../../../core/ui/ui';

/** For learners to be assigned to volunteer teachers one day: so far it shows samples and does nothing. */
@Component({
  selector: 'app-mapping',
  imports: [UI],
  template: `
    <app-page heading="Learners - Volunteer Teachers Mapping" backTo="/tabs/enrollment">
      @for (label of ['School', 'Volunteer Teachers']; track label) {
        <ion-card>
          <ion-card-content>
            {{ label }}
            <b aria-hidden="true">*</b>
          </ion-card-content>
        </ion-card>
      }
      <ul class="app-lines">
        @for (row of list; track row.testID) {
          <li>
            <ion-checkbox justify="space-between" [checked]="row.checked">{{ row.testName }}</ion-checkbox>
          </li>
        }
      </ul>
      <ion-footer>
        <ion-button expand="block" (click)="onAssignedVol()">
          <ion-icon slot="start" name="checkmark" />
          Assign
        </ion-button>
      </ion-footer>
    </app-page>
  `,
  styles: `
    li {
      padding: 0 16px;
    }
    ion-checkbox {
      width: 100%;
      padding-block: 14px;
    }
  `,
})
export default class MappingPage {
  protected readonly list = [
    { testID: 1, testName: ' test1', checked: true },
    { testID: 2, testName: ' test2', checked: false },
    { testID: 3, testName: 'dgdfgd', checked: false },
    { testID: 4, testName: 'UricAcid', checked: false },
  ];

  protected onAssignedVol() {
    // There is nothing to assign yet.
  }
}
