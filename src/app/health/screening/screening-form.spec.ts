import { choices, healthQuestion as question } from '../../../testing/health-question';
import { QuestionGroup, questionGroups } from './question-group';
import { HealthQuestion } from './question-master';
import { calcBmi, findeyeDoc, revealGap, ScreeningForm, setFormValidation } from './screening-form';

const form = (questions: HealthQuestion[]): QuestionGroup[] => questionGroups(questions, []);

describe('The health form', () => {
  it('leads on when the child is screened, and keeps what was answered on every page', () => {
    const home = question(1, 'choice', { page: 1, required: 1 });
    const eyes = question(2, 'text', { required: 1 });
    const pages = [home, eyes, question(3, 'text')].map((one) => ({ title: '', questions: [one] }));
    const screening = new ScreeningForm(
      pages,
      [2, 3].map((Qid) => ({ Qid, ResChar: `before ${Qid}` })),
    );
    const answer = (text: string) => screening.questions()[0].answer.set(text);
    const look = () => [screening.isLast(), screening.unfinished()];

    expect(look()).toEqual([true, 0]);
    answer('1');
    expect(look()).toEqual([true, undefined]);
    answer('3');
    expect(look()).toEqual([false, undefined]);
    screening.open(1);
    answer('');
    expect(look()).toEqual([false, 1]);
    expect(screening.answers()).toMatchObject([{ Qid: 1, ResChar: '3' }]);
    expect(screening.allAnswers()).toMatchObject([{ Qid: 3, ResChar: 'before 3' }, { Qid: 1 }]);

    screening.open(0);
    answer('1');
    expect(look()).toEqual([true, undefined]);
    screening.open(1);
    expect(screening.questions()[0].answer()).toBe('');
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
