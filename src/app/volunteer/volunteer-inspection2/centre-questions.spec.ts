import { CentreQuestion } from '../../core/api/volunteer';
import { Code } from '../../core/http/envelope';
import { Answer, answered, answerRow, faultsOf, isShown, KIND, withSchool } from './centre-questions';
import { listedVisit, ownVisit, visitBody } from './centre-visit';

const choices = JSON.stringify([1, 2, 3, 4, 5, 7, 8, 9].map((id) => ({ id, name: `No. ${id}` })));

const question = (q_id: Code, kind: number, more: Partial<CentreQuestion> = {}): CentreQuestion => ({
  ...{ id: `m${q_id}`, q_id, q_text: '', q_sub_id: '', q_type_id: String(kind), q_option: choices, q_validation: 0 },
  ...{ q_min_valid: '', q_max_valid: null, q_pattern: '', sub_q_count: 0, qus_subanswer: '', match_sub_quest: '' },
  ...{ dropdown_type: '', qus_disable: '', split_score: null },
  ...more,
});

const below = (q_id: number, match_sub_quest: Code, qus_subanswer: Code, more: Partial<CentreQuestion> = {}) =>
  question(q_id, KIND.text, { q_sub_id: String(q_id), match_sub_quest, qus_subanswer, ...more });

const form = (...questions: CentreQuestion[]) => questions.map(answerRow);

describe('questions below others', () => {
  it.each([
    [KIND.yesNo, '1', '1', true],
    [KIND.yesNo, '1,2', '1', false],
    [KIND.yesNo, '', '1', false],
    [KIND.oneOf, '2,5,7,9', 7, true],
    [KIND.oneOf, '2,5,7,9', 9, false],
    [KIND.someOf, '2,5,7,9', [1, 9], true],
    [KIND.someOf, 3, [1, 2], false],
  ])('kind %s, for the answers "%s": %j shows it: %s', (kind, subanswer, answer, shows) => {
    const rows = form(question(2, kind, { sub_q_count: '1' }), below(2.1, '2', subanswer));
    expect(isShown(answered(rows, 0, answer)[1])).toBe(shows);
  });

  it('leave the questions of others alone, but for several choices', () => {
    const other = (kind: number) => form(question(2, kind, { sub_q_count: 5 }), below(3.1, 3, 1));
    expect(isShown(answered(other(KIND.yesNo), 0, '1')[1])).toBe(false);
    expect(isShown(answered(other(KIND.someOf), 0, [1])[1])).toBe(true);
  });

  it('are asked anew at every answer, and are required where the choice demands it', () => {
    let rows = answered(form(question(2, KIND.oneOf, { sub_q_count: 1 }), below(2.1, 2, '2,5')), 0, 2);
    rows = answered(answered(rows, 1, 'typed'), 0, 5);
    expect(rows[1]).toMatchObject({ qusRes: '', qusActive: '1', isRequired: true, qusValidation: 0 });
    expect(answered(rows, 0, 1)[1]).toMatchObject({ qusActive: '', isRequired: false });
    const mild = answered(form(question(2, KIND.yesNo, { sub_q_count: 1 }), below(2.1, 2, 1)), 0, '1');
    expect(mild[1]).toMatchObject({ qusActive: '1', isRequired: false });
  });
});

const split_score = JSON.stringify([
  { id: 1, score: '2' },
  { id: 3, score: 1 },
  { id: 8, score: 4 },
]);

it.each<[string, number, Code, Answer, Code]>([
  ['yes or no', KIND.yesNo, 2, '1', '2'],
  ['no entry', KIND.oneOf, 2, 2, ''],
  ['a sum', KIND.someOf, 2, [3, 1], 3],
  ['one that is not listed', KIND.someOf, 2, [3, 2], 1],
  ['only the first choice', KIND.someOf, '7.1', [3, 1], '2'],
  ['a number', KIND.number, 2, '40', '2'],
  ['a long text', KIND.longText, 2, 'text', ''],
])('scores %s', (_, kind, q_id, answer, score) => {
  const rows = form(question(1, KIND.text), question(q_id, kind, { split_score }));
  const given = answered(rows, 1, answer);
  expect(given[1].qusResScore).toBe(score);
  expect(answered(given, 1, kind === KIND.someOf ? [] : '')[1].qusResScore).toBe('');
});

it('takes "none" alone in the first question, without a score', () => {
  const rows = answered(form(question(1, KIND.someOf, { split_score })), 0, [8, 3]);
  expect(rows[0]).toMatchObject({ qusRes: [8], qusResScore: '' });
});

describe('the school of a code', () => {
  const school = { SclId: 1, SclNam: 'Hill School', DistID: '3', BlkID: 31 };
  const rows = form(
    question(4, KIND.number, { sub_q_count: 4 }),
    below(4.1, 4, '', { q_max_valid: 5 }),
    below(4.2, 4, '', { q_type_id: KIND.oneOf, dropdown_type: '1' }),
    below(4.3, 4, '', { q_type_id: KIND.oneOf, dropdown_type: 2 }),
    below(4.4, 4, ''),
  );
  const known = withSchool(answered(rows, 0, '90010200301'), 0, school);

  it('is filled in and locked', () => {
    expect(known.map(({ qusRes }) => qusRes)).toEqual(['90010200301', 'Hill School', 3, 31, '']);
    expect(known.map(({ qusDisable }) => qusDisable)).toEqual(['', '1', '1', '1', '']);
    expect(known.every((row) => row === known[0] || (isShown(row) && row.isRequired))).toBe(true);
    expect(faultsOf(known[1])).toEqual([]); // nobody could correct it
    const unnamed = withSchool(answered(rows, 0, '90010200301'), 0, { ...school, SclNam: '' });
    expect(unnamed[1]).toMatchObject({ qusRes: '', qusDisable: '' });
  });

  it('stays while a digit is missing, and goes with the next code', () => {
    const shorter = answered(known, 0, '9001020030');
    expect(shorter[1].qusRes).toBe('Hill School');
    const next = answered(shorter, 0, '90010200302');
    expect(next.slice(1, 4)).toMatchObject(Array(3).fill({ qusRes: '', qusDisable: '' }));
    const wrong = withSchool(next, 0, { SclId: '' });
    expect(wrong[0]).toMatchObject({ qusRes: '', isRequired: true });
    expect(wrong.slice(1).some(isShown)).toBe(false);
  });
});

it.each<[number, Partial<CentreQuestion>, string, string[]]>([
  [KIND.text, { q_pattern: '[a-z]+|\\d+', q_min_valid: 3 }, 'ab1', ['Enter valid data']],
  [KIND.text, { q_pattern: '(', q_min_valid: '3' }, 'ab', ['Enter the minimum 3 text']],
  [KIND.number, { q_min_valid: 3 }, '12', ['Enter the minimum 3 digit number']],
  [KIND.time, { q_max_valid: 3 }, '2026-03-04T10:00:00', ['Enter valid data']],
  [KIND.mail, { q_pattern: 'x', q_min_valid: 3 }, '', []],
])('tells what is wrong: kind %s, %j, "%s"', (kind, rule, answer, faults) => {
  expect(faultsOf({ ...answerRow(question(1, kind, rule)), qusRes: answer })).toEqual(faults);
});

it('sends every question, and knows the visit again', () => {
  let rows = form(question(1, KIND.someOf), question(2, KIND.oneOf), question(3, KIND.oneOf), question(4, KIND.photo));
  rows = [...answered(answered(answered(rows, 0, [3, 1]), 1, '2'), 3, 'p.jpg')];
  const context = { volunteer: '7', visitor: 'me', day: '2026-03-04' };
  const { HvbVolunteer, records } = JSON.parse(JSON.stringify(visitBody(rows, context)));
  expect(HvbVolunteer).toMatchObject([{ SurveyMonth: '03', surveyDate: '2026-03-04', QGroupId: 2 }]);
  expect(records[0]).toMatchObject({ master_idx_id: 'm1', volun_response: '1,3', volun_response_text: '1,3' });
  expect(records[1]).toMatchObject({ volun_response: '2', volun_response_text: 'No. 2', volun_score: '' });
  expect(records[2]).toMatchObject({ volun_response: '' });
  expect(records[2]).not.toHaveProperty('volun_response_text');
  expect(records[2]).not.toHaveProperty('latitude');

  const Answers = records.map((record: object, i: number) => ({ ...record, RespInt: rows[i].qusType }));
  const listed = listedVisit({
    srvyDt: '2026-03-04T00:00:00',
    vol_Name: '',
    vol_PhnNo: 52,
    district_name: '',
    Answers,
  });
  expect(listed).toEqual(ownVisit(rows, '2026-03-04', 52));
});
