import { Component, input } from '@angular/core';
import { UNREACHED } from '../feedback/alert.service';
import { ActionComponent } from './action.component';
import { Transfers } from './transfers';

/** In place of what could not be loaded. */
@Component({
  selector: 'app-retry',
  imports: [ActionComponent],
  template: `
    <p>{{ text() }}</p>
    <app-action fill="outline" free [run]="run()">Try again</app-action>
  `,
  styles: `
    :host {
      display: block;
      padding: max(10vh, 28px) 24px 32px;
      text-align: center;
    }
    /* Between the fields of a form. */
    :host-context(ion-card-content) {
      padding: 0 0 20px;
    }
    p {
      margin: 0 0 20px;
      font-size: 1.0625rem;
      line-height: 1.4;
      color: var(--app-muted);
    }
  `,
  providers: [Transfers], // it waits for no file of the page
})
export class RetryComponent {
  readonly text = input(UNREACHED);
  readonly run = input.required<() => unknown>();
}
