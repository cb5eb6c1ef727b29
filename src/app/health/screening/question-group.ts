import { computed, signal, WritableSignal } from '@angular/core';
import type { HealthAnswer, SavedHealthAnswer } from '../../core/api/health';
import { Code, sameCode } from '../../core/http/envelope';
import type { PickerOption } from '../../core/ui/picker-dialog.component';
import { HealthQuestion, KIND } from './question-master';

/** Texts and answer codes; yes or no; the codes of several choices. */
export type Answer = string | boolean | readonly string[];

const { heading, choice, card, dropdown, several, flag } = KIND;

/** A question in the form, with its answer and the sub-questions that it opens. */
export class QuestionGroup {
  readonly answer: WritableSignal<Answer>;
  readonly hidden: WritableSignal<boolean>;
  readonly required: WritableSignal<boolean>;
  /** For a picker. */
  readonly options: readonly PickerOption[];
  /** A photo that is being uploaded, as text. */
  underway?: string;
  private readonly pattern: RegExp | undefined;

  constructor(
    readonly question: HealthQuestion,
    private readonly stored: readonly SavedHealthAnswer[],
  ) {
    this.answer = signal(firstAnswer(question, stored));
    this.hidden = signal(question.hidden === 1);
    this.required = signal(question.required === 1 && question.ques_type !== heading);
    this.options = question.ques_option.map(({ id, value }) => ({ value: id, label: value }));
    this.pattern = question.ques_type === heading ? undefined : patternOf(question.pattern);
  }

  private readonly isExpected = computed(() =>
    this.question.expected.some((code) => sameCode(code, this.answer() as Code)),
  );

  private readonly holdsSubquestions = computed(() => {
    const kind = this.question.ques_type;
    if (kind === heading || kind === card) return true;
    return (kind === choice || (kind === dropdown && !!this.answer())) && this.isExpected();
  });

  /** Those that are in the form. Whenever they come back, they start from what is stored. */
  readonly subques = computed(() =>
    this.holdsSubquestions() ? questionGroups(this.question.subques, this.stored) : [],
  );

  /** Those of a closed card are there, unseen. */
  readonly showsSubques = computed(() => this.question.ques_type !== card || this.isExpected());

  /** One of its sub-questions must be answered, seen or not. */
  readonly demands: () => boolean = computed(() =>
    this.subques().some((group) => !group.hidden() && (group.required() || group.demands())),
  );

  readonly problem = computed((): 'required' | 'pattern' | undefined => {
    const answer = this.answer();
    if (answer === '' || (Array.isArray(answer) && !answer.length)) return this.required() ? 'required' : undefined;
    return typeof answer !== 'string' || !this.pattern || this.pattern.test(answer) ? undefined : 'pattern';
  });

  /** With its sub-questions. Nobody can fill in what is hidden. */
  readonly valid: () => boolean = computed(() => this.hidden() || (!this.problem() && allValid(this.subques())));
}

export const questionGroups = (questions: readonly HealthQuestion[], stored: readonly SavedHealthAnswer[]) =>
  questions.map((question) => new QuestionGroup(question, stored));

export const allValid = (groups: readonly QuestionGroup[]) => groups.every((group) => group.valid());

/** Neither they nor what the department proposes is taken over then. */
export const leavesEmpty = (stored: readonly SavedHealthAnswer[]) => Number(stored.at(-1)?.stdType) === 1;

function firstAnswer(question: HealthQuestion, stored: readonly SavedHealthAnswer[]): Answer {
  const { controlName, ques_type, page, value } = question;
  const isBlank = leavesEmpty(stored);
  const found = isBlank ? undefined : stored.findLast(({ Qid }) => sameCode(Qid, controlName));
  const answer = isBlank ? '' : answerOf(question, String(found ? (found.ResChar ?? '') : value));
  return answer === '' && ques_type === choice && page !== 1 ? '2' : answer;
}

function answerOf({ ques_type, ques_option }: HealthQuestion, text: string): Answer {
  const codes = ques_option.map(({ id }) => id);
  if (ques_type === dropdown) return codes.find((id) => id === text) ?? '';
  if (ques_type === several) return codes.filter((id) => text.split(',').includes(id));
  if (ques_type === flag) return text === '1';
  return text;
}

/** Matches the whole answer. A pattern that can't be read asks for nothing. */
function patternOf(pattern: string): RegExp | undefined {
  try {
    return pattern ? new RegExp(`^(?:${pattern})$`) : undefined;
  } catch {
    return undefined;
  }
}

/** The answers to the questions that are in the form, in the order shown, each before those of its sub-questions. */
export function generatePost(groups: readonly QuestionGroup[]): HealthAnswer[] {
  return groups.flatMap((group) => {
    const Qid = group.question.controlName;
    const ResChar = Number.isInteger(Qid) && Qid > 0 ? resCharOf(group) : '';
    return [...(ResChar ? [{ Qid, ResChar, isactive: '1' }] : []), ...generatePost(group.subques())];
  });
}

function resCharOf({ question: { ques_type }, answer, underway }: QuestionGroup): string {
  const given = underway ?? answer();
  if (ques_type === heading || ques_type === card) return '';
  if (ques_type === flag) return given ? '1' : '2';
  if (typeof given === 'object') {
    return given.length > 1
      ? given
          .toReversed()
          .map((id) => `${id},`)
          .join('')
      : given.join('');
  }
  return String(given);
}
