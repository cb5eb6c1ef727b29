import { Component, computed, input } from '@angular/core';
import type { Observation } from '../api/forms';
import { Code } from '../http/envelope';
import { DialogComponent } from '../ui/dialog.component';

@Component({
  selector: 'app-observation-model',
  imports: [DialogComponent],
  template: `
    <app-dialog [heading]="'Observation of ' + (tech()?.class_observed ?? '')">
      @for (group of groups(); track group.heading) {
        <fieldset>
          <legend>{{ group.heading }}</legend>
          @for (text of group.texts; track $index) {
            <p>{{ $index + 1 }}. {{ text }}</p>
          }
        </fieldset>
      }
    </app-dialog>
  `,
  styles: `
    fieldset {
      margin: 16px;
      padding: 8px 16px;
      background: #fff;
      border: 1px solid #c6d3de;
      border-radius: var(--app-radius);
    }
    legend {
      padding: 0 8px;
      font-weight: 500;
      color: var(--ion-color-primary);
    }
    p {
      margin: 8px 0;
    }
  `,
})
export default class ObservationModelPage {
  readonly item = input<Observation>();
  /** The tapped row of the observation list. */
  readonly tech = input<{ class_observed?: Code }>();

  protected readonly groups = computed(() => [
    { heading: 'Strength', texts: this.item()?.strength ?? [] },
    { heading: 'Improvment', texts: this.item()?.improvement ?? [] },
  ]);
}
