import { Directive, inject, output, signal } from '@angular/core';
import { ControlValueAccessor, NgControl } from '@angular/forms';
import { FieldComponent } from './field.component';

/** What a control of our own needs to work with `formControlName`, `[(ngModel)]` and by itself. */
@Directive()
export abstract class ValueControl<T> implements ControlValueAccessor {
  /** The user's changes only, after the form has taken them. */
  readonly changed = output<T>();

  /** The name of the field around it. */
  protected readonly label = inject(FieldComponent, { optional: true })?.label;
  protected readonly value = signal<T | null | undefined>(undefined);
  protected readonly disabled = signal(false);
  protected touched: () => void = () => undefined;
  private report: (value: T) => void = () => undefined;

  constructor() {
    const control = inject(NgControl, { self: true, optional: true });
    if (control) control.valueAccessor = this;
  }

  protected change(value: T) {
    this.value.set(value);
    this.report(value);
    this.changed.emit(value);
  }

  writeValue(value: T | null) {
    this.value.set(value);
  }

  registerOnChange(report: (value: T) => void) {
    this.report = report;
  }

  registerOnTouched(touched: () => void) {
    this.touched = touched;
  }

  setDisabledState(disabled: boolean) {
    this.disabled.set(disabled);
  }
}
