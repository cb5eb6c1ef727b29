import { sameCode } from '../../core/http/envelope';
import { StoredScore } from './answers';
import { parsedList } from './records';

export const hasId = (score: StoredScore) => String(score.idx_id ?? '') !== '';

/**
 * The scores with the ids of the stored ones. Each id goes to the score that has it already, else to one of the same kind
 * (`project_id` or `attribute_id`); two scores of one kind keep two ids. What is stored without a kind, for a skipped
 * pupil, gives its id to any score that is left without one. Any other stored score stays as it is, beside the new ones.
 */
export function withIds<T extends StoredScore>(
  scores: readonly T[],
  stored: readonly StoredScore[],
  kind: 'project_id' | 'attribute_id',
): T[] {
  const isSet = (score: StoredScore) => !!Number(score[kind]);
  const same = (own: StoredScore, score: T) => sameCode(own[kind], score[kind]);
  const was = (own: StoredScore, score: T) => isSet(own) && [score.was].flat().some((id) => sameCode(own[kind], id));
  const rounds: ((own: StoredScore, score: T) => boolean)[] = [
    (own, score) => hasId(score) && sameCode(own.idx_id, score.idx_id),
    (own, score) => !hasId(score) && same(own, score),
    (own, score) => !hasId(score) && was(own, score),
    (own, score) => !hasId(score) && !isSet(own),
    same,
  ];
  const result = [...scores];
  const done = new Set<number>();
  let left = stored.filter(hasId);
  for (const fits of rounds) {
    left = left.filter((own) => {
      const place = result.findIndex((score, index) => !done.has(index) && fits(own, score));
      if (place < 0) return true;
      done.add(place);
      if (!sameCode(result[place].idx_id, own.idx_id)) result[place] = { ...result[place], idx_id: own.idx_id };
      return false;
    });
  }
  return result;
}

/** Whether the result changes scores that the server has. */
export const correctsScore = (result: { scores?: StoredScore[] }) => parsedList(result.scores).some(hasId);

/** Whether the stored scores, and the photos with them, are still those that were known. */
export const sameScores = (
  known: readonly StoredScore[],
  stored: readonly StoredScore[],
  kind: 'project_id' | 'attribute_id',
) => {
  const isSame = (own: StoredScore, score: StoredScore) =>
    sameCode(own.idx_id, score.idx_id) &&
    (!score.fa_proof || score.fa_proof === own.fa_proof) &&
    ([kind, 'score'] as const).every((name) => (Number(own[name]) || 0) === (Number(score[name]) || 0));
  return stored.every((score) => known.some((own) => isSame(own, score)));
};
