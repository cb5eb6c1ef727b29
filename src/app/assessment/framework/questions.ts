import { Code, Row, sameCode } from '../../core/http/envelope';
import { WindowPupil } from './answers';

export interface SubQuestion {
  id: Code;
  question: string;
  option_1?: string;
  option_2?: string;
  option_3?: string;
  option_4?: string;
  correct_answer: string;
  /** Set while a pupil is assessed: answered, with what, and rightly. */
  optioncheck?: boolean;
  selected_option?: string;
  passvalue_boolean?: boolean;
}

export interface Question {
  question_id: Code;
  question_title: string;
  question_type: string;
  questions: SubQuestion[];
  questions_to_display: Code;
  pass_logic: string;
  medium_id?: Code;
  class?: Code;
  /** The week that it is for. */
  module?: Code;
  term_id?: Code;
  /** The key of its level, where the questions of all levels stand in one list. */
  level?: string;
  pass?: boolean;
  alloptioncheck?: boolean;
}

/** The questions of one level group, and how far a pupil has come in it. */
export interface Level {
  /** "1" to "4", or "flat". */
  key: string;
  checkStatus: boolean;
  completeStatus: boolean;
  userid: Code;
  /** The questions stand under `questionsList_` and the pupil's id. */
  [questionsList: `questionsList_${string}`]: Question[];
}

export interface QuestionGroup {
  key: string;
  questions: Question[];
}

const OPTIONS = ['option_1', 'option_2', 'option_3', 'option_4'] as const;

/** How sub-questions and options are shown, by the question's type. */
export const KINDS: Record<string, { ask: 'text' | 'picture' | 'sound'; answer: 'text' | 'picture' } | undefined> = {
  direct: { ask: 'text', answer: 'text' },
  'Image Based Question': { ask: 'picture', answer: 'text' },
  images_based_answer: { ask: 'text', answer: 'picture' },
  image_based_qa: { ask: 'picture', answer: 'picture' },
  audia_based_question: { ask: 'sound', answer: 'text' },
};

const LEVELS_OF_CLASS: Record<string, string[]> = {
  1: ['1'],
  2: ['1', '2'],
  3: ['1', '2', '3'],
  4: ['1', '2', '3', '4'],
  5: ['1', '2', '3', '4'],
};

/**
 * The question groups of a subject: one for each level of the class, or a single flat one. `only` holds what every
 * question must have, such as its `module` or `term_id`.
 */
export function questionGroups(
  file: Row,
  subject: Code,
  classNumber: Code,
  questionSet?: string,
  only: Partial<Question> = {},
): QuestionGroup[] {
  const groups: Row = file[String(subject)] ?? {};
  const wanted = Object.entries(only) as [keyof Question, Code][];
  const listed = (key: string) =>
    questionsIn(groups[key]).filter((question) =>
      wanted.every(([name, value]) => sameCode(question[name] as Code, value)),
    );
  if (questionSet === 'flat') return groups['0'] ? [{ key: 'flat', questions: listed('0') }] : [];
  const levels = LEVELS_OF_CLASS[String(classNumber)] ?? [];
  return Object.keys(groups)
    .filter((key) => levels.includes(key))
    .map((key) => ({ key, questions: listed(key) }));
}

/** Lists in the file may be objects with the places as keys, or missing. */
const questionsIn = (group: Record<string, Question> | null): Question[] =>
  Object.values(group ?? {}).map((question) => ({ ...question, questions: Object.values(question.questions ?? {}) }));

/** A pupil's levels, with the questions for the pupil's medium and class. */
export function levelList(
  groups: readonly QuestionGroup[],
  pupil: Pick<WindowPupil, 'user_id' | 'medium'>,
  classNumber: Code,
): Level[] {
  const fits = (question: Question) =>
    sameCode(question.medium_id, pupil.medium) && sameCode(question.class, classNumber);
  return groups.map(({ key, questions }) => levelOf(key, questions.filter(fits), pupil.user_id));
}

export const levelOf = (key: string, questions: Question[], userid: Code): Level => ({
  checkStatus: false,
  completeStatus: false,
  key,
  userid,
  ...{ [`questionsList_${userid}`]: questions },
});

/** The questions of all levels in one list, each with its level. */
export const flatList = (levels: readonly Level[]): Question[] =>
  levels.flatMap((level) => questionsOf(level).map((question) => ({ ...question, level: level.key })));

/** The levels of such a list; ready levels are taken as they are. */
export function levelsFrom(list: readonly (Question | Level)[], userid: Code): Level[] {
  const ready = (entry: Question | Level): entry is Level => 'checkStatus' in entry;
  const questions = list.filter((entry) => !ready(entry)) as Question[];
  const keys = new Set(questions.map(({ level }) => level ?? 'flat'));
  const levels = [...keys].map((key) =>
    levelOf(
      key,
      questions.filter(({ level = 'flat' }) => level === key),
      userid,
    ),
  );
  return [...list.filter(ready), ...levels];
}

export const questionsOf = (level: Level): Question[] => level[`questionsList_${level.userid}`] ?? [];

export const optionsOf = (question: SubQuestion): string[] =>
  OPTIONS.map((name) => question[name] ?? '').filter((option) => option !== '');

/** The pictures and sounds of questions, by their names on the server. */
export function mediaOf(questions: Iterable<Question>): Set<string> {
  const files = [...questions].flatMap((question) => {
    const kind = KINDS[question.question_type];
    return question.questions.flatMap((sub) => [
      ...(kind && kind.ask !== 'text' ? [sub.question] : []),
      ...(kind?.answer === 'picture' ? optionsOf(sub) : []),
    ]);
  });
  return new Set(files);
}

/** At least one sub-question is put to the pupil, and no more than there are. */
function shownCount({ questions, questions_to_display }: Question): number {
  return Math.min(Math.max(Math.floor(Number(questions_to_display)) || 1, 1), questions.length);
}

/** Draws the sub-questions to put to the pupil; they keep their order. */
export function pickQuestions(question: Question, random = Math.random): SubQuestion[] {
  const picked = generateUniqueRandom(question.questions.length, shownCount(question), random);
  return question.questions.filter((_, index) => picked.has(index));
}

function generateUniqueRandom(length: number, count: number, random: () => number): Set<number> {
  const picked = new Set<number>();
  while (picked.size < count) picked.add(Math.floor(random() * length));
  return picked;
}

/** Takes an answer and judges the sub-question and its question anew. */
export function checkPassValue(chosen: string, subQuestion: SubQuestion, question: Question) {
  subQuestion.optioncheck = true;
  subQuestion.selected_option = chosen;
  const right = `${subQuestion.correct_answer}`.split(' ').slice(0, 2).join('_');
  const rightOption = OPTIONS.find((name) => name === right);
  subQuestion.passvalue_boolean = !!rightOption && String(subQuestion[rightOption]) === String(chosen);
  const [a, b] = `${question.pass_logic}`.split('/').map(Number);
  const asked = Math.max(Number(question.questions_to_display) || 1, 1); // also when there are fewer to show
  question.pass = rightAnswers(question) / asked >= a / b;
}

const rightAnswers = (question: Question) => question.questions.filter((q) => q.passvalue_boolean).length;

/** Whether every question has as many answers as were put to the pupil. */
export function checkValidation(questions: readonly Question[]): boolean {
  for (const question of questions) {
    question.alloptioncheck = question.questions.filter((q) => q.optioncheck).length >= shownCount(question);
  }
  return questions.every((question) => question.alloptioncheck);
}

const passedQuestions = (questions: readonly Question[]) => questions.filter((question) => question.pass).length;

/** A copy of the levels ready for a test: no answers, and the first one current. */
export function freshLevels(levels: readonly Level[]): Level[] {
  const copies = structuredClone(levels) as Level[];
  copies.forEach(openLevel);
  copies.forEach((level, index) => Object.assign(level, { checkStatus: index === 0, completeStatus: false }));
  return copies;
}

/** Makes a level the current one, without answers. */
export function openLevel(level: Level) {
  level.checkStatus = true;
  for (const question of questionsOf(level)) {
    question.pass = question.alloptioncheck = false;
    for (const subQuestion of question.questions) {
      subQuestion.optioncheck = subQuestion.passvalue_boolean = false;
      subQuestion.selected_option = '';
    }
  }
}

/** The level that the pupil is being asked at the moment. */
export const currentLevel = (levels: readonly Level[]) =>
  levels.find((level) => level.checkStatus && !level.completeStatus);

export type Step = 'incomplete' | 'next' | 'finished';

/**
 * Ends a level with the answers given: a passed one is marked, and the next one with questions becomes current. The
 * test is finished at the first failed level, or when none is left.
 */
export function submitLevel(levels: readonly Level[], minimumCorrect: Code): Step {
  const level = currentLevel(levels);
  const questions = level ? questionsOf(level) : [];
  if (!level || !questions.length) return 'finished';
  if (!checkValidation(questions)) return 'incomplete';
  if (!(passedQuestions(questions) >= Number(minimumCorrect ?? NaN))) return 'finished';
  level.completeStatus = true;
  const next = levels[levels.indexOf(level) + 1];
  if (!next || !questionsOf(next).length) return 'finished';
  openLevel(next);
  return 'next';
}

/** The answers of every level that the pupil has reached, as results carry them; some tell each one's level too. */
export function valueSet(levels: readonly Level[], { grade = false } = {}) {
  return levels
    .filter((level) => level.checkStatus)
    .flatMap((level) => questionsOf(level).map((question) => answersOf(question, grade ? { grade: level.key } : {})));
}

function answersOf<T extends object>(question: Question, more: T) {
  const answered = question.questions.filter((q) => q.optioncheck);
  const byId = (value: (q: SubQuestion) => unknown) =>
    Object.fromEntries(answered.map((q) => [String(q.id), value(q)]));
  return {
    question_id: question.question_id,
    pass: question.pass,
    answer: byId((q) => OPTIONS.find((name) => q[name] === q.selected_option)),
    correct_answer: byId((q) => q.correct_answer),
    score: rightAnswers(question),
    ...more,
  };
}

/** For each level with questions, how many there are and how many were passed: `g1_score`, `g1_qa_count` and so on. */
export function levelCounts(levels: readonly Level[]): Record<string, number> {
  const withQuestions = levels.filter((level) => questionsOf(level).length);
  return Object.fromEntries(
    withQuestions.flatMap((level) => [
      [`g${level.key}_score`, passedQuestions(questionsOf(level))],
      [`g${level.key}_qa_count`, questionsOf(level).length],
    ]),
  );
}
