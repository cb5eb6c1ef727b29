import { always, codeOf } from '../app/core/questions/answers';
import { Question } from '../app/core/questions/question';
import { AnswerForm } from '../app/core/questions/answer-form';

interface Survey {
  open: () => AnswerForm;
  questions: readonly Question[];
  /** What a surveyor could answer. */
  answersTo: (question: Question, form: AnswerForm) => readonly unknown[];
  /** The controls whose every answer is tried; of others the first. */
  branches: readonly string[];
}

export const shownIn = (form: AnswerForm, questions: readonly Question[]) =>
  questions.filter(({ shows = always }) => shows(form.answers()));

/** Fills the survey in every way that its branches open, from top to bottom, until no question that shows is left. */
export function* waysThrough({ open, questions, answersTo, branches }: Survey): Generator<AnswerForm> {
  for (let way: { taken: number; of: number }[] = []; ;) {
    const form = open();
    const asked = new Set<Question>();
    const next = () =>
      shownIn(form, questions).find((one) => !asked.has(one) || codeOf(form.answers()[one.control]) === '');
    let step = 0;
    for (let question = next(); question && step < 200; question = next()) {
      const answers = answersTo(question, form);
      asked.add(question);
      if (!answers.length) {
        if (codeOf(form.answers()[question.control]) === '') throw new Error(`${question.control} has no answer`);
        continue;
      }
      const of = branches.includes(question.control) ? answers.length : 1;
      way[step] ??= { taken: 0, of };
      form.choose(question, answers[way[step].taken]);
      step += 1;
    }
    yield form;
    way = way.slice(0, step);
    while (way.length && way.at(-1)!.taken === way.at(-1)!.of - 1) way.pop();
    if (!way.length) return;
    way.at(-1)!.taken += 1;
  }
}
