import { Component, input } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { UI } from '../../core/ui/ui';
import { CrcCardComponent } from './crc-card.component';

/** Three questions or challenges, all to be filled in. */
@Component({
  selector: 'app-three-texts',
  imports: [UI, CrcCardComponent],
  template: `
    <app-crc-card [heading]="heading()" [time]="time()">
      <p>Maximum Character Limit 200</p>
      <ng-container [formGroup]="form()">
        @for (n of [1, 2, 3]; track n) {
          <app-field message="Field is required" [label]="label() + ' ' + n">
            <ion-textarea autoGrow [formControlName]="name() + n" [rows]="3" [maxlength]="200" />
          </app-field>
        }
      </ng-container>
      <p>
        <b>Note:</b>
        {{ note() }}
      </p>
    </app-crc-card>
  `,
  styles: `
    p {
      margin: 0 0 16px;
      color: var(--app-muted);
    }
    b {
      color: var(--ion-color-danger);
    }
  `,
})
export class ThreeTextsComponent {
  readonly form = input.required<FormGroup>();
  /** Of the controls, without their number. */
  readonly name = input.required<string>();
  readonly heading = input.required<string>();
  readonly time = input.required<string>();
  readonly label = input.required<string>();
  readonly note = input('All the three questions are mandatory');
}
