import { signal } from '@angular/core';
import { FormControl, FormRecord, Validators } from '@angular/forms';
import type { FormQuestion } from '../../core/api/forms';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { SectionAnswers } from '../record/open-record.service';
import { isShownType, isVerified, validatorsOf } from './question-rules';

type Answer = string | string[] | null;

const INLINE = 'inline';
const CHOICES = ['yesno', 'mcq', 'mmcq'];

const takesSeveral = (question: FormQuestion) => question.question_type === 'mmcq' && !isVerified(question);

/** The questions of a section with their answers, and which of them the answers so far call for. */
export class SectionForm {
  readonly answers = new FormRecord<FormControl<Answer>>({});
  /** The questions asked, in the form's order. */
  readonly asked = signal<readonly FormQuestion[]>([]);
  /** The ids of those that still need an answer. */
  readonly missing = signal<ReadonlySet<string>>(new Set());
  readonly isValid = signal(false);
  private readonly byId: ReadonlyMap<string, FormQuestion>;
  /** Whether each question was asked when its rules were set. */
  private readonly ruled = new Map<FormQuestion, boolean>();

  /** What was typed into an earlier reading of the same section stays, and so does a file on its way. */
  constructor(
    readonly questions: readonly FormQuestion[],
    private readonly stored: SectionAnswers = {},
    earlier?: SectionForm,
  ) {
    this.byId = new Map(questions.map((question) => [String(question.id).trim(), question]));
    for (const question of questions) {
      const id = question.id;
      const control = earlier?.answers.controls[id] ?? new FormControl(this.restored(question));
      if (id !== INLINE) this.answers.addControl(id, control, { emitEvent: false });
    }
    if (earlier?.answers.dirty) this.answers.markAsDirty();
    this.follow();
    this.answers.valueChanges.subscribe(() => this.follow());
  }

  private restored(question: FormQuestion): Answer {
    const answer = this.stored[question.id] ?? null;
    return answer && takesSeveral(question) ? answer.split(',') : answer;
  }

  /** A question that comes with another's answer is always required, one that doesn't show never. */
  private follow() {
    const asked = this.questions.filter((question) => this.isAsked(question));
    const shown = asked.filter(isShownType);
    if (shown.length !== this.asked().length || shown.some((question, index) => question !== this.asked()[index])) {
      this.asked.set(shown);
    }
    const isAsked = new Set(asked);
    const changed = this.questions.filter((question) => this.ruled.get(question) !== isAsked.has(question));
    for (const question of changed) {
      this.ruled.set(question, isAsked.has(question));
      const control = this.answers.controls[question.id];
      control?.setValidators(this.rulesFor(question, isAsked.has(question)));
      control?.updateValueAndValidity({ emitEvent: false, onlySelf: true });
    }
    if (changed.length) this.answers.updateValueAndValidity({ emitEvent: false });
    const gaps = shown.filter(({ id }) => this.answers.controls[id].hasError('required'));
    this.missing.set(new Set(gaps.map(({ id }) => id)));
    this.isValid.set(this.answers.valid);
  }

  private rulesFor(question: FormQuestion, isAsked: boolean) {
    if (!isAsked) return [];
    if (isChild(question)) return [Validators.required];
    return (question.parent_id ?? null) === null ? validatorsOf(question) : [];
  }

  private isAsked(question: FormQuestion): boolean {
    if (question.id === INLINE) return false;
    if (!isChild(question)) return true;
    const parent = this.byId.get(String(question.parent_question_id).trim());
    if (!parent) return false;
    // What is typed calls for nothing until it has been saved.
    const isChoice = CHOICES.includes(parent.question_type ?? '') || isVerified(parent);
    const answer = isChoice ? this.answers.controls[parent.id].value : (this.stored[parent.id] ?? null);
    if (answer === null || answer === '') return false;
    const wanted = String(question.show_child_answer ?? '');
    if (parent.question_type !== 'mmcq') return sameCode(String(answer), wanted);
    const given = String(answer).split(',');
    return wanted.split(',').some((choice) => given.includes(choice));
  }

  /** As they are kept and sent: several choices as "2,4", in the order of the options; hidden answers too. */
  toStore(): SectionAnswers {
    return Object.fromEntries(
      this.questions.map((question) => {
        const id = question.id;
        return [id, id === INLINE ? '' : textOf(question, this.answers.controls[id].value)];
      }),
    );
  }
}

function textOf({ options }: FormQuestion, answer: Answer): string | null {
  if (!Array.isArray(answer)) return (answer ?? '') === '' ? null : String(answer);
  const place = (choice: string) => rowsWithin(options).findIndex(({ id }) => sameCode(id, choice));
  return answer.toSorted((a, b) => place(a) - place(b)).join();
}

const isChild = ({ parent_question_id: parent }: FormQuestion) => !(['', 0] as Code[]).includes(parent ?? '');
