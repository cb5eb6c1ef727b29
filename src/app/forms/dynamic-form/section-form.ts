import { signal } from '@angular/core';
import { FormControl, FormRecord, Validators } from '@angular/forms';
import { Row, sameCode } from '../../core/http/envelope';
import { SectionAnswers } from '../record/open-record.service';
import { isShownType, isVerified, validatorsOf } from './question-rules';

type Answer = string | string[] | null;

const INLINE = 'inline';
const CHOICES = ['yesno', 'mcq', 'mmcq'];

const takesSeveral = (question: Row) => question['question_type'] === 'mmcq' && !isVerified(question);

/** The questions of a section with their answers, and which of them the answers so far call for. */
export class SectionForm {
  readonly answers = new FormRecord<FormControl<Answer>>({});
  /** The questions asked, in the form's order. */
  readonly asked = signal<readonly Row[]>([]);
  readonly isValid = signal(false);

  /** What was typed into an earlier reading of the same section stays, and so does a file on its way. */
  constructor(
    readonly questions: readonly Row[],
    private readonly stored: SectionAnswers = {},
    earlier?: SectionForm,
  ) {
    for (const question of questions) {
      const id = question['id'];
      const control = earlier?.answers.controls[id] ?? new FormControl(this.restored(question));
      if (id !== INLINE) this.answers.addControl(id, control);
    }
    if (earlier?.answers.dirty) this.answers.markAsDirty();
    this.follow();
    this.answers.valueChanges.subscribe(() => this.follow());
  }

  private restored(question: Row): Answer {
    const answer = this.stored[question['id']] ?? null;
    return answer && takesSeveral(question) ? answer.split(',') : answer;
  }

  /** A question that comes with another's answer is always required, one that doesn't show never. */
  private follow() {
    const asked = this.questions.filter((question) => this.isAsked(question));
    if (asked.length !== this.asked().length || asked.some((question, index) => question !== this.asked()[index])) {
      this.asked.set(asked.filter(isShownType));
    }
    for (const question of this.questions) {
      const control = this.answers.controls[question['id']];
      if (!control) continue;
      control.setValidators(this.rulesFor(question, asked.includes(question)));
      control.updateValueAndValidity({ emitEvent: false });
    }
    this.isValid.set(this.answers.valid);
  }

  private rulesFor(question: Row, isAsked: boolean) {
    if (!isAsked) return [];
    if (isChild(question)) return [Validators.required];
    return (question['parent_id'] ?? null) === null ? validatorsOf(question) : [];
  }

  private isAsked(question: Row): boolean {
    if (question['id'] === INLINE) return false;
    if (!isChild(question)) return true;
    const parent = this.questions.find(({ id }) => sameCode(id, question['parent_question_id']));
    if (!parent) return false;
    // What is typed calls for nothing until it has been saved.
    const isChoice = CHOICES.includes(parent['question_type']) || isVerified(parent);
    const answer = isChoice ? this.answers.controls[parent['id']].value : (this.stored[parent['id']] ?? null);
    if (answer === null || answer === '') return false;
    const wanted = String(question['show_child_answer'] ?? '');
    if (parent['question_type'] !== 'mmcq') return sameCode(String(answer), wanted);
    const given = String(answer).split(',');
    return wanted.split(',').some((choice) => given.includes(choice));
  }

  /** As they are kept and sent: several choices as "2,4", hidden answers too. */
  toStore(): SectionAnswers {
    const textOf = (answer: Answer) =>
      Array.isArray(answer) ? answer.join(',') : (answer ?? '') === '' ? null : String(answer);
    return Object.fromEntries(
      this.questions.map(({ id }) => [id, id === INLINE ? '' : textOf(this.answers.controls[id].value)]),
    );
  }
}

const isChild = ({ parent_question_id: parent }: Row) => !['', 0].includes(parent ?? '');
