import { HealthQuestion, KIND } from './question-master';
import {
  Answer,
  calcBmi,
  findeyeDoc,
  generatePost,
  QuestionGroup,
  questionGroups,
  revealGap,
  setFormValidation,
  StoredAnswer,
} from './question-group';

const question = (controlName: number, kind: keyof typeof KIND, more: Partial<HealthQuestion> = {}): HealthQuestion =>
  ({
    controlName,
    ques_type: KIND[kind],
    page: 2,
    ques_option: [],
    expected: [],
    value: '',
    subques: [],
    ...more,
  }) as unknown as HealthQuestion;
const choices = (...ids: string[]) => ({ ques_option: ids.map((id) => ({ id, value: `Choice ${id}` })) });
const stored = (answers: Record<number, string>): StoredAnswer[] =>
  Object.entries(answers).map(([Qid, ResChar]) => ({ Qid, ResChar }));
const form = (questions: HealthQuestion[], answers: Record<number, string> = {}) =>
  questionGroups(questions, stored(answers));
const sent = (groups: QuestionGroup[]) => generatePost(groups).map(({ Qid, ResChar }) => `${Qid}=${ResChar}`);

describe('The answers of the health form', () => {
  it.each<[string, HealthQuestion, StoredAnswer[], Answer]>([
    ['a choice without an answer is "no"', question(1, 'choice'), [], '2'],
    ['but not on the first page', question(1, 'choice', { page: 1 }), [], ''],
    ['what the department proposes', question(1, 'text', { value: 'none' }), [], 'none'],
    [
      'the last stored answer',
      question(1, 'text', { value: 'none' }),
      [...stored({ 1: 'a' }), ...stored({ 1: 'b' })],
      'b',
    ],
    [
      'a list that leaves the form empty',
      question(1, 'text', { value: 'none' }),
      [{ Qid: 1, ResChar: 'a', stdType: true }],
      '',
    ],
    ['a choice that is there', question(1, 'dropdown', choices('1', '2')), stored({ 1: '2' }), '2'],
    ['a choice that is gone', question(1, 'dropdown', { ...choices('1'), value: '1' }), stored({ 1: '9' }), ''],
    [
      'several, in the order of the choices',
      question(1, 'several', choices('2', '3', '4')),
      stored({ 1: '4,2,' }),
      ['2', '4'],
    ],
    ['a flag', question(1, 'flag'), stored({ 1: '1' }), true],
  ])('start from the device or the server: %s', (_, one, answers, expected) => {
    expect(questionGroups([one], answers)[0].answer()).toEqual(expected);
  });

  it('are collected in the order shown, each question before its sub-questions', () => {
    const groups = form([
      question(1, 'heading', { subques: [question(2, 'text'), question(3, 'text')] }),
      question(4, 'card', { expected: [true], subques: [question(5, 'choice')] }),
      question(6, 'several', choices('4', '7')),
      question(7, 'several', choices('4', '7')),
      question(8, 'flag'),
      question(0, 'text', { value: 'no id' }),
    ]);
    groups[0].subques()[1].answer.set('x');
    groups[2].answer.set(['4']);
    groups[3].answer.set(['4', '7']);
    expect(sent(groups)).toEqual(['3=x', '5=2', '6=4', '7=7,4,', '8=2']);
  });

  it('open sub-questions and close them, and these start from what is stored each time', () => {
    const parent = question(1, 'choice', { expected: ['1', '3'], subques: [question(2, 'text', { required: 1 })] });
    const [group] = form([parent], { 2: 'kept' });
    expect([group.valid(), sent([group])]).toEqual([true, ['1=2']]);
    group.answer.set('1');
    group.subques()[0].answer.set('');
    expect(group.valid()).toBe(false);
    group.answer.set('2');
    expect(group.valid()).toBe(true);
    group.answer.set('3');
    expect(sent([group])).toEqual(['1=3', '2=kept']);
  });

  it('are checked, but for what nobody can see', () => {
    const problem = (more: Partial<HealthQuestion>, answer: Answer) => {
      const [group] = form([question(1, 'text', more)]);
      group.answer.set(answer);
      return group.valid() || group.problem();
    };
    expect(problem({ required: 1 }, '')).toBe('required');
    expect(problem({ required: 1, hidden: 1 }, '')).toBe(true);
    expect(problem({ pattern: '\\d+' }, '12a')).toBe('pattern');
    expect(problem({ pattern: '^\\d+$' }, '')).toBe(true);
    expect(problem({ pattern: '[a-z' }, '12')).toBe(true);
  });

  it('let one card be open, and ask for what was left out before', () => {
    const card = (id: number, required: number) =>
      question(id, 'card', { expected: [true], subques: [question(id + 1, 'text', { required })] });
    const groups = form([question(1, 'text', { required: 1, value: 'x' }), card(10, 0), card(20, 1), card(30, 0)]);
    const state = () => groups.map((group) => group.answer());
    expect(setFormValidation(groups, groups[2], true)).toBeUndefined();
    expect(state()).toEqual(['x', false, true, false]);
    expect(setFormValidation(groups, groups[3], true)).toBe(2);
    expect(state()).toEqual(['x', false, true, false]);
    expect(setFormValidation(groups, groups[2], false)).toBeUndefined();

    groups[0].answer.set('');
    expect(setFormValidation(groups, groups[3], true)).toBe(0);
    expect(state()).toEqual(['', false, false, false]);
    groups[0].answer.set('x');
    revealGap(groups);
    expect(groups.map((group) => group.showsSubques())).toEqual([true, false, true, false]);
  });

  it('show where a child with an eye finding is sent, which is no finding itself', () => {
    const findings = [3, 4, 5, 6, 66, 8, 9, 10, 11, 12].map((id) => question(id, 'choice'));
    const followUp = question(13, 'dropdown', choices('1', '2'));
    const page = form([question(2, 'heading', { subques: [...findings, followUp] })]);
    const groups = page[0].subques();
    const last = groups[10];
    const look = () => {
      findeyeDoc(page);
      return [last.hidden(), last.required(), last.answer()];
    };
    expect(look()).toEqual([true, false, '']);
    groups[4].answer.set('1');
    expect(look()).toEqual([false, true, '']);
    last.answer.set('1');
    expect(look()).toEqual([false, true, '1']);
    groups[4].answer.set('2');
    expect(look()).toEqual([true, false, '']);
  });

  it.each([
    ['150', '45', '20'],
    ['160', '50', '19.53'],
    ['', '45', 'Invalid'],
    ['150', '', 'Invalid'],
    ['1.5 m', '45', 'Invalid'],
  ])('give the BMI of %s cm and %s kg', (height, weight, bmi) => {
    const groups = form([question(17, 'text'), question(14, 'text'), question(15, 'text'), question(16, 'text')]);
    groups[1].answer.set(height);
    groups[2].answer.set(weight);
    calcBmi(groups);
    expect(groups[3].answer()).toBe(bmi);
  });
});
