import {
  AfterContentChecked,
  AfterContentInit,
  afterRenderEffect,
  booleanAttribute,
  Component,
  contentChild,
  effect,
  ElementRef,
  inject,
  input,
  OnDestroy,
  signal,
} from '@angular/core';
import { AbstractControl, NgControl, Validators } from '@angular/forms';
import { Subscription } from 'rxjs';

let fields = 0;

const CONTROLS = 'ion-input, ion-input input, ion-textarea, ion-textarea textarea, .app-control';

/** A control with its label above it and, once the user has been there, what is wrong with it below. */
@Component({
  selector: 'app-field',
  template: `
    @if (label()) {
      <span class="label" [class.required]="required() ?? demanded()">{{ label() }}</span>
    }
    <ng-content />
    <div aria-live="polite" [id]="id">{{ problem() }}</div>
    <span hidden [id]="id + '-required'">required</span>
  `,
  styles: `
    :host {
      display: block;
      margin: 0 0 16px;
    }
    .label {
      display: block;
      margin-bottom: 6px;
      font-size: 0.9375rem;
      font-weight: 500;
      line-height: 1.35;
    }
    /* Never alone on a line. */
    .required::after {
      color: var(--ion-color-danger);
      content: '\\a0*' / '';
    }
    [aria-live] {
      font-size: 0.8125rem;
      color: var(--ion-color-danger);
      white-space: pre-line;
    }
    [aria-live]:not(:empty) {
      margin-top: 4px;
    }
  `,
})
export class FieldComponent implements AfterContentInit, AfterContentChecked, OnDestroy {
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  protected readonly id = `field-${++fields}`;

  readonly label = input.required<string>();
  /** The red star. Without a word from the page it follows the control's required rule. */
  readonly required = input<boolean | undefined, unknown>(undefined, { transform: booleanAttribute });
  /** One text for whatever is wrong, or one for each rule, as in `{ pattern: 'Invalid Format' }`. */
  readonly message = input<string | Record<string, string>>('This field is required');

  private readonly projected = contentChild(NgControl);
  private control?: AbstractControl | null;
  private events?: Subscription;
  protected readonly demanded = signal(false);
  protected readonly problem = signal('');

  constructor() {
    // Once they have loaded, they don't follow it by themselves.
    effect(() => {
      const label = this.label();
      for (const control of this.element.querySelectorAll('ion-input input, ion-textarea textarea, ion-radio-group'))
        control.setAttribute('aria-label', label);
    });
    // What a screen reader tells after the name.
    afterRenderEffect(() => {
      const isRequired = this.required() ?? this.demanded();
      const told = [isRequired && `${this.id}-required`, this.problem() && this.id].filter(Boolean).join(' ');
      for (const control of this.element.querySelectorAll(CONTROLS)) {
        if (told) control.setAttribute('aria-describedby', told);
        else control.removeAttribute('aria-describedby');
      }
      // Once answered, these lose a description.
      this.element.querySelector('ion-radio-group')?.setAttribute('aria-required', String(!!isRequired));
    });
  }

  ngAfterContentInit() {
    // Ionic's controls take their name and look from here when they load.
    const control = this.element.querySelector('ion-input, ion-textarea, ion-radio-group');
    if (this.label()) control?.setAttribute('aria-label', this.label());
    control?.setAttribute('fill', 'outline');
  }

  /** A page may put another control in place of the first. */
  ngAfterContentChecked() {
    const control = this.projected()?.control;
    if (control !== this.control) {
      this.events?.unsubscribe();
      this.events = control?.events.subscribe(() => this.look());
      this.control = control;
    }
    this.look();
  }

  ngOnDestroy() {
    this.events?.unsubscribe();
  }

  private look() {
    const { control } = this;
    this.demanded.set(!!control?.hasValidator(Validators.required));
    const shows = control?.invalid && (control.touched || control.dirty);
    this.problem.set(shows ? this.textFor(Object.keys(control.errors ?? {})[0]) : '');
  }

  private textFor(rule: string): string {
    const message = this.message();
    return typeof message === 'string' ? message : (message[rule] ?? 'This field is required');
  }
}
