import { FormControl, ValidatorFn, Validators } from '@angular/forms';
import { Code, Row, sameCode } from '../http/envelope';
import { UserSessionService } from '../session/user-session.service';
import { dayText } from '../ui/day';
import { Answers } from './answers';
import { AnswerForm } from './answer-form';
import { Options, Question } from './question';

/** A field of a record, and the question that asks for it, with rules of its own. */
export interface Field extends Question {
  optional?: boolean;
  /** What it starts with: a value, or a field of the session. */
  preset?: string;
  session?: 'school_id' | 'udise_code' | 'district_id';
  /** The whole text must be like this. */
  format?: RegExp;
  /** So many characters it must have. */
  length?: [least: number, most: number];
  /** Sent without blanks at its ends. */
  trimmed?: boolean;
  /** Its value, when it follows from other answers. */
  follows?: (answers: Answers) => Code;
  /** What is said when it is empty. */
  missing?: string;
  /** What a text of another format is told besides. */
  rule?: string;
}

/** The lists that fields name, as far as they are there. */
export type KnownLists = Record<string, Options | undefined>;

/** Nobody is saved without a school. */
const SCHOOL = 'SchoolId';

/** A fresh record. It holds every field, in the order in which they are sent; one that doesn't show is empty. */
export class RecordForm extends AnswerForm {
  constructor(
    private readonly fields: readonly Field[],
    session?: UserSessionService,
  ) {
    super(fields.map(({ control }) => control));
    for (const field of fields) {
      const start = field.session ? session?.[field.session]() : field.preset;
      this.setControl(field.control, new FormControl(start ?? '', rulesOf(field)), { emitEvent: false });
    }
    this.updateValueAndValidity();
  }

  /** With a saved row in it. What is wrong with its values shows at once. */
  static with(row: Row, fields: readonly Field[], lists: KnownLists = {}, session?: UserSessionService): RecordForm {
    const form = new RecordForm(fields, session);
    const answers = answersIn(row, fields);
    for (const field of fields) {
      const offered = typeof field.options === 'string' || field.kind === 'radio' ? offeredTo(field, lists) : undefined;
      const chosen = offered?.find(({ value }) => sameCode(value, answers[field.control]));
      if (chosen) answers[field.control] = chosen.value;
    }
    form.patchValue(answers);
    for (const control of Object.keys(answers)) if (answers[control] !== '') form.controls[control].markAsTouched();
    return form;
  }

  trim() {
    for (const { control } of this.fields.filter(({ trimmed }) => trimmed))
      this.controls[control].setValue(String(this.getRawValue()[control] ?? '').trim());
  }

  /** Brings each field in line with the answers that it depends on. */
  protected override settled() {
    for (const { control, shows, follows } of this.fields ?? []) {
      const field = this.controls[control];
      const answers = this.getRawValue();
      const isHidden = !!shows && !shows(answers);
      const value = isHidden ? '' : follows ? follows(answers) : field.value;
      if (value !== field.value) field.setValue(value, { emitEvent: false });
      if (isHidden && field.enabled) field.disable({ emitEvent: false });
      if (!isHidden && field.disabled) field.enable({ emitEvent: false });
    }
  }

  override isStarred({ star, optional }: Field): boolean {
    return typeof star === 'boolean' ? star : !optional;
  }

  /** What is wrong with an answer, each on a line of its own. */
  override problemsOf({ control, missing = 'Field is required', wrong = 'Invaild Format', ...field }: Field): string {
    const { rule, repeated, length } = field;
    const texts: Record<string, string | undefined> = {
      required: missing,
      repeated,
      pattern: rule ? `${wrong}\n${rule}` : wrong,
      minlength: `Minimum + ${length?.[0]} + characters required`,
      maxlength: `Maximum + ${length?.[1]} + characters required`,
    };
    const errors = Object.keys(this.controls[control].errors ?? {});
    return errors.map((error) => texts[error]).join('\n');
  }
}

function rulesOf({ control, label, optional, format, length }: Field): ValidatorFn[] {
  const isAsked = label !== undefined || control === SCHOOL;
  return [
    ...(isAsked && !optional ? [Validators.required] : []),
    ...(format ? [Validators.pattern(format)] : []),
    ...(length ? [Validators.minLength(length[0]), Validators.maxLength(length[1])] : []),
  ];
}

/** A saved row as the form holds it. What the row doesn't carry is left out; where the login knows better, also what is empty. */
function answersIn(row: Row, fields: readonly Field[]): Row {
  const carried = fields.filter(({ control, session }) =>
    session ? !sameCode(row[control], '') : row[control] !== undefined,
  );
  const value = ({ control, kind }: Field) =>
    kind === 'date' ? dayText(row[control], 'yyyy-MM-dd') : (row[control] ?? '');
  return Object.fromEntries(carried.map((field) => [field.control, value(field)]));
}

const offeredTo = ({ options }: Field, lists: KnownLists): Options | undefined =>
  typeof options === 'string' ? lists[options] : typeof options === 'function' ? undefined : options;

/** A value as it is read: a chosen option by its label, a date day by day. */
export const readable = (field: Field, row: Row, lists: KnownLists = {}): string =>
  offeredTo(field, lists)?.find(({ value }) => sameCode(value, row[field.control]))?.label ??
  (dayText(row[field.control]) || '-');
