import { MonthRatings } from '../../core/api/volunteer';
import { Code, sameCode } from '../../core/http/envelope';

/** How well a centre was attended, as a teacher rates it. */
export const RATINGS = [
  { value: '1', label: 'High (10 and above Students)', score: 5 },
  { value: '2', label: 'Good (6-10 Students)', score: 3 },
  { value: '3', label: 'Less (1-5 Students)', score: 2 },
  { value: '4', label: 'Irrelevant/No attendance ( 0 Students)', score: 0 },
];

export const YEAR = 2024;

export const RATED_MONTHS = [
  { month: 1, Mnth: 'January 2024', heading: 'January 2024', name: 'jan' },
  { month: 2, Mnth: 'February 2024', heading: 'Febraury 2024', name: 'feb' },
  { month: 3, Mnth: 'March 2024', heading: 'March 2024', name: 'mar' },
] as const;

type Name = (typeof RATED_MONTHS)[number]['name'];

export const ratingField = (name: Name) => `volu_res_attd_${name}` as const;
const scoreField = (name: Name) => `volu_res_attd_score_${name}` as const;

/** No rating, and no points, are an empty text. */
const filled = (value: Code) => (sameCode(value, 0) ? '' : (value ?? ''));

/** The ratings and scores of a record, and nothing else of it. */
export const monthRatings = (record: Partial<MonthRatings> = {}): MonthRatings =>
  Object.fromEntries(
    RATED_MONTHS.flatMap(({ name }) => [
      [ratingField(name), String(filled(record[ratingField(name)]))],
      [scoreField(name), filled(record[scoreField(name)])],
    ]),
  ) as MonthRatings;

export const rated = (ratings: MonthRatings, name: Name, rating: Code): MonthRatings => ({
  ...ratings,
  [ratingField(name)]: rating,
  [scoreField(name)]: RATINGS.find(({ value }) => value === rating)?.score ?? 0,
});

export const isRated = (ratings: MonthRatings, name: Name) => !!ratings[ratingField(name)];
