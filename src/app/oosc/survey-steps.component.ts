import { Component, input, output } from '@angular/core';
import { UI } from '../core/ui/ui';

/** The way to a child who never went to school: first the day check, then, if it found one, the child's form. */
@Component({
  selector: 'app-survey-steps',
  imports: [UI],
  template: `
    <ion-card [class.done]="isChecked()">
      <img src="assets/images/dashboard/oosc.svg" alt="" />
      <h2>Survey Check</h2>
      @if (!isChecked()) {
        <ion-button aria-label="Add" (click)="check.emit()"><ion-icon slot="icon-only" name="add" /></ion-button>
      }
    </ion-card>
    <ion-card>
      <img src="assets/images/dashboard/oosc.svg" alt="" />
      <h2>Never Enrolled Survey Form</h2>
      @if (isChecked()) {
        <ion-button aria-label="Add" (click)="enrol.emit()"><ion-icon slot="icon-only" name="add" /></ion-button>
      }
    </ion-card>
  `,
  styles: `
    ion-card {
      display: flex;
      gap: 14px;
      align-items: center;
      min-height: 76px;
      padding: 12px 16px;
    }
    img {
      width: 44px;
      height: 44px;
    }
    ion-card h2 {
      flex: 1;
      padding: 0;
      color: var(--ion-color-primary);
    }
    ion-button {
      --border-radius: 50%;
      --padding-start: 0;
      --padding-end: 0;
      width: 48px;
      height: 48px;
    }
    .done {
      background: var(--ion-color-success);
    }
    .done h2 {
      color: #fff;
    }
    .done img {
      padding: 4px;
      background: #fff;
      border-radius: 10px;
    }
  `,
})
export class SurveyStepsComponent {
  /** Today's day check has found a child. */
  readonly isChecked = input.required<boolean>();
  readonly check = output();
  readonly enrol = output();
}
