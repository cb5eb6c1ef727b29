import { Component, input } from '@angular/core';
import { Code } from '../core/http/envelope';
import { UI } from '../core/ui/ui';

/** Whose leave it is. */
@Component({
  selector: 'app-name-card',
  imports: [UI],
  template: `
    <ion-card>
      <dl class="app-facts pairs">
        <div>
          <dt>Name</dt>
          <dd>{{ name() }}</dd>
        </div>
        <div>
          <dt>User Id</dt>
          <dd>{{ number() }}</dd>
        </div>
      </dl>
    </ion-card>
  `,
  styles: `
    .pairs {
      grid-template-columns: minmax(0, 2fr) minmax(0, 1fr);
    }
  `,
})
export class NameCardComponent {
  readonly name = input.required<Code>();
  readonly number = input.required<Code>();
}
