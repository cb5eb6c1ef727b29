import { checkStdIsIn, noteOf, problemOf, recordedPupil, sheetData } from './answer-sheet';
import { manualRow, MarkPupil } from './manual-marks';

const questionset = [1, 2, 3, 4].map((question_id) => ({ question_id, pass_logic: '1/1' })) as MarkPupil['questionset'];
const pupils: MarkPupil[] = [
  { user_id: 4101000070, assess_id: 9, name: 'Balaji E', grade: 2, questionset },
  { user_id: 4101000071, assess_id: 9, name: 'Gomathi S', grade: 2, questionset, isAssessed: true },
];
const marks = { academic_id: 2, teacher_id: 't', assessment_type: '4', udise_code: 'u' };
const line = (number: string, alphabets = 'YNYYNNNNNN') => checkStdIsIn(pupils, { number, alphabets });

describe('A line of an answer sheet', () => {
  it('belongs to a pupil, who may have a result already', () => {
    expect(line('4101000070')).toMatchObject({ isAssd: false, isInvalidId: false });
    expect(line('4101000071')).toMatchObject({ isAssd: true });
    expect(line('4101000099')).toMatchObject({ isInvalidId: true });
    expect(noteOf(pupils, line('4101000070'))).toBeUndefined();
    const withoutQuestions = [{ ...pupils[0], questionset: undefined }];
    expect(noteOf(withoutQuestions, line('4101000070'))).toContain('no questions');
  });

  it.each([
    ['4101000070', 'YNYYNNNNNN', undefined],
    ['', '?', undefined],
    ['41010O0070', 'YNYYNNNNNN', 'Only digits are allowed'],
    ['410100', 'YNYYNNNNNN', 'Minimum length of 10 numbers is required'],
    ['41010000700', 'YNYYNNNNNN', '10 numbers only allowed'],
    ['4101000070', 'YNYY.NNNNN', 'Only characters are allowed'],
    ['4101000070', '', 'Minimum length of 10 characters is required'],
    ['4101000070', 'YNYYNNNNNNN', '10 characters only allowed'],
    ['4101000071', 'YN', undefined],
  ])('with "%s" and "%s" has the problem %s', (number, alphabets, problem) => {
    expect(problemOf(line(number, alphabets))).toBe(problem);
  });

  it('judges as many questions as the pupil has; all letters are told beside the result', () => {
    const row = manualRow(recordedPupil(pupils[0], line('4101000070', 'YnyYNNNNNN'), marks));
    expect(row).toMatchObject({ isAssessed: true, g2_score: 3, g2_qa_count: 4, teacher_id: 't' });
    expect(row.questionset).toMatchObject({ value_set: [1, 0, 1, 1].map((score) => ({ score })) });
    const rows = [line('4101000070'), line('4101000071'), { ...line('4101000072'), skipped: 'Absent_today' as const }];
    const told = sheetData(rows);
    expect(Object.keys(told)).toEqual(['4101000070', '4101000072']);
    expect(told['4101000070']).toMatchObject({ 1: 'Y', 2: 'N', 10: 'N' });
    expect(Object.values(told['4101000072']).join('')).toBe('NNNNNNNNNN');
  });

  it('of a skipped pupil tells the reason; one skipped on an earlier day can be judged', () => {
    const skipped = recordedPupil(pupils[0], { ...line('4101000070'), skipped: 'Long_Absent' }, marks);
    expect(manualRow(skipped)).toMatchObject({ Status: 'long_absent', isSkipped: true, student_status: '' });
    expect(recordedPupil(skipped, line('4101000070'), marks)).toMatchObject({ isAssessed: true, isSkipped: false });
  });
});
