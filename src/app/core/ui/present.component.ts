import { booleanAttribute, Component, input, model } from '@angular/core';
import { Code } from '../http/envelope';

/** Marks somebody present or absent with one tap: a green "P" or a red "A", or other letters for another yes and no. */
@Component({
  selector: 'app-present',
  template: `
    <button
      type="button"
      [class.absent]="!present()"
      [disabled]="disabled()"
      [attr.aria-label]="name() + ': ' + letter()"
      (click)="present.set(!present())"
    >
      {{ letter() }}
    </button>
  `,
  styles: `
    :host {
      display: inline-block;
    }
    button {
      width: 48px;
      height: 44px;
      font-size: 1.125rem;
      font-weight: 700;
      color: #fff;
      background: var(--ion-color-success);
      border-radius: 10px;
    }
    .absent {
      background: var(--ion-color-danger);
    }
    button:disabled {
      cursor: default;
      opacity: 0.75;
    }
  `,
})
export class PresentComponent {
  /** Whose mark it is, for those who can't see the row. */
  readonly name = input.required<Code>();
  readonly present = model.required<boolean>();
  readonly yes = input('P');
  readonly no = input('A');
  readonly disabled = input(false, { transform: booleanAttribute });

  protected readonly letter = () => (this.present() ? this.yes() : this.no());
}
