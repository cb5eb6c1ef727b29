import {
  attributesOf,
  correctedScores,
  filledStars,
  keptScores,
  ratedWith,
  rowPerSkill,
  scoreOf,
  withStars,
} from './stars';

const attributes = attributesOf([
  { id: 1, attribute_name: 'Life Skills', attrib_desc: '', score: 5 },
  { id: 2, attribute_name: 'Values', attrib_desc: '', score: '3' },
  { id: 3, attribute_name: 'Wellness', attrib_desc: '', score: 0 },
]);
const score = (attribute_id: unknown, stars: number, idx_id: unknown = '') =>
  ({ attribute_id, score: stars, idx_id }) as ReturnType<typeof scoreOf>;

it('Every skill begins with one star, if it has any', () => {
  expect(attributes.map(({ values }) => values.length)).toEqual([5, 3, 0]);
  expect(attributes.map(filledStars)).toEqual([1, 1, 0]);
});

it('New ratings take the place of the stored ones; what was stored for a skipped pupil serves any skill', () => {
  const stored = [score('', 0, 90), score('2', 1, 20), score(1, 1)];
  const rated = ratedWith(
    attributes.map((attribute) => scoreOf(attribute)),
    stored,
  );
  expect(rated).toMatchObject({ status: 'recorded', score: 2, isAssessed: true });
  expect(rated.scores.map(({ idx_id }) => idx_id)).toEqual([90, 20, '']);
});

it('A skipped pupil keeps the stored ratings, and is sent with one at least', () => {
  expect(keptScores([score(1, 4, 10)])).toEqual({ score: 0, scores: [score(1, 4, 10)] });
  expect(keptScores(undefined).scores).toEqual([{ attribute_id: '', idx_id: '', is_active: 1, score: 0 }]);
});

it.each([
  ['assessed', [2, 3], { status: 'recorded', score: 5, isAssessed: true }],
  [undefined, [0], { status: 'not recorded', score: 0, isAssessed: true }],
  ['absent', [2], { status: 'absent', score: 0, isSkipped: true, isAssessed: false }],
  ['long_absent', undefined, { status: 'long_absent', isAssessed: true }],
])('A result "%s" with %j stars', (status, all, expected) => {
  const known = { student_id: 7, assess_id: 1, status, scores: all?.map((stars) => score(1, stars)) };
  expect(withStars({ user_id: 7, assess_id: undefined }, 1, known)).toMatchObject(expected);
});

it('A correction never overwrites a rating that it does not know', () => {
  const corrected = correctedScores(attributes, [score('2', 3)], [score(1, 9), score(2, 1)]);
  expect(corrected.map((own) => [own.attribute_id, own.score])).toEqual([
    [1, 9],
    [2, 3],
  ]);
  const rows = rowPerSkill(attributes, { user_id: 7, assess_id: 1, score: 12, scores: corrected });
  expect(rows).toMatchObject([
    { user_id: 7, attribute_id: 1, attribute_name: 'Life Skills', score: 9 },
    { user_id: 7, attribute_id: 2, score: 3 },
  ]);
});
