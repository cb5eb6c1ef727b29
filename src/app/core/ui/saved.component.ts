import { Component, input } from '@angular/core';
import { SavedRecord } from '../http/saved-record';
import { IONIC } from './ionic';
import { RetryComponent } from './retry.component';

/** Its content shows once the record is known; until then the reading, or that it failed. */
@Component({
  selector: 'app-saved',
  imports: [IONIC, RetryComponent],
  template: `
    @if (of().isKnown()) {
      <ng-content />
    } @else if (of().hasFailed()) {
      <app-retry [run]="of().again" />
    } @else if (of().isReading()) {
      <ion-spinner name="crescent" aria-label="Loading" />
    }
  `,
  host: { '[inert]': 'of().isKnown() && !of().isEditable()' },
  styles: `
    :host {
      display: block;
    }
    :host([inert]) {
      opacity: 0.6;
      transition: opacity 0.2s 0.5s;
    }
    ion-spinner {
      display: block;
      margin: 15vh auto;
      color: var(--ion-color-primary);
      animation: app-appear 0.2s 0.4s both;
    }
  `,
})
export class SavedComponent {
  readonly of = input.required<SavedRecord<any, any>>();
}
