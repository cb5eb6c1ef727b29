import { withActivities } from './activity-scores';

const pupil = { user_id: 7, assess_id: undefined };
const activity = (project_id: unknown) => ({ project_id, score: 5 });

it.each([
  ['assessed', [4, 5], { status: 'recorded', isAssessed: true, color_class: 'assess-status-green' }],
  ['partial', [4], { status: 'partial', isAssessed: true, color_class: 'partial' }],
  [null, [4, '0'], { status: 'partial' }],
  ['assessed', [0, 0], { status: 'not recorded', isAssessed: true, color_class: 'assess-status-red' }],
  ['absent', [4, 5], { status: 'absent', isAssessed: false, isSkipped: true }],
  ['cwsn', undefined, { status: 'cwsn', isAssessed: true, isSkipped: false, color_class: 'assess-status-lightblue' }],
])('A result "%s" with the activities %j', (status, projects, expected) => {
  const known = { student_id: 7, assess_id: 1, status, scores: projects?.map(activity) };
  expect(withActivities(pupil, 1, known)).toMatchObject({ ...expected, assess_id: 1 });
});

it('A pupil without a result is there to be recorded', () => {
  const open = withActivities(pupil, 1, undefined);
  expect(open).toMatchObject({ isAssessed: false, isSkipped: false });
  expect(open['status']).toBeUndefined();
});
