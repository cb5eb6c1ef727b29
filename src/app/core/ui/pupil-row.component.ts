import { Component, input } from '@angular/core';
import { Code } from '../http/envelope';

/** A row of an `app-table`: the pupil's name, the number below it and the status. More cells follow as content. */
@Component({
  selector: 'tr[app-pupil]',
  template: `
    @if (place() !== undefined) {
      <td class="place">{{ place() }}</td>
    }
    <td class="name">
      {{ name() }}
      @if (number(); as number) {
        <small>({{ number }})</small>
      }
    </td>
    @if (status() !== undefined) {
      <td class="status" [attr.data-mark]="mark()">{{ status() }}</td>
    }
    <ng-content />
  `,
})
export class PupilRowComponent {
  readonly name = input.required<Code>();
  readonly number = input<Code>();
  /** In the list, in a cell before the name. */
  readonly place = input<number>();
  /** Left away, the row has no cell for it. */
  readonly status = input<Code>();
  /** The status's colour: red, green, yellow, lightblue or partial, also as in "assess-status-red". */
  readonly mark = input<string>();
}
