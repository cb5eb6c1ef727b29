import { Component, input, model, output } from '@angular/core';
import { Code, Row } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';
import { OwnClasses } from './own-classes';

/** A page that asks for one of the sections that the user teaches. */
@Component({
  selector: 'app-own-sections',
  imports: [UI],
  template: `
    <app-class-section
      asGiven
      sectionWord="Sec"
      [backTo]="backTo()"
      [leave]="leave()"
      [rows]="own().rows()"
      [retry]="own().failed() && own().read"
      [(chosen)]="chosen"
      (picked)="picked.emit($event)"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class OwnSectionsComponent {
  readonly own = input.required<OwnClasses>();
  readonly backTo = input<string>();
  /** In place of it: what the back arrow of the classes does. */
  readonly leave = input<() => unknown>();
  /** The class whose sections show. */
  readonly chosen = model<Code>();
  readonly picked = output<Row>();
}
