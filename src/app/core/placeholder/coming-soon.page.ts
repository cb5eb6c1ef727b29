import { Component, input } from '@angular/core';
import { UI } from '../ui/ui';

@Component({
  selector: 'app-coming-soon',
  imports: [UI],
  template: `
    <app-page heading="Coming Soon..." back="/tabs/dashboard" [backTo]="back()">
      <p class="app-empty">Coming soon...</p>
    </app-page>
  `,
})
export default class ComingSoonPage {
  /** Where the back arrow always leads; without it, to the page before. */
  readonly back = input<string>();
}
