/*
 * Plays summative tests through from the fresh copy to the result. The helper answers and submits
 * one level after the other and then closes the test, and the cases check the closed pupil or the
 * row made from it. The sample pupil has two questions at level 1 and one each at levels 2 and 3.
 */
import { checkPassValue, currentLevel, Question, questionsOf, submitLevel } from '../framework/questions';
import { assessedPupil, resultRow, skippedPupil, SummativePupil, testCopy } from './question-test';

const question = (question_id: number, level: string): Question => ({
  question_id,
  level,
  question_title: '',
  question_type: 'direct',
  questions: [{ id: 1, question: '', option_1: 'right', option_2: 'wrong', correct_answer: 'option 1' }],
  questions_to_display: 1,
  pass_logic: '1/1',
});
const marks = { academic_id: 2, teacher_id: 't', assessment_type: '4' };

function assess(pupil: SummativePupil, answers: string[], questionSet?: string) {
  const tested = testCopy(pupil, questionSet);
  // One answer stands for a whole level: it is given to each question of the current level before
  // that level is submitted. The `!` relies on a level being there, so a case mustn't list more
  // answers than there are levels to ask.
  for (const answer of answers) {
    for (const own of questionsOf(currentLevel(tested.questionset)!)) checkPassValue(answer, own.questions[0], own);
    submitLevel(tested.questionset, pupil.minimum_correct);
  }
  return assessedPupil(tested, marks);
}

describe('A summative test', () => {
  const pupil: SummativePupil = {
    user_id: 7,
    assess_id: 9,
    name: 'Devi P',
    minimum_correct: 1,
    student_failed_grade: '3',
    questionset: [question(1, '1'), question(2, '1'), question(3, '2'), question(4, '3')],
  };

  it('tells the level reached, the one failed and how many questions of each were passed', () => {
    const row = resultRow(assess(pupil, ['right', 'wrong']));
    // Level 1 is the last one completed and becomes the status; level 2 is still the current one
    // and so counts as failed.
    expect(row).toMatchObject({ status: '1', student_status: '1', student_failed_grade: '2', Status: 'assessed' });
    expect(row).toMatchObject({
      g1_score: 2,
      g1_qa_count: 2,
      g2_score: 0,
      g2_qa_count: 1,
      g3_score: 0,
      g3_qa_count: 1,
    });
    // toMatchObject compares the length of arrays too, so question 4 of level 3, which was never
    // reached, must be absent here although it counts in g3_qa_count.
    expect(row.questionset).toMatchObject({
      value_set: [
        { question_id: 1, pass: true, answer: { 1: 'option_1' }, score: 1, grade: '1' },
        { question_id: 2, grade: '1' },
        { question_id: 3, pass: false, answer: { 1: 'option_2' }, score: 0, grade: '2' },
      ],
    });
    expect(Object.keys(row)).not.toContain('name');
  });

  // The pupil starts with a failed grade of 3, so the first case also shows that testCopy clears
  // it. In the flat case testCopy keeps the pupil's own status, which is undefined here, instead
  // of taking the first level's key.
  it.each([
    ['passed as a whole fails no level', ['right', 'right', 'right'], undefined, '3', undefined],
    ['failed at once stays at the first level', ['wrong'], undefined, '1', '1'],
    ['without levels tells no level when it is failed', ['wrong'], 'flat', undefined, 'flat'],
  ])('%s', (_, answers, questionSet, status, student_failed_grade) => {
    const questionset = questionSet ? [question(1, 'flat')] : pupil.questionset;
    expect(assess({ ...pupil, questionset }, answers, questionSet)).toMatchObject({ status, student_failed_grade });
  });

  it('can be skipped', () => {
    // `status` holds the first level, set by testCopy, while the status given by skippedAs goes
    // into `Status`.
    expect(skippedPupil(testCopy(pupil), 'CWSN_student', marks)).toMatchObject({
      isSkipped: true,
      isAssessed: false,
      Status: 'cwsn',
      status: '1',
      student_status: '',
      skippedReason: 'CWSN_student',
    });
  });
});
