import { Code, Row, sameCode } from '../../core/http/envelope';
import { listOf } from './records';

/** A score and the server's id of it. With the id a later change replaces the stored score. */
export interface StoredScore extends Row {
  idx_id?: Code;
}

export const hasId = (score: StoredScore) => String(score.idx_id ?? '') !== '';

/**
 * The scores with the ids of the stored ones. Each id goes to one score of the same kind (`project_id` or
 * `attribute_id`): the one that has it already, else the next in order. Two scores of one kind keep two ids. What is
 * stored for a skipped pupil may have no kind: its id goes to the first score that is left without one.
 */
export function withIds<T extends StoredScore>(
  scores: readonly T[],
  stored: readonly StoredScore[],
  kind: string,
): T[] {
  const result = [...scores];
  const done = new Set<number>();
  const place = (test: (score: T) => boolean) => result.findIndex((score, index) => !done.has(index) && test(score));
  const known = (own: StoredScore) => (score: T) => hasId(score) && sameCode(score.idx_id, own.idx_id);
  const left = stored.filter(hasId).filter((own) => {
    const index = place(known(own));
    done.add(index);
    return index < 0;
  });
  const anyKind = (own: StoredScore) => String(own[kind] ?? '') === '';
  for (const own of [...left.filter((row) => !anyKind(row)), ...left.filter(anyKind)]) {
    const same = (score: T) => sameCode(score[kind], own[kind]);
    const free = place((score) => !hasId(score) && (anyKind(own) || same(score)));
    const index = free < 0 ? place(same) : free;
    if (index < 0) continue;
    done.add(index);
    result[index] = { ...result[index], idx_id: own.idx_id };
  }
  return result;
}

/** Whether the result changes scores that the server has. */
export const correctsScore = (result: Row) => listOf<StoredScore>(result['scores']).some(hasId);
