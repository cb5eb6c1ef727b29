import { computed, signal } from '@angular/core';
import type { HealthAnswer, SavedHealthAnswer } from '../../core/api/health';
import { sameCode } from '../../core/http/envelope';
import { isPhotoText } from './photo-text';
import { allValid, generatePost, leavesEmpty, QuestionGroup, questionGroups } from './question-group';
import { HealthQuestion, KIND } from './question-master';

/** A page of the screening, as one pupil is asked. */
export interface PupilPage {
  title: string;
  questions: HealthQuestion[];
}

/** A question that was answered, and the list that it stands in. */
export interface AnswerChange {
  group: QuestionGroup;
  list: readonly QuestionGroup[];
}

/** Answers to the first question after which nothing more is asked, and the one that leads on. */
const NOT_SCREENED = ['1', '2'];
const SCREENED = '3';

const HEIGHT_AND_WEIGHT = [14, 15];

/** The screening of one pupil, page by page. A page stays as it was left. */
export class ScreeningForm {
  /** The questions of each page that was opened. */
  private readonly opened = signal<readonly (readonly QuestionGroup[])[]>([]);
  readonly page = signal(0);
  readonly count: number;
  readonly title = computed(() => this.pages[this.page()].title);
  readonly questions = computed(() => this.opened()[this.page()]);
  private readonly home = computed(() => this.opened()[0][0]?.answer());
  readonly isLast = computed(() => this.page() === this.pages.length - 1 || (!this.page() && this.home() !== SCREENED));

  /** `known` are the answers from before. */
  constructor(
    private readonly pages: readonly PupilPage[],
    private readonly known: readonly SavedHealthAnswer[],
  ) {
    this.count = pages.length;
    this.open(0);
  }

  open(page: number) {
    if (!this.opened()[page]) {
      // A record without answers clears only the first page: after that the child is like any other.
      const known = page && leavesEmpty(this.known) ? [] : this.known;
      const questions = questionGroups(this.pages[page].questions, known);
      findeyeDoc(questions);
      this.opened.update((opened) => [...opened, questions]);
    }
    this.page.set(page);
  }

  callFromChildDom({ group, list }: AnswerChange) {
    findeyeDoc(this.questions());
    if (HEIGHT_AND_WEIGHT.includes(group.question.controlName)) calcBmi(list);
  }

  /** The first page that isn't filled in. A pupil who isn't screened needs no more than the first answer. */
  unfinished(): number | undefined {
    const page = this.opened().findIndex((questions) => !allValid(questions));
    return page < 0 || NOT_SCREENED.includes(String(this.home())) ? undefined : page;
  }

  /** Those of this visit. */
  answers(): HealthAnswer[] {
    return generatePost(this.opened().flat());
  }

  /** With those from before to questions that weren't opened. */
  allAnswers(): SavedHealthAnswer[] {
    const asked = new Set(idsOf(this.opened().flatMap((questions) => questions.map(({ question }) => question))));
    const others = leavesEmpty(this.known) ? [] : this.known.filter(({ Qid }) => !asked.has(Number(Qid)));
    return [...others, ...this.answers()];
  }

  /** Photos that have arrived needn't go again: their answers become what is kept on the device. */
  takeKeys(kept: readonly SavedHealthAnswer[]) {
    for (const { question, answer } of flat(this.opened().flat()).filter((group) => isPhotoText(group.answer()))) {
      const row = kept.find(({ Qid }) => sameCode(Qid, question.controlName));
      if (row) answer.set(String(row.ResChar));
    }
  }
}

/** With the sub-questions that are in the form. */
const flat = (groups: readonly QuestionGroup[]): QuestionGroup[] =>
  groups.flatMap((group) => [group, ...flat(group.subques())]);

/** With the sub-questions that are closed. */
const idsOf = (questions: readonly HealthQuestion[]): number[] =>
  questions.flatMap(({ controlName, subques }) => [controlName, ...idsOf(subques)]);

/**
 * Opens or closes a card of a list, of which one at a time is open. When the question before it isn't filled in, the first
 * such question has its turn instead; its place in the list is the result.
 */
export function setFormValidation(list: readonly QuestionGroup[], tapped: QuestionGroup, open: boolean) {
  const place = list.indexOf(tapped);
  const gap = place && !list[place - 1].valid() ? list.findIndex((group) => !group.valid()) : undefined;
  openCard(list, list[gap ?? place], open);
  return gap;
}

function openCard(list: readonly QuestionGroup[], one: QuestionGroup, open = true) {
  for (const group of list) if (group.question.ques_type === KIND.card) group.answer.set(group === one && open);
}

/** Opens the cards that lead to the first question that isn't filled in. */
export function revealGap(list: readonly QuestionGroup[]) {
  const gap = list.find((group) => !group.valid());
  if (!gap) return;
  if (gap.question.ques_type === KIND.card) openCard(list, gap);
  revealGap(gap.subques());
}

/** On the eye page, which question 2 opens: a finding asks for the eleventh question, where the child is sent. */
export function findeyeDoc([eyes]: readonly QuestionGroup[]) {
  if (eyes?.question.controlName !== 2) return;
  const findings = eyes.subques();
  const followUp = findings[10];
  if (!followUp) return;
  const found = findings.some((group) => group !== followUp && group.answer() === '1');
  followUp.hidden.set(!found);
  followUp.required.set(found);
  if (!found) followUp.answer.set('');
}

/** Height (cm), weight (kg) and BMI are the last three of their list. */
export function calcBmi(list: readonly QuestionGroup[]) {
  const [height, weight, bmi] = list.slice(-3);
  if (!bmi) return;
  const value = Number(weight.answer()) / (Number(height.answer()) / 100) ** 2;
  const rounded = Math.round(value * 100) / 100;
  bmi.answer.set(rounded && Number.isFinite(rounded) ? String(rounded) : 'Invalid');
}
