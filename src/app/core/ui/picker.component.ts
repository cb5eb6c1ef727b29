import { booleanAttribute, Component, computed, input, signal } from '@angular/core';
import { Code, sameCode } from '../http/envelope';
import { IONIC } from './ionic';
import { isChoice, isShort, nameOf, PickerDialogComponent, PickerOption } from './picker-dialog.component';
import { ValueControl } from './value-control';

/**
 * A choice from a list, be it short or long. Its value is the chosen option or, with `multiple`, the list of them; with
 * `codes` the value of the option alone.
 */
@Component({
  selector: 'app-picker',
  imports: [IONIC, PickerDialogComponent],
  template: `
    <button
      type="button"
      class="app-control"
      aria-haspopup="dialog"
      [attr.aria-label]="name() + ', ' + text()"
      [disabled]="disabled()"
      (click)="isOpen.set(true)"
    >
      <span [class.app-placeholder]="!chosen().length">{{ text() }}</span>
      <ion-icon name="chevron-down" />
    </button>
    @if (isOpen()) {
      <ion-modal
        [class.app-sheet]="isShort()"
        [attr.aria-label]="heading()"
        [isOpen]="true"
        (didDismiss)="closed($event.detail.data)"
      >
        <ng-template>
          <app-picker-dialog
            [heading]="heading()"
            [options]="options()"
            [multiple]="multiple()"
            [selected]="chosen()"
          />
        </ng-template>
      </ion-modal>
    }
  `,
})
export class PickerComponent extends ValueControl<any> {
  /** Undefined until the list has arrived. */
  readonly options = input.required<readonly PickerOption[] | undefined>();
  readonly placeholder = input('Select');
  /** Heads the list, when not the field's name. */
  readonly listName = input<string>();
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly codes = input(false, { transform: booleanAttribute });

  protected readonly isOpen = signal(false);
  protected readonly isShort = computed(() => isShort(this.options()));
  protected readonly name = computed(() => this.label?.() ?? this.placeholder());
  protected readonly heading = computed(() => this.listName() ?? this.name());
  // A form may hold an empty text, or an option without a label, for none. A page may make its options anew whenever it is
  // drawn: what is ticked in the open dialog stays then.
  protected readonly chosen = computed<PickerOption[]>(
    () => {
      const held = [this.value()].flat();
      if (!this.codes()) return held.filter((option) => option?.label || this.options()?.includes(option));
      return (this.options() ?? []).filter(({ value }) => held.some((code: Code) => sameCode(code, value)));
    },
    { equal: (some, others) => JSON.stringify(some) === JSON.stringify(others) },
  );
  protected readonly text = computed(() => {
    return this.chosen().map(nameOf).join(', ') || this.placeholder();
  });

  protected closed(choice: PickerOption | PickerOption[] | undefined) {
    this.isOpen.set(false);
    if (choice && !this.isChosen(choice)) this.change(this.codes() ? codesOf(choice) : choice);
    this.touched();
  }

  /** What depends on a choice stays when the same one is tapped again. */
  private isChosen(choice: PickerOption | PickerOption[]) {
    return !Array.isArray(choice) && this.chosen().some((chosen) => isChoice(choice, chosen, this.options()));
  }
}

const codesOf = (choice: PickerOption | PickerOption[]) =>
  Array.isArray(choice) ? choice.map(({ value }) => value) : choice.value;
