import { subjectsAndClasses, withAllSections } from './classroom-lists';
import {
  checkPassValue,
  checkValidation,
  flatList,
  freshLevels,
  levelCounts,
  levelList,
  levelsFrom,
  openLevel,
  pickQuestions,
  Question,
  questionGroups,
  questionsOf,
  submitLevel,
  valueSet,
} from './questions';
import { isOpen, studentOrder, timeText, weekOfMonth } from './records';

const question = (id: number, more: Partial<Question> = {}): Question => ({
  question_id: id,
  question_title: '',
  question_type: 'direct',
  medium_id: 1,
  class: '3',
  questions_to_display: 2,
  pass_logic: '1/2',
  questions: [1, 2, 3].map((n) => ({
    id: id * 10 + n,
    question: '',
    option_1: 'right',
    option_2: 'wrong',
    correct_answer: 'option 1',
  })),
  ...more,
});
const file = { 48: { 1: { a: question(1), b: question(2) }, 2: [question(3)], 3: [question(4)], 4: [question(5)] } };
const levelsOf = (classNumber: string) =>
  levelList(questionGroups(structuredClone(file), '48', classNumber, 'class'), { user_id: 7, medium: '1' }, '3');

/** Answers a level's shown questions, all right or all wrong. */
const answer = (questions: Question[], option: 'right' | 'wrong') => {
  for (const q of questions) for (const sub of pickQuestions(q)) checkPassValue(option, sub, q);
};

describe('A question set', () => {
  it('gives the levels of the class, or its flat list, with the questions for the pupil', () => {
    expect(levelsOf('1').map((level) => level.key)).toEqual(['1']);
    expect(levelsOf('5').map((level) => level.key)).toEqual(['1', '2', '3', '4']);
    expect(levelsOf('6')).toEqual([]);
    expect(questionGroups({ 3: { 0: [question(1)] } }, 3, 1, 'flat')).toMatchObject([{ key: 'flat' }]);
    const tamilOnly = levelList(questionGroups(file, 48, 1, 'class'), { user_id: 7, medium: 2 }, '3');
    expect(questionsOf(tamilOnly[0])).toEqual([]);
  });

  it('keeps to the week or term asked for, and becomes one list that gives the same levels again', () => {
    const weeks = {
      48: { 1: [question(1, { module: '7' }), question(2, { module: 8 })], 2: [question(3, { module: 7 })] },
    };
    const levels = levelList(questionGroups(weeks, 48, 3, 'any', { module: 7 }), { user_id: 7, medium: 1 }, 3);
    expect(levels.map((level) => questionsOf(level).map((q) => q.question_id))).toEqual([[1], [3]]);
    const again = levelsFrom(flatList(levels), 7);
    expect(again).toMatchObject(levels);
    expect(levelsFrom(levels, 7)).toEqual(levels);
    const answers = valueSet(freshLevels(again), { grade: true });
    expect(answers.map(({ question_id, grade }) => [question_id, grade])).toEqual([[1, '1']]);
  });

  it.each([
    [2, 2],
    ['9', 3],
    [0, 1],
    [undefined, 1],
  ])('puts %j of three sub-questions to the pupil as %i, in their order', (questions_to_display, count) => {
    const shown = pickQuestions(question(1, { questions_to_display })).map((q) => Number(q.id));
    expect(new Set(shown).size).toBe(count);
    expect(shown).toEqual([...shown].sort());
  });

  it('judges a changed answer again, and passes a question at exactly its ratio', () => {
    const q = question(1, { pass_logic: '2/3', questions_to_display: 3 });
    checkPassValue('right', q.questions[0], q);
    expect(q.pass).toBe(false);
    checkPassValue('right', q.questions[1], q);
    expect(q.pass).toBe(true);
    checkPassValue('wrong', q.questions[1], q);
    expect(q.pass).toBe(false);
  });

  it('judges by the number to be asked, also when there are fewer', () => {
    const q = question(1, { pass_logic: '2/3', questions_to_display: 5 });
    for (const sub of pickQuestions(q)) checkPassValue('right', sub, q);
    expect(q.pass).toBe(false);
    expect(checkValidation([q])).toBe(true);
  });

  it('leads through the levels to the first one failed', () => {
    const levels = levelsOf('3');
    openLevel(levels[0]);
    expect(submitLevel(levels, 1)).toBe('incomplete');
    answer(questionsOf(levels[0]), 'right');
    expect(submitLevel(levels, 1)).toBe('next');
    answer(questionsOf(levels[1]), 'wrong');
    expect(submitLevel(levels, 1)).toBe('finished');
    expect(levels.map((level) => level.completeStatus)).toEqual([true, false, false]);
    expect(levelCounts(levels)).toEqual({
      g1_score: 2,
      g1_qa_count: 2,
      g2_score: 0,
      g2_qa_count: 1,
      g3_score: 0,
      g3_qa_count: 1,
    });
    const answers = valueSet(levels);
    expect(answers.map(({ question_id, pass, score }) => [question_id, pass, score])).toEqual([
      [1, true, 2],
      [2, true, 2],
      [3, false, 0],
    ]);
    expect(Object.values(answers[2].answer)).toEqual(['option_2', 'option_2']);
  });

  it('fails every level of a pupil without a threshold', () => {
    const levels = levelsOf('1');
    openLevel(levels[0]);
    answer(questionsOf(levels[0]), 'right');
    expect(submitLevel(levels, undefined)).toBe('finished');
    expect(levels[0].completeStatus).toBe(false);
  });
});

describe('The assessment records', () => {
  it('order girls before boys before others, by name', () => {
    const pupils = [
      { name: 'a0', gender: 1 },
      { name: 'x2', gender: '2' },
      { name: 'b', gender: 3 },
      { name: 'X1', gender: 2 },
    ];
    expect(studentOrder(pupils).map((pupil) => pupil.name)).toEqual(['X1', 'x2', 'a0', 'b']);
  });

  it.each([
    ['2025-05-31T23:59', false],
    ['2025-06-01T00:00', true],
    ['2025-06-07T23:59', true],
    ['2025-06-08T00:00', false],
  ])('open a window of 1 to 7 June at %s: %s', (now, open) => {
    expect(isOpen({ start_date: '2025-06-01', end_date: '2025-06-07' }, new Date(now))).toBe(open);
    expect(isOpen({ start_date: null, end_date: null }, new Date(now))).toBe(false);
  });

  it.each([
    ['2025-09-07', 1],
    ['2025-09-08', 2],
    ['2025-06-01', 0],
    ['2025-06-09', 2],
  ])('place %s in week %i of its month', (day, week) => {
    expect(weekOfMonth(new Date(`${day}T12:00`))).toBe(week);
  });

  it('offer what the school year applies, and take a class saved without sections for the whole class', () => {
    const master = {
      academic_year_details: [{ id: 2, subjects_apply: '48, 999,3', classes_apply: '2,1,' }],
      classtype: [],
      medium_instruction: [],
      subject: [3, 48].map((id) => ({ id, subject: `Subject ${id}` })),
    };
    const counts = [1, 2, 3].map((class_id) => ({ class_id, section: 'B, A,C', students: 9 }));
    const { subjects, classes } = subjectsAndClasses(master, counts);
    expect(subjects.map(({ id }) => id)).toEqual([48, 3]);
    expect(classes.map((row) => [row.id, row.class_id])).toEqual([
      [1, 'Class 2'],
      [2, 'Class 1'],
    ]);
    const saved = withAllSections('[{ "class": 2 }, { "class": "1", "section": [{ "name": "C" }] }]', classes);
    expect(saved.map(({ section }) => section.map(({ name }) => name).join())).toEqual(['A,B,C', 'C']);
  });

  it('write a time without padding', () => {
    expect(timeText(new Date(2024, 2, 5, 9, 7, 4))).toBe('2024-3-5 9:7:4');
  });
});
