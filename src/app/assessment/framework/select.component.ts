import { Component, input, output } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { UI } from '../../core/ui/ui';

/** A short list to choose from, such as the terms, above what it narrows down. */
@Component({
  selector: 'app-select',
  imports: [UI],
  template: `
    <app-field [label]="label()">
      <app-picker
        codes
        [disabled]="!options().length"
        [options]="options()"
        [ngModel]="value()"
        (changed)="chosen.emit($event)"
      />
    </app-field>
  `,
  styles: `
    :host {
      display: block;
    }
    app-field {
      margin: 0;
    }
  `,
})
export class SelectComponent {
  readonly label = input.required<string>();
  readonly options = input.required<readonly PickerOption[]>();
  readonly value = input<Code>();
  readonly chosen = output<string>();
}
