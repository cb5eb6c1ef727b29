import type { SavedHealthAnswer } from '../../core/api/health';
import { choices, healthQuestion as question } from '../../../testing/health-question';
import { HealthQuestion } from './question-master';
import { Answer, generatePost, QuestionGroup, questionGroups } from './question-group';

const stored = (answers: Record<number, string>): SavedHealthAnswer[] =>
  Object.entries(answers).map(([Qid, ResChar]) => ({ Qid, ResChar }));
const form = (questions: HealthQuestion[], answers: Record<number, string> = {}) =>
  questionGroups(questions, stored(answers));
const sent = (groups: QuestionGroup[]) => generatePost(groups).map(({ Qid, ResChar }) => `${Qid}=${ResChar}`);

describe('The answers of the health form', () => {
  it.each<[string, HealthQuestion, SavedHealthAnswer[], Answer]>([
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
});
