import { attributesOf, filledStars, stars, starScores, withStars } from './stars';

const attributes = attributesOf([
  { id: 1, attribute_name: 'Life Skills', score: 5 },
  { id: 2, attribute_name: 'Values', score: '3' },
  { id: 3, attribute_name: 'Wellness', score: 0 },
]);

it('Every skill begins with one star, if it has any', () => {
  expect(attributes.map(({ values }) => values.length)).toEqual([5, 3, 0]);
  expect(attributes.map(filledStars)).toEqual([1, 1, 0]);
  expect(stars(2, 4)).toEqual([false, false, true, true]);
});

it('New ratings take over the ids of the stored ones, by skill first', () => {
  const stored = [
    { attribute_id: '', idx_id: 90, score: 0 },
    { attribute_id: '2', idx_id: 20, score: 1 },
    { attribute_id: 1, idx_id: '', score: 1 },
  ];
  expect(starScores(attributes, stored).map(({ idx_id }) => idx_id)).toEqual([90, 20, '']);
});

it.each([
  ['assessed', [2, 3], { status: 'recorded', score: 5, isAssessed: true }],
  [undefined, [0], { status: 'not recorded', score: 0, isAssessed: true }],
  ['absent', [2], { status: 'absent', isSkipped: true, isAssessed: false }],
  ['long_absent', undefined, { status: 'long_absent', isAssessed: true }],
])('A result "%s" with %j stars', (status, scores, expected) => {
  const known = { student_id: 7, assess_id: 1, status, scores: scores?.map((score) => ({ score })) };
  expect(withStars({ user_id: 7, assess_id: undefined }, 1, known)).toMatchObject(expected);
});
