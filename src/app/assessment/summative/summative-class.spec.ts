import { AssessmentWindow } from '../framework/answers';
import { KnownPupil } from '../framework/known-pupils.service';
import { Question } from '../framework/questions';
import { bySubject, pupilsWithResults } from './summative-class';

const window: AssessmentWindow = { id: 9, assessment_type: 4, class: '3', subject: 48 };
const question = (question_id: number, medium_id: number) =>
  ({ question_id, medium_id, class: 3, pass_logic: '1/2', questions: [] }) as unknown as Question;
const groups = [
  { key: '1', questions: [question(1, 16), question(2, 19)] },
  { key: '2', questions: [question(3, 16)] },
];
const known = (user_id: number, status?: string): KnownPupil => ({
  pupil: { user_id, assess_id: undefined, medium: 16 },
  result: status === undefined ? undefined : { student_id: user_id, assess_id: 9, status, grade: 2 },
});

describe('The pupils of a summative window', () => {
  it('are listed once there is any result, and have questions once there is one of their own', () => {
    expect(pupilsWithResults({ pupils: [known(1)], anyResult: false }, window, groups)[0].assess_id).toBeUndefined();
    const [one, two, three] = pupilsWithResults(
      { pupils: [known(1), known(2, ''), known(3, 'assessed')], anyResult: true },
      window,
      groups,
    );
    expect(one).toMatchObject({ assess_id: 9 });
    expect(one.questionset).toBeUndefined();
    expect(two).toMatchObject({ isAssessed: false, isSkipped: false, grade: 2, minimum_correct: 2 });
    expect(two.questionset!.map(({ question_id, level }) => [question_id, level])).toEqual([
      [1, '1'],
      [3, '2'],
    ]);
    expect(two.questionset![0].dropDwnOpns).toHaveLength(3);
    expect(three).toMatchObject({ isAssessed: true, student_status: 2 });
  });

  it('are of the first level when a result names none', () => {
    const none = known(1, 'assessed');
    none.result!['grade'] = '0';
    expect(pupilsWithResults({ pupils: [none], anyResult: true }, window, groups)[0].grade).toBe(1);
  });

  it.each(['absent', 'long_absent', 'cwsn'])('count as skipped, not as assessed, when they are %s', (status) => {
    const [pupil] = pupilsWithResults({ pupils: [known(1, status)], anyResult: true }, window, groups);
    expect(pupil).toMatchObject({ isAssessed: false, isSkipped: true });
  });
});

it('The subjects of a term keep their order within a rank, and unknown ones come first', () => {
  const windows = [8, 3, 48, 46, 45, 99].map((subject) => ({ ...window, subject }));
  expect(bySubject(windows).map(({ subject }) => subject)).toEqual([99, 48, 45, 46, 3, 8]);
});
