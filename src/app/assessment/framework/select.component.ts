import { Component, input, output } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { IONIC } from '../../core/ui/ionic';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** A short list to choose from, such as the terms, above what it narrows down. */
@Component({
  selector: 'app-select',
  imports: [IONIC],
  template: `
    <ion-select
      fill="outline"
      interface="popover"
      labelPlacement="stacked"
      [label]="label()"
      [disabled]="!options().length"
      [value]="value()"
      (ionChange)="chosen.emit($event.detail.value)"
    >
      @for (option of options(); track option.value) {
        <ion-select-option [value]="option.value">{{ option.label }}</ion-select-option>
      }
    </ion-select>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class SelectComponent {
  readonly label = input.required<string>();
  readonly options = input.required<readonly PickerOption[]>();
  readonly value = input<Code>();
  readonly chosen = output<string>();
}
