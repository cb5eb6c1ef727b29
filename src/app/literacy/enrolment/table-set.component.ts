import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { pictureOf, tableSet } from './table-set';

/** Around a page of the enrolment: gives it the look of its table set. */
@Component({
  selector: 'app-table-set',
  template: '<ng-content />',
  encapsulation: ViewEncapsulation.None,
  styles: `
    app-table-set {
      display: contents;
    }
    app-table-set :is(ion-toolbar, ion-footer) {
      --ion-color-primary: var(--set-ground);
      --ion-color-primary-contrast: var(--set-text);
      --ion-color-primary-shade: var(--set-ground);
      --ion-color-primary-tint: var(--set-ground);
    }
    app-table-set ion-footer {
      background: var(--set-row);
    }
    app-table-set ion-content {
      --background: var(--set-picture, var(--ion-background-color));
    }
    app-table-set .app-table th {
      color: #241c00;
      background: var(--set-head);
    }
    app-table-set .app-table td {
      background: var(--set-row);
      border-color: var(--set-head);
    }
  `,
  host: {
    '[style.--set-text]': 'title() ?? look().text',
    '[style.--set-ground]': 'look().ground',
    '[style.--set-head]': 'look().head',
    '[style.--set-row]': 'look().row',
    '[style.--set-picture]': 'picture()',
  },
})
export class TableSetComponent {
  readonly pageActive = input.required<string | undefined>();
  /** In place of the set's own text colour. */
  readonly title = input<string>();

  protected readonly look = computed(() => tableSet(this.pageActive()).look);
  protected readonly picture = computed(() => {
    const address = pictureOf(this.pageActive());
    return address && `url("${address}") center / cover no-repeat`;
  });
}
