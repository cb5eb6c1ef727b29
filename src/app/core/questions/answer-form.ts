import { computed, signal } from '@angular/core';
import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { sameCode } from '../http/envelope';
import { PickerOption } from '../ui/picker-dialog.component';
import { Answers, isSet } from './answers';
import { ANY, Check, Options, Question, Rule } from './question';

/** The answers to questions that are data, and so are their rules; this is what applies them. */
export class AnswerForm extends FormGroup<Record<string, FormControl<any>>> {
  private readonly values = signal<Answers>({});
  /** What the controls hold. */
  readonly given = this.values.asReadonly();
  /** The same, and what the page knows besides. Conditions and texts go by these. */
  readonly answers = computed<Answers>(() => ({ ...this.given(), ...this.known(this.given()) }));
  private readonly checks = new Map<string, Check>();

  constructor(
    controls: readonly string[],
    private readonly known: (answers: Answers) => Answers = () => ({}),
  ) {
    super(Object.fromEntries(controls.map((name) => [name, new FormControl('')])));
    this.valueChanges.subscribe(() => {
      this.settled?.();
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

  /** The answers have changed. */
  protected settled?(): void;

  /** Puts answers in; what has no control here is left out. */
  put(answers: Answers) {
    this.patchValue(answers);
    this.joinLines(Object.keys(answers));
  }

  /** Line breaks become blanks where a rule refuses them. Not while somebody types: the cursor would jump. */
  joinLines(controls: readonly string[] = Object.keys(this.controls)) {
    for (const name of controls) {
      const check = this.checks.get(name);
      const text = this.controls[name]?.value;
      if (check && isAnswer(text) && !check.test(text) && check.test(inLine(text))) {
        this.controls[name].setValue(inLine(text));
      }
    }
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
      const demand = (name: string, check: Check, more: ValidatorFn[]) => {
        const control = this.controls[name];
        this.checks.set(name, isRuled ? check : ANY);
        control.setValidators(isRuled ? [...more, ...formOf(check)] : null);
        if (isKept) control.updateValueAndValidity();
        else control.reset('');
        this.joinLines([name]);
      };
      for (const [name, check] of Object.entries(requires)) demand(name, check, [Validators.required]);
      for (const [name, check] of Object.entries(allows)) demand(name, check, []);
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

const isAnswer = (value: unknown) => (value ?? '') !== '';
const inLine = (text: unknown) => String(text).replace(/\s*\n\s*/g, ' ');

/** A line break counts as the blank that it will be. */
const formOf = (check: Check): ValidatorFn[] =>
  check ? [({ value }) => (!isAnswer(value) || check.test(inLine(value)) ? null : { pattern: true })] : [];

/** A stored code whose list may still be on its way. */
export const nameless = (value: unknown) => (isSet(value) ? { label: '', value } : '');

const isNameless = (answer: unknown): answer is PickerOption =>
  typeof answer === 'object' && (answer as PickerOption | null)?.label === '';
