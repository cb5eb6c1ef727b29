import { Row } from '../../core/http/envelope';
import { dateLimits } from './question-rules';
import { SectionForm } from './section-form';

const question = (id: string, question_type: string, more: Row = {}) => ({
  id,
  question_type,
  validation: '',
  required: 0,
  parent_question_id: '',
  parent_id: null,
  ...more,
});
const child = (id: string, parent: string, show_child_answer: string, more: Row = {}) =>
  question(id, 'text', { parent_question_id: parent, show_child_answer, required: 1, ...more });
const idsOf = (form: SectionForm) => form.asked().map(({ id }) => id);

describe('SectionForm', () => {
  it('asks what an answer calls for, requires it, and keeps what is hidden again', () => {
    const form = new SectionForm([
      question('a', 'yesno'),
      child('b', 'a', '1', { required: 0 }),
      question('c', 'mmcq'),
      child('d', 'c', '1,3'),
      question('e', 'mcq'),
      child('f', 'e', '1,3'),
    ]);
    expect(idsOf(form)).toEqual(['a', 'c', 'e']);
    expect(form.isValid()).toBe(true);

    form.answers.patchValue({ a: '1', c: ['3', '5'], e: '1' });
    expect(idsOf(form)).toEqual(['a', 'b', 'c', 'd', 'e']);
    expect(form.isValid()).toBe(false);
    form.answers.patchValue({ b: 'மணி 2', d: 'x' }); // a question that comes with another's answer has no other rule
    expect(form.isValid()).toBe(true);
    form.answers.patchValue({ a: '2' });
    expect(idsOf(form)).toEqual(['a', 'c', 'd', 'e']);
    expect(form.toStore()).toEqual({ a: '2', b: 'மணி 2', c: '3,5', d: 'x', e: '1', f: null });
  });

  it('opens again as it was saved', () => {
    const questions = [question('a', 'mmcq'), child('b', 'a', '2'), question('c', 'text'), { id: 'inline' }];
    const form = new SectionForm(questions, { a: '4', b: null, c: 'one, two' });
    expect(form.answers.getRawValue()).toEqual({ a: ['4'], b: null, c: 'one, two' });
    expect(idsOf(form)).toEqual(['a', 'c']);
  });

  it.each([
    ['number', 'min=2&&max=5', ['2', '5', '3.5', ''], ['1', '7', '1a']],
    ['number', 'min=&&max=', ['0', '999'], []],
    ['text', 'min=3&&max=', ['abc', ''], ['ab', 'மணி', 'abc1']],
    ['mmcq', 'min=&&max=2', [['1', '2'], []], [['1', '2', '3']]],
  ])('judges a %s by "%s"', (type, validation, good, bad) => {
    const form = new SectionForm([question('a', type, { validation })]);
    const isGood = (answer: string | string[]) => {
      form.answers.patchValue({ a: answer });
      return form.isValid();
    };
    expect(good.filter((answer) => !isGood(answer))).toEqual([]);
    expect(bad.filter(isGood)).toEqual([]);
  });
});

it.each([
  ['dateValid=future_date&&date_length=&&date_value=', { min: '2027-01-01' }],
  ['dateValid=future_date&&date_length=&&date_value=2027-03-01', { min: '2027-03-01' }],
  ['dateValid=past_date&&date_length=&&date_value=', { max: '2026-12-30' }],
  ['dateValid=ndate_past&&date_length=7&&date_value=', { min: '2026-12-24', max: '2026-12-31' }],
  ['dateValid=ndate_future&&date_length=1&&date_value=', { min: '2026-12-31', max: '2027-01-01' }],
  ['date_length=7&&dateValid=ndate_past', {}],
])('the calendar follows "%s"', (validation, limits) => {
  expect(dateLimits({ validation }, new Date(2026, 11, 31, 23))).toEqual(limits);
});
