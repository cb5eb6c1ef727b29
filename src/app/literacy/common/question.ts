import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText } from '../../core/ui/day';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** A field of a person's record. Without a label it is sent, but not asked. */
export interface Question {
  /** Its name in the form and in the record. */
  control: string;
  /** The number before the label. */
  no?: string;
  label?: string;
  /** How it is answered; a line of text unless another way is given. */
  kind?: 'tamil' | 'digits' | 'email' | 'lines' | 'date' | 'choice' | 'radio' | 'known';
  /** What can be chosen, or the name of a list that comes later. */
  options?: readonly PickerOption[] | string;
  optional?: boolean;
  /** Starred although it is optional. */
  starred?: boolean;
  /** What it starts with: a value, or a field of the session. */
  preset?: string;
  session?: 'school_id' | 'udise_code' | 'district_id';
  /** The whole text must be like this. */
  format?: RegExp;
  /** So many characters can be typed. */
  most?: number;
  /** So many characters it must have. */
  length?: [least: number, most: number];
  /** The latest day that the calendar offers. */
  latest?: 'yesterday' | 'today';
  placeholder?: string;
  /** Sent without blanks at its ends. */
  trimmed?: boolean;
  /** Else it is empty and nobody misses it. */
  shows?: (answers: Row) => boolean;
  /** Until then it can't be answered; it is missed all the same. */
  opens?: (answers: Row) => boolean;
  /** Its value, when it follows from other answers. */
  follows?: (answers: Row) => Code;
  /** What is said when it is empty, of another format, or one digit repeated. */
  missing?: string;
  wrong?: string;
  /** What a text of another format is told besides. */
  rule?: string;
  repeated?: string;
}

/** Lists that questions name. */
export type Lists = Record<string, readonly PickerOption[] | undefined>;

export type Answers = FormGroup<Record<string, FormControl<any>>>;

/** A fresh form. It holds every field of the record, in the order in which they are sent. */
export function formOf(questions: readonly Question[], session?: UserSessionService): Answers {
  const entries = questions.map((question) => {
    const start = question.session ? session?.[question.session]() : question.preset;
    return [question.control, new FormControl(start ?? '', rulesOf(question))];
  });
  const form: Answers = new FormGroup(Object.fromEntries(entries));
  const settle = () => questions.forEach((question) => follow(form, question));
  settle();
  form.valueChanges.subscribe(settle);
  return form;
}

/** Brings a field in line with the answers that it depends on. */
function follow(form: Answers, { control, shows, follows }: Question) {
  const field = form.controls[control];
  const answers = form.getRawValue();
  const isHidden = !!shows && !shows(answers);
  const value = isHidden ? '' : follows ? follows(answers) : field.value;
  if (value !== field.value) field.setValue(value, { emitEvent: false });
  if (isHidden && field.enabled) field.disable({ emitEvent: false });
  if (!isHidden && field.disabled) field.enable({ emitEvent: false });
}

function rulesOf({ control, label, optional, format, length }: Question): ValidatorFn[] {
  const isAsked = label !== undefined || control === SCHOOL;
  return [
    ...(isAsked && !optional ? [Validators.required] : []),
    ...(format ? [Validators.pattern(format)] : []),
    ...(length ? [Validators.minLength(length[0]), Validators.maxLength(length[1])] : []),
  ];
}

/** Nobody is saved without a school. */
const SCHOOL = 'SchoolId';

/** What is wrong with an answer, each on a line of its own. */
export function problemsOf(question: Question, errors: Row | null): string {
  const { missing = 'Field is required', wrong = 'Invaild Format', rule, repeated, length } = question;
  const texts: Record<string, string | undefined> = {
    required: missing,
    repeated,
    pattern: rule ? `${wrong}\n${rule}` : wrong,
    minlength: `Minimum + ${length?.[0]} + characters required`,
    maxlength: `Maximum + ${length?.[1]} + characters required`,
  };
  return Object.keys(errors ?? {})
    .map((rule) => texts[rule])
    .join('\n');
}

/** A saved row as the form holds it; what the row doesn't carry is left out. */
export function answersOf(questions: readonly Question[], row: Row): Row {
  const carried = questions.filter(({ control }) => row[control] !== undefined);
  const value = ({ control, kind }: Question) =>
    kind === 'date' ? dayText(row[control], 'yyyy-MM-dd') : (row[control] ?? '');
  return Object.fromEntries(carried.map((question) => [question.control, value(question)]));
}

/** A value as it is read: a chosen option by its label, a date day by day. */
export function textOf({ control, options }: Question, row: Row, lists: Lists = {}): string {
  const offered = typeof options === 'string' ? lists[options] : options;
  return offered?.find(({ value }) => sameCode(value, row[control]))?.label ?? (dayText(row[control]) || '-');
}

/** Puts a saved row into the form. What is wrong with its values shows at once. */
function fill(form: Answers, questions: readonly Question[], row: Row, lists: Lists = {}) {
  const answers = answersOf(questions, row);
  for (const { control, kind, options } of questions) {
    const offered = typeof options === 'string' ? lists[options] : kind === 'radio' ? options : undefined;
    const chosen = offered?.find(({ value }) => sameCode(value, answers[control]));
    if (chosen) answers[control] = chosen.value;
  }
  form.patchValue(answers);
  for (const control of Object.keys(answers)) if (answers[control] !== '') form.controls[control].markAsTouched();
}

/** A form with a saved row in it. */
export function formWith(
  row: Row,
  questions: readonly Question[],
  lists?: Lists,
  session?: UserSessionService,
): Answers {
  const form = formOf(questions, session);
  fill(form, questions, row, lists);
  return form;
}

export function trim(form: Answers, questions: readonly Question[]) {
  for (const { control } of questions.filter(({ trimmed }) => trimmed)) {
    form.controls[control].setValue(String(form.getRawValue()[control] ?? '').trim());
  }
}
