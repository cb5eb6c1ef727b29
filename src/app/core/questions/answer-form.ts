import { computed, signal } from '@angular/core';
import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { sameCode } from '../http/envelope';
import { PickerOption } from '../ui/picker-dialog.component';
import { Answers, isSet } from './answers';
import { Check, Options, Question, Rule } from './question';

/** The answers to questions that are data, and so are their rules; this is what applies them. */
export class AnswerForm extends FormGroup<Record<string, FormControl<any>>> {
  private readonly values = signal<Answers>({});
  /** What the controls hold. */
  readonly given = this.values.asReadonly();
  /** The same, and what the page knows besides. Conditions and texts go by these. */
  readonly answers = computed<Answers>(() => ({ ...this.given(), ...this.known(this.given()) }));

  constructor(
    controls: readonly string[],
    private readonly known: (answers: Answers) => Answers = () => ({}),
  ) {
    super(Object.fromEntries(controls.map((name) => [name, new FormControl('')])));
    this.valueChanges.subscribe(() => {
      this.settled();
      this.values.set(this.getRawValue());
    });
    this.empty(controls);
  }

  isStarred({ star }: Question): boolean {
    return typeof star === 'function' ? star(this.answers()) : !!star;
  }

  /** What is wrong with its answer. */
  problemsOf({ control, wrong = 'Invalid Format' }: Question): string {
    const errors = this.controls[control]?.errors;
    return errors?.['required'] ? 'Field is required' : errors ? wrong : '';
  }

  /** The answers have changed. Line breaks become blanks where the rule refuses them. */
  protected settled() {
    for (const control of Object.values(this.controls)) {
      const isBroken = control.hasError('pattern') && /\n/.test(control.value);
      if (isBroken) control.setValue(control.value.replace(/\s*\n\s*/g, ' '));
    }
  }

  /** Puts answers in; what has no control here is left out. */
  put(answers: Answers) {
    this.patchValue(answers);
  }

  /** As if they had never been touched. */
  empty(controls: readonly string[]) {
    for (const name of controls) this.controls[name].reset('', { onlySelf: true });
    this.updateValueAndValidity();
  }

  /** In their order: each sees the answers as those before it have left them. */
  apply(rules: readonly Rule[]) {
    for (const { when, keeps, requires = {}, allows = {} } of rules) {
      const isRuled = when(this.answers());
      const isKept = isRuled || !!keeps?.(this.answers());
      const demand = (name: string, validators: ValidatorFn[]) => {
        const control = this.controls[name];
        control.setValidators(isRuled ? validators : null);
        if (isKept) control.updateValueAndValidity();
        else control.reset('');
      };
      for (const [name, check] of Object.entries(requires)) demand(name, [Validators.required, ...formOf(check)]);
      for (const [name, check] of Object.entries(allows)) demand(name, formOf(check));
    }
  }

  /** The user has answered: what hangs on the answer is emptied, and its rules come into force. */
  choose({ control, empties = [], fills, rules = [] }: Question, answer: unknown) {
    this.controls[control].setValue(answer); // another question may have the same control
    this.empty(empties);
    if (fills) this.put(fills(this.answers()));
    this.apply(rules);
  }

  /** The list of a stored code has arrived: it gives the code its name. A code that it lacks is none; an empty list can't tell. */
  settle(control: string, options: Options) {
    const { value } = this.controls[control];
    if (!options.length || !isNameless(value) || options.includes(value)) return;
    this.controls[control].setValue(options.find((option) => sameCode(option.value, value.value)) ?? '');
  }
}

const formOf = (check: Check) => (check ? [Validators.pattern(check)] : []);

/** A stored code whose list may still be on its way. */
export const nameless = (value: unknown) => (isSet(value) ? { label: '', value } : '');

const isNameless = (answer: unknown): answer is PickerOption =>
  typeof answer === 'object' && (answer as PickerOption | null)?.label === '';
