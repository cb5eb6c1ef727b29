import { isTooEarly, questionsOf, responseOf } from './feedback';

const option = (label: string | number) => ({ label });

it('asks only what is in use, and joins several answers in the order of the options', () => {
  const [one, several, other] = questionsOf([
    { ques_id: 1, ques_type: 4, ques_text: 'One', ques_option: [option('Yes')], isActive: '1' },
    { ques_id: 2, ques_type: '1', ques_text: 'Gone', ques_option: [option('Yes')], isActive: 0 },
    { ques_id: 3, ques_type: '5', ques_text: 'Several', ques_option: ['A', 2, 'C'].map(option), isActive: 1 },
    { ques_id: 4, ques_type: '2', ques_text: 'Other', ques_option: [option('Yes')], isActive: 1 },
  ]);
  expect([one, several, other].map(({ text }) => text)).toEqual(['One', 'Several', 'Other']);
  expect(responseOf(one, 'Yes')).toBe('Yes');
  expect(responseOf(several, ['C', '2', 'A'])).toBe('A,2,C');
  expect(other.options).toBeUndefined();
});

it('waits for the day from which one training can be rated', () => {
  expect([isTooEarly('25', '2023-06-02'), isTooEarly(25, '2023-06-03'), isTooEarly(28, '2023-06-02')]).toEqual([
    true,
    false,
    false,
  ]);
});
