/*
 * Draws six buttons for the points 0 to 5 and reports the one that is tapped. It keeps no choice
 * of its own: the parent must feed the picked number back through value before a box lights up.
 * The pressed state in aria-pressed also drives the colours.
 */
import { Component, input, output } from '@angular/core';
import { Code, sameCode } from '../../core/http/envelope';

/** Boxes for 0 to 5 points. */
@Component({
  selector: 'app-points',
  template: `
    @for (points of [0, 1, 2, 3, 4, 5]; track points) {
      <button
        type="button"
        [attr.aria-pressed]="sameCode(value(), points)"
        [disabled]="disabled()"
        (click)="picked.emit(points)"
      >
        {{ points }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(6, minmax(0, 52px));
      gap: 6px;
    }
    button {
      height: 44px;
      padding: 0;
      font-size: 1.0625rem;
      font-weight: 600;
      color: inherit;
      background: #fff;
      border: 1px solid var(--app-line);
      border-radius: 10px;
    }
    [aria-pressed='true'] {
      color: #fff;
      background: var(--ion-color-primary);
      border-color: transparent;
    }
  `,
  host: { role: 'group' },
})
export class PointsComponent {
  readonly value = input<Code>();
  readonly disabled = input(false);
  /**
   * Also fires for the box that is already pressed.
   */
  readonly picked = output<number>();
  /**
   * A template reaches only members of its class, so the imported function needs this field.
   */
  protected readonly sameCode = sameCode;
}
