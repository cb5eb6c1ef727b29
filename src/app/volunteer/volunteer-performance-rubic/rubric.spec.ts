/*
 * Pins down the rules of the rubric without rendering a component: which marks are demanded, how
 * saved values are read back, and what is sent. Small answer maps go through selfReport, so the
 * cases speak in question numbers while the expectations use field names. The last group builds
 * records with verification and compares them after a trip through JSON, as the server would see
 * them.
 */
import { demanded, givenTo, initiativesOf, noMarks, savedMarks, selfReport, starsAfter, verification } from './rubric';

/**
 * Keys such as 3.1 turn into the text '3.1' as object keys; numbers as ids are covered by a test
 * of their own.
 */
const report = (answers: Record<string, string>) =>
  selfReport(Object.entries(answers).map(([q_id, volun_response]) => ({ q_id, volun_response })));

describe('what a teacher must give', () => {
  const always = ['volu_res_attd_jan', 'volu_res_attd_feb', 'volu_res_attd_mar', 'ac_year_verify'];
  it.each([
    ['nothing more for a "no"', { 3: '2', 4: '2', 6: '2', 7: '2' }, []],
    ['a score for each place with a photo', { 3: '1', 3.1: '', 3.3: 'a.jpg', 3.5: 'b.jpg' }, ['ques9', 'ques12']],
    ['none for a photo that does not show', { 3: '2', 3.1: 'a.jpg', 4: '', 4.1: 'b.jpg', 7: '2', 7.1: '1' }, []],
    ['none for the first material without its photo', { 4: '1', 4.3: 'a.jpg', 4.6: 'b.jpg' }, ['ques20']],
    ['a verdict on the screenshot of a message', { 6: '1', 7: '1', 7.1: '3,2' }, ['ques29', 'ques32', 'ques34']],
    ['none where the parents were met', { 7: '1', 7.1: '3' }, ['ques32']],
  ])('%s', (_, answers, more) => {
    // Sorted on both sides, because only the set of names matters and not their order.
    expect([...demanded(report(answers))].sort()).toEqual([...always, ...more, 'volun_overall_performance'].sort());
  });
});

it('reads question numbers as numbers or texts', () => {
  // 99 belongs to no known question and must vanish from the result.
  const rows = [3.1, '3.2', '7.1.1', 99].map((q_id) => ({ q_id, volun_response: `answer ${q_id}` }));
  expect(selfReport(rows)).toEqual({
    upd_plc_mention_photo1: 'answer 3.1',
    upd_plc_mention_purpose1: 'answer 3.2',
    stud_lrn_sts_parents: 'answer 7.1.1',
  });
});

it('leaves open what a saved evaluation lacks, and fills the rest with numbers', () => {
  const saved = { upload_score1: '0', upload_score2: '', ac_year_verify: '6', did_you_talk_them_verify: 0 };
  // Photos 3.1 and 3.3 make ques6 and ques9 due. The saved '0' is a real score for ques6, the
  // empty ques9 stays open, and ques12 is not due and becomes 0. For ques32 a 0 is no verdict, so
  // it is open again, while ques34 is not due without a way of talking.
  const marks = savedMarks(saved, report({ 3: '1', 3.1: 'a.jpg', 3.3: 'b.jpg', 7: '1' }));
  expect(marks).toMatchObject({ ques6: 0, ques9: '', ques12: 0, ac_year_verify: 6, ques32: '', ques34: 0 });
  expect(marks).toMatchObject({ volu_res_attd_jan: '', volu_res_attd_score_jan: 0, volun_overall_performance: '' });
});

it.each([
  ['by their labels', 'Yarrowen,Belvintor ', '1,2', [2, 1]],
  ['by place when there are none', '', '1,2', [1, 2]],
  ['and leaves open what was not saved', 'Belvintor ', '2', [2, '']],
])('takes saved verdicts %s', (_, initiate_have_participate, initiate_have_participate_verify, verdicts) => {
  const saved = { initiate_have_participate, initiate_have_participate_verify };
  // The answer names 7 before 4, but the rows come out as 4, then 7. With the labels
  // 'Yarrowen,Belvintor ' and the verdicts '1,2', row 4 finds the second place and gets 2, and row
  // 7 gets 1.
  const initiatives = initiativesOf(report({ 1: '7, 4' }), saved);
  expect(initiatives.map(({ verdict }) => verdict)).toEqual(verdicts);
});

it('takes the last star away at the second tap', () => {
  // A tap on 3 of 3 leaves 2, and a tap on 1 of 1 leaves an empty mark rather than 0, so that the
  // stars count as missing again.
  expect([starsAfter('', 3), starsAfter(3, 3), starsAfter(1, 1), starsAfter(4, 2)]).toEqual([3, 2, '', 2]);
});

describe('the record that is sent', () => {
  const record = (chosen: string, verdicts: number[], marks = {}) => {
    const initiatives = initiativesOf(report({ 1: chosen })).map((row, index) => ({
      ...row,
      verdict: verdicts[index],
    }));
    const context = { id: undefined, volunteer: 7, teacher: 1002 };
    // The trip through JSON drops undefined fields, which lets the tests tell a field that is
    // absent from one that is empty.
    return JSON.parse(JSON.stringify(verification({ ...noMarks(), ...marks }, initiatives, context)));
  };

  // Accepting 1 and 4 adds up 4 + 5 = 9. Rejecting both leaves the score out, whereas accepting
  // choice 8 sends a score of 0.
  it.each([
    ['1,4', [2, 2], { initiate_have_participate: 'Orvane,Belvintor ', initiate_have_participate_score: 9 }],
    ['1,4', [1, 1], { initiate_have_participate: 'Orvane,Belvintor ' }],
    ['8', [2], { initiate_have_participate: 'எதுவும் இல்லை', initiate_have_participate_score: 0 }],
    ['', [], {}],
  ])('has the initiatives %s with the verdicts %j', (chosen, verdicts, expected) => {
    const sent = record(chosen, verdicts);
    const { initiate_have_participate, initiate_have_participate_score } = sent;
    expect(JSON.parse(JSON.stringify({ initiate_have_participate, initiate_have_participate_score }))).toEqual(
      expected,
    );
    expect(sent.initiate_have_participate_verify).toBe(verdicts.length ? verdicts.join() : undefined);
    expect(sent.id).toBe('');
    expect('latitude' in sent).toBe(false);
  });

  it('is the same once the server gives it back as texts', () => {
    const VolunResponse = Object.entries({ 1: '1,4', 3: '1', 3.1: 'a.jpg', 7: '2' }).map(([q_id, volun_response]) => ({
      ...{ q_id, volun_response },
    }));
    const sent = record('1,4', [2, 1], { ques6: 0, volu_res_attd_jan: '4', ac_year_verify: 2 });
    // Imitates a server that returns texts, with null where an empty text was sent.
    const stored = Object.fromEntries(Object.entries(sent).map(([name, value]) => [name, String(value) || null]));
    const volunteer = { VolId: 7, VolName: 'Amudha', Tc_Status: 2, VolunResponse, TcVerifyGet: [stored] };
    // This equality is what lets a sent record be recognised in a later answer, though one side
    // holds numbers and the other texts.
    expect(givenTo(volunteer)).toEqual(givenTo(volunteer, sent));
  });

  it.each([
    [{}, ['', '2']],
    [{ ques32: 1, ques34: 1 }, ['0', '0']],
    [{ ques32: 2, ques34: 2 }, ['2', '2']],
  ])('scores the verdicts %j', (marks, scores) => {
    const { did_you_talk_them_score, stud_lrn_sts_parnts_score } = record('', [], marks);
    expect([did_you_talk_them_score, stud_lrn_sts_parnts_score]).toEqual(scores);
  });
});
