import { Code } from '../http/envelope';
import { today } from '../ui/day';
import { FileRule } from '../ui/file-rule';
import { PickerOption } from '../ui/picker-dialog.component';
import { Answers, Condition } from './answers';

/** A text, or one that depends on the answers. */
export type Text = string | ((answers: Answers) => string);

/** The form that an answer must have; ANY has none. */
export type Check = RegExp | '';
export const ANY = '';

/** While `when` holds, the controls have these rules; else they are emptied and free. */
export interface Rule {
  when: Condition;
  /** Else, while this holds, they are free and keep their answer. */
  keeps?: Condition;
  /** Must be answered. */
  requires?: Record<string, Check>;
  /** May be answered. */
  allows?: Record<string, Check>;
}

export type Options = readonly PickerOption[];

/**
 * The lists that the page gives, by name: as they are, undefined while they are on their way, or how to get them, of the
 * choice above where `of` names its control.
 */
export type Lists = Record<
  string,
  Options | undefined | ((of: Code) => Options | Promise<Options | undefined> | undefined)
>;

/** One question on the screen. */
export interface Question {
  control: string;
  /**
   * - `picker`: from a searchable list, held whole; `select`: its code alone; `radio`: a few, side by side
   * - `line`, `lines`: typed; `digits`: the same, and nothing but digits; `tamil`: typed by its sound; `email`
   * - `known`: only to be read
   *
   * Without a kind it is a line in which words begin with capitals.
   */
  kind?: 'picker' | 'select' | 'radio' | 'line' | 'lines' | 'digits' | 'tamil' | 'email' | 'known' | 'date' | 'photo';
  /** Printed before the label. */
  no?: Text;
  /** Without one the field isn't asked for. */
  label?: Text;
  /** The red star. What must be answered is for the rules to say. */
  star?: boolean | Condition;
  /** In red after the label. */
  note?: Text;
  shows?: Condition;
  /** Until then it can't be answered; it is missed all the same. */
  opens?: Condition;

  /** A list, the name of one of the page's, or one that depends on the answers; without any the label stands alone. */
  options?: Options | string | ((answers: Answers) => Options | undefined);
  /** The control whose choice the list belongs to. */
  of?: string;
  /** In the list, but not offered. */
  except?: Code;

  placeholder?: string;
  /** The most characters. */
  most?: number;
  /** Of `lines`. */
  rows?: number;
  /** Of a date. */
  min?: Text;
  max?: Text;
  /** Of a birthday: where its wheels begin. */
  from?: Text;
  /** Of a photo, by where it comes from. */
  camera?: FileRule;
  gallery?: FileRule;
  file?: FileRule;
  fileText?: string;

  /** Said of an answer that has the wrong form. */
  wrong?: string;
  /** Said of a number of one digit alone: a slip, or a way around the question. It has `most` digits. */
  repeated?: string;
  /** What is said at once, of an answer that the user hasn't touched. */
  soon?: 'pattern' | 'required';
  /** What is wrong with the answer beside others. */
  clash?: (answers: Answers) => string;
  /** Below the control. */
  below?: (answers: Answers) => string;

  /** The controls that a choice empties. */
  empties?: readonly string[];
  /** What a choice puts into other controls. */
  fills?: (answers: Answers) => Answers;
  /** The rules that a choice brings into force. */
  rules?: readonly Rule[];
}

/** A list whose codes count from 1. */
export const counted = (...labels: string[]): PickerOption[] =>
  labels.map((label, i) => ({ label, value: String(i + 1) }));

export const YES_NO = counted('Yes', 'No');

/** The first day of this month, so many years ago. */
export function yearsAgo(years: number): string {
  const [year, month] = today().split('-');
  return `${Number(year) - years}-${month}-01`;
}
