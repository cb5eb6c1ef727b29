/*
 * Offers a reject and an accept button and reports the value of the one tapped. The choice itself
 * belongs to the parent: a button is marked only once value comes back equal to its verdict. The
 * data-verdict attribute exists only on the chosen button and picks its colour.
 */
import { Component, input, output } from '@angular/core';
import { Code, sameCode } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';
import { ACCEPTED, REJECTED } from './rubric';

/** A cross and a tick: what the volunteer says is not so, or it is. */
@Component({
  selector: 'app-verdict',
  imports: [UI],
  template: `
    @for (verdict of verdicts; track verdict.value) {
      <button
        type="button"
        [attr.aria-label]="verdict.label"
        [attr.aria-pressed]="sameCode(value(), verdict.value)"
        [attr.data-verdict]="sameCode(value(), verdict.value) ? verdict.value : null"
        [disabled]="disabled()"
        (click)="picked.emit(verdict.value)"
      >
        <ion-icon [name]="verdict.icon" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      gap: 8px;
    }
    button {
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      padding: 0;
      font-size: 24px;
      color: var(--app-muted);
      background: #fff;
      border: 1px solid var(--app-line);
      border-radius: 10px;
    }
    [data-verdict] {
      color: #fff;
      background: var(--ion-color-danger);
      border-color: transparent;
    }
    [data-verdict='2'] {
      background: var(--ion-color-success);
    }
  `,
  host: { role: 'group' },
})
export class VerdictComponent {
  /**
   * May be a number or a text, hence the comparison with sameCode; with no match neither button is
   * pressed.
   */
  readonly value = input<Code>();
  readonly disabled = input(false);
  readonly picked = output<number>();

  protected readonly sameCode = sameCode;
  /**
   * The styles name '2' for the green button, so a new value for ACCEPTED needs a change there as
   * well. The order here is the order on the screen.
   */
  protected readonly verdicts = [
    { value: REJECTED, icon: 'close', label: 'Reject' },
    { value: ACCEPTED, icon: 'checkmark', label: 'Accept' },
  ];
}
