import { Code, Row, sameCode } from '../../core/http/envelope';
import { ClassPupil } from '../framework/open-class.service';
import { listOf } from '../framework/records';
import { KnownResult, NOT_DONE, stateOf } from '../framework/results';
import { hasId, StoredScore, withIds } from '../framework/scores';

/** A skill that is rated with stars: an entry of `values` for each, false where it is filled. */
export interface Attribute {
  attribute_id: Code;
  attribute_name: string;
  attrib_desc: string;
  is_active?: Code;
  values: boolean[];
}

export interface StarScore extends StoredScore {
  attribute_id: Code;
  score: number;
}

/** So many filled stars. */
export const stars = (filled: number, of: number): boolean[] => Array.from({ length: of }, (_, i) => i >= filled);

export const filledStars = ({ values }: Pick<Attribute, 'values'>) => values.filter((empty) => !empty).length;

/** The skills of the master list; each begins with one star. */
export const attributesOf = (rows: unknown): Attribute[] =>
  listOf<Row>(rows).map(({ id, attribute_name, attrib_desc, score }) => ({
    attribute_id: id,
    attribute_name,
    attrib_desc,
    values: stars(1, Number(score) || 0),
  }));

export const totalOf = (scores: readonly { score: unknown }[]) =>
  scores.reduce((sum, { score }) => sum + (Number(score) || 0), 0);

/** The ratings with the server's ids of the stored ones. An id that names no skill goes to the first free rating. */
export function starScores(attributes: readonly Attribute[], stored: readonly StoredScore[]): StarScore[] {
  const scores = attributes.map((attribute) => ({
    idx_id: '' as Code,
    score: filledStars(attribute),
    attribute_id: attribute.attribute_id,
    is_active: attribute.is_active,
  }));
  const names = (score: StoredScore) => attributes.some((own) => sameCode(own.attribute_id, score['attribute_id']));
  const result = withIds(scores, stored.filter(names), 'attribute_id');
  const left = stored.filter((own) => hasId(own) && !names(own));
  return result.map((score) => (hasId(score) || !left.length ? score : { ...score, idx_id: left.shift()!.idx_id }));
}

/** A pupil of the school's list as the class list shows it. */
export function withStars(pupil: ClassPupil, assess_id: Code, known: KnownResult | undefined): ClassPupil {
  if (!known) return { ...pupil, ...NOT_DONE, assess_id };
  const scores = listOf<StarScore>(known['scores']);
  const score = totalOf(scores);
  const skipped = known.status === 'assessed' ? undefined : stateOf(known.status);
  const rated = { isAssessed: true, isSkipped: false };
  return {
    ...pupil,
    assess_id,
    scores,
    score,
    skippedReason: '',
    ...(skipped
      ? { ...skipped, status: known.status }
      : score
        ? { ...rated, status: 'recorded', status_of_assessed: 'Recorded', color_class: 'assess-status-green' }
        : { ...rated, status: 'not recorded', status_of_assessed: 'Not recorded', color_class: 'assess-status-red' }),
  };
}
