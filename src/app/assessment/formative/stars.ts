import { CommonMaster } from '../../core/api/assessment';
import { Code, sameCode } from '../../core/http/envelope';
import { KnownResult, ResultRow, StoredScore } from '../framework/answers';
import { ClassPupil, OpenClass } from '../framework/open-class.service';
import { parsedList } from '../framework/records';
import { withIds } from '../framework/scores';
import { knownPupil, recordedAs } from './recorded';

/** A skill that is rated with stars: an entry of `values` for each, false where it is filled. */
export interface Attribute {
  attribute_id: Code;
  attribute_name: string;
  attrib_desc: string;
  is_active?: Code;
  values: boolean[];
}

/** What the menu hands to the pages that rate the class: stored under `Colasticassessment`. */
export interface StarClass extends OpenClass {
  classdata: Code;
  term?: Code;
  viewassessment: boolean;
  attributelist: Attribute[];
}

export interface StarScore extends StoredScore {
  attribute_id: Code;
  score: number;
}

/** So many filled stars. */
export const stars = (filled: number, of: number): boolean[] => Array.from({ length: of }, (_, i) => i >= filled);

export const filledStars = ({ values }: Pick<Attribute, 'values'>) => values.filter((empty) => !empty).length;

/** The skills of the master list; each begins with one star. */
export const attributesOf = (rows: CommonMaster['collastic_attributes']): Attribute[] =>
  parsedList(rows).map(({ id, attribute_name, attrib_desc, score }) => ({
    attribute_id: id,
    attribute_name,
    attrib_desc,
    values: stars(1, Number(score) || 0),
  }));

export const scoreOf = (attribute: Attribute, score = filledStars(attribute)): StarScore => ({
  attribute_id: attribute.attribute_id,
  is_active: attribute.is_active,
  score,
  idx_id: '',
});

export const totalOf = (scores: readonly StoredScore[]) =>
  scores.reduce((sum, { score }) => sum + (Number(score) || 0), 0);

const recordOf = (scores: readonly StoredScore[]) => (totalOf(scores) ? 'recorded' : 'not recorded');

/** What the ratings given now make of their pupil. They take the place of the stored ones, by the server's ids. */
export const ratedWith = (scores: readonly StarScore[], stored: StoredScore[] | undefined) => ({
  ...recordedAs(recordOf(scores)),
  status_of_assessed: 'Assessed',
  score: totalOf(scores),
  scores: withIds(scores, parsedList(stored), 'attribute_id'),
});

const NO_SCORE: StarScore = { attribute_id: '', idx_id: '', is_active: 1, score: 0 };

/** What a skipped pupil is sent with. */
export const keptScores = (stored: StoredScore[] | undefined) => {
  const scores = parsedList(stored);
  return { score: 0, scores: scores.length ? scores : [NO_SCORE] };
};

/** A pupil of the school's list as the class list shows it: only who was there has a total. */
export function withStars(row: ClassPupil, assess_id: Code, known: KnownResult | undefined): ClassPupil {
  const pupil = knownPupil(row, assess_id, known, recordOf);
  const isRated = pupil.status === 'recorded';
  return known ? { ...pupil, score: isRated ? totalOf(pupil.scores ?? []) : 0 } : pupil;
}

/**
 * What a correction sends: the ratings given now, else the known ones. Where neither is there the skill is left out, and
 * the server keeps what it has.
 */
export const correctedScores = (attributes: readonly Attribute[], given: Ratings, known: Ratings): StarScore[] =>
  attributes.flatMap((attribute) => {
    const score = ratingOf(attribute, given, known);
    return score === undefined ? [] : [scoreOf(attribute, score)];
  });

/** Ratings by skill. */
export type Ratings = readonly StoredScore[];

export function ratingOf({ attribute_id }: Attribute, ...ratings: Ratings[]): number | undefined {
  const own = ratings.flat().find((score) => sameCode(score.attribute_id, attribute_id));
  return own && (Number(own.score) || 0);
}

/** A correction reaches the server as a row for each skill, with all that is known of the pupil. */
export const rowPerSkill = (attributes: readonly Attribute[], { score, ...pupil }: ResultRow) =>
  parsedList(pupil.scores).map((own) => ({
    ...attributes.find(({ attribute_id }) => sameCode(attribute_id, own.attribute_id)),
    ...pupil,
    score: own.score,
  }));
