import type { ArtBatch } from '../../core/api/art';
import type { Code } from '../../core/http/envelope';

const PUPILS_PER_BATCH = 200;
const MOST_BATCHES = 15;

export const DAYS = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri'];

export const batchesFor = (pupils: number) => Math.min(MOST_BATCHES, Math.ceil(pupils / PUPILS_PER_BATCH));

/** The numbers from 1 on, to choose from. */
export const numbersTo = (count: number) =>
  Array.from({ length: Math.min(count, MOST_BATCHES) }, (_, index) => ({ label: String(index + 1), value: index + 1 }));

/** Batches whose day (1 to 5) and slot (1 to 4) are still to be chosen. */
export const newBatches = (count: number): ArtBatch[] =>
  Array.from({ length: count }, (_, index) => ({ BatchId: index + 1, Day: 0, Session: 0 }));

export const batchRecords = (batches: readonly ArtBatch[], SchlId: Code): ArtBatch[] =>
  batches.map(({ BatchId, Day, Session }) => ({ SchlId, BatchId, Day, Session }));

/** What is planned for each batch, to be compared. */
export const planOf = (batches: readonly ArtBatch[]) =>
  batches.map(({ BatchId, Day, Session }) => [BatchId, Day, Session]).sort(([a], [b]) => Number(a) - Number(b));
