/*
 * Follows marks given by hand from the options of a question to the row that is queued. Marks go
 * in one at a time through withMark, the last one turns the pupil into an assessed one, and
 * manualRow reduces that pupil to what is sent. Skipping and the search are tried on the same
 * sample pupil.
 */
import { manualRow, markOptions, MarkPupil, searchall, skippedPupil, withMark } from './manual-marks';

const marks = { academic_id: 2, teacher_id: 't', assessment_type: '4', udise_code: 'u', grade_to_promo: 2 };
const question = (question_id: number, pass_logic: string) => ({
  question_id,
  pass_logic,
  question_title: '',
  question_type: 'direct',
  questions: [],
  questions_to_display: 1,
  dropDwnOpns: markOptions({ pass_logic }),
});
const questions = [question(1, '3/5'), question(2, '3/5'), question(3, '3/5')];
const pupil: MarkPupil = { user_id: 7, assess_id: 9, name: 'Devi P', grade: 2, questionset: questions };
/**
 * withMark works on questionList, not on questionset. Without this copy the list would be empty,
 * and `every` on an empty list is true, so the first mark would complete the pupil with 0 of 0.
 */
const listed: MarkPupil = { ...pupil, questionList: questions };

describe('Marks by hand', () => {
  it.each([
    ['3/5', [0, 1, 2, 3, 4, 5]],
    ['3', []],
    ['', []],
  ])('can be given for "%s": %j', (pass_logic, values) => {
    // "3" has no part after the slash, so the highest mark is undefined, `undefined >= 0` is false
    // and no option is offered.
    expect(markOptions({ pass_logic }).map(({ value }) => value)).toEqual(values);
  });

  it('complete a pupil with the last one, and can be changed then', () => {
    const partly = withMark(withMark(listed, 0, 5, marks), 1, 2, marks);
    expect(partly).toMatchObject({ quesStatus: 2, isChoolseOne: 2 });
    expect(partly.isAssessed).toBeUndefined();
    const done = withMark(partly, 2, 3, marks);
    // The score counts passed questions and doesn't add up marks: 5, 2 and 3 against a pass mark
    // of 3 give 2 of 3. The `g2` in the keys comes from the pupil's grade.
    expect(done).toMatchObject({ quesStatus: 1, isAssessed: true, g2_score: 2, g2_qa_count: 3, teacher_id: 't' });
    expect(withMark(done, 2, 0, marks)).toMatchObject({ g2_score: 1 });

    const row = manualRow(done);
    expect(row.questionset).toEqual({
      value_set: [
        { question_id: 1, pass: true, score: 5, grade: 2 },
        { question_id: 2, pass: false, score: 2, grade: 2 },
        { question_id: 3, pass: true, score: 3, grade: 2 },
      ],
    });
    expect(row).toMatchObject({ user_id: 7, Status: 'Assessed', grade_to_promo: 2 });
    expect(Object.keys(row)).not.toContain('name');
    expect(Object.keys(row)).not.toContain('questionList');
  });

  it('are not needed for a pupil who is skipped', () => {
    const skipped = skippedPupil(listed, 'Long_Absent', marks);
    const row = manualRow(skipped);
    expect(row).toMatchObject({
      Status: 'long_absent',
      isSkipped: true,
      isAssessed: false,
      skippedReason: 'Long_Absent',
    });
    expect(Object.keys(row)).not.toContain('questionset');
  });

  it.each([
    ['devi', 1],
    ['^dev.*p$', 1],
    ['7', 1],
    ['(', 0],
    ['', 2],
  ])('are found by "%s": %i', (text, count) => {
    // "(" is no valid pattern, so the search falls back to plain text and finds no match; an empty
    // text gives back all rows.
    expect(searchall([pupil, { user_id: 8, assess_id: 9, name: 'Kavitha S' }], text)).toHaveLength(count);
  });
});
