import { Code, sameCode } from '../http/envelope';
import { PickerOption } from '../ui/picker-dialog.component';

/** What a survey's controls hold. A choice from a searchable list is held whole, as its option. */
export type Answers = Readonly<Record<string, any>>;

/** What must be so, for a question to show or a rule to hold. */
export type Condition = (answers: Answers) => boolean;

/** Of an option its code; anything else stands for itself. */
export const codeOf = (answer: PickerOption | Code): Code =>
  typeof answer === 'object' && answer ? answer.value : answer;

/** Of a stored answer: some servers keep 0 where there was none. */
export const isSet = (value: unknown) => !['', '0'].includes(String(value ?? ''));

export const always: Condition = () => true;

/** The control holds one of these codes or, without any, an answer. */
export function holds(control: string, ...codes: Code[]): Condition {
  return (answers) => {
    const code = codeOf(answers[control]);
    return codes.length ? codes.some((one) => sameCode(one, code)) : !sameCode(code, '');
  };
}

export const all =
  (...conditions: Condition[]): Condition =>
  (answers) =>
    conditions.every((condition) => condition(answers));

export const any =
  (...conditions: Condition[]): Condition =>
  (answers) =>
    conditions.some((condition) => condition(answers));

export const not =
  (condition: Condition): Condition =>
  (answers) =>
    !condition(answers);
