import { booleanAttribute, Component, input } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { IONIC } from '../../core/ui/ionic';

/**
 * A field for a number of copies. `take` gets what is typed, and what it is a number `of`; it gives what the field shows then: a count that is refused
 * is gone from it. What is wrong stands below.
 */
@Component({
  selector: 'app-count',
  imports: [IONIC],
  template: `
    <ion-input
      fill="outline"
      inputmode="numeric"
      autocomplete="off"
      [attr.aria-label]="label()"
      [placeholder]="placeholder()"
      [value]="value()"
      [maxlength]="maxLength()"
      [readonly]="locked()"
      [class.locked]="locked()"
      [class.wrong]="wrong() || !!problem()"
      (ionInput)="typed($event.target)"
    />
    <small aria-live="polite">{{ problem() }}</small>
  `,
  styles: `
    :host {
      display: block;
      width: 96px;
    }
    ion-input.md[fill] {
      --padding-start: 10px;
      --padding-end: 6px;
      min-height: 48px;
    }
    .wrong {
      --border-color: var(--ion-color-danger) !important;
    }
    .locked {
      opacity: 0.6;
    }
    small {
      font-size: 0.8125rem;
      color: var(--ion-color-danger);
    }
    small:not(:empty) {
      display: block;
      margin-top: 4px;
    }
  `,
})
export class CountComponent {
  /** What is counted, for those who don't see the row. */
  readonly label = input.required<string>();
  readonly value = input<Code>();
  readonly placeholder = input('');
  readonly maxLength = input<number>();
  readonly locked = input(false, { transform: booleanAttribute });
  /** A red frame without words. */
  readonly wrong = input(false, { transform: booleanAttribute });
  readonly problem = input('');
  readonly of = input<any>();
  readonly take = input.required<(typed: string, of: any) => Code>();

  protected typed(field: HTMLIonInputElement) {
    const shown = this.take()(String(field.value ?? ''), this.of());
    field.value = String(shown ?? '');
  }
}
