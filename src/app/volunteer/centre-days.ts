import { Row } from '../core/http/envelope';

const timeOf = ({ Date: day }: Row) => Date.parse(day) || 0;

/** The days on which pupils were counted, newest first, each with the last photo that the volunteer sent of it. */
export function dayRows(photos: readonly Row[], counts: readonly Row[]): Row[] {
  const latest = photos.toReversed();
  return counts
    .toReversed()
    .sort((one, other) => timeOf(other) - timeOf(one))
    .map((count) => ({ ...count, ...latest.find(({ HvbDate }) => HvbDate === count['Date']) }));
}
