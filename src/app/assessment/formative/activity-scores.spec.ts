import { activitiesOf, activityScore, recordOf, scoredWith } from './activity-scores';
import { knownPupil } from './recorded';

const scores = (...ids: (string | number)[]) => ids.map((project_id) => activityScore({ project_id, score: 5 }));

it.each([
  ['assessed', [4, 5], { status: 'recorded', isAssessed: true, color_class: 'assess-status-green' }],
  ['partial', [4], { status: 'partial', isAssessed: true, color_class: 'partial' }],
  [null, [4, '0'], { status: 'partial' }],
  ['assessed', [0, 0], { status: 'not recorded', isAssessed: true, color_class: 'assess-status-red' }],
  ['absent', [4, 5], { status: 'absent', isAssessed: false, isSkipped: true, status_of_assessed: 'Absent' }],
  ['long_absent', undefined, { isAssessed: true, isSkipped: false, status_of_assessed: 'Long absent' }],
])('A result "%s" with the activities %j', (status, projects, expected) => {
  const known = { student_id: 7, assess_id: 1, status, scores: projects && scores(...projects) };
  expect(knownPupil({ user_id: 7, assess_id: 0 }, 1, known, recordOf)).toMatchObject({ ...expected, assess_id: 1 });
});

it('A pupil without a result is there to be recorded', () => {
  const open = knownPupil({ user_id: 7, assess_id: 0 }, 1, undefined, recordOf);
  expect(open).toMatchObject({ isAssessed: false, isSkipped: false });
  expect(open.status).toBeUndefined();
});

it('No activity has no score, and keeps the id under which one was stored', () => {
  const stored = { project_id: '0', score: 8, idx_id: 30, url: 'x', total: 1 };
  const { scores: saved, status_of_assessed } = scoredWith([activityScore(stored), ...scores(4)]);
  expect(saved).toEqual([
    { project_id: 0, score: 0, idx_id: 30, fa_proof: undefined },
    { project_id: 4, score: 5, idx_id: '', fa_proof: undefined },
  ]);
  expect(status_of_assessed).toBe('Partial');
});

it('Activities are those of the class, subject and term', () => {
  const row = { id: '9', activity_name: 'Shape hunt', class: 3, subject_id: '7', term_id: 5 };
  const others = [{ class: 4 }, { subject_id: 8 }, { term_id: 6 }].map((other) => ({ ...row, ...other }));
  const window = { id: 1, assessment_type: 3, class: '3', subject: 7, term: '5' };
  expect(activitiesOf([...others, row], window).map(({ value }) => value)).toEqual([0, 9]);
});
