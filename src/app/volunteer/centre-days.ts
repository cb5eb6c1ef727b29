import { Row } from '../core/http/envelope';
import { dayText } from '../core/ui/day';

const dayOf = ({ Date: day }: Row) => dayText(day, 'yyyy-MM-dd');

/** The days on which pupils were counted, newest first, each with the last photo that the volunteer sent of it. */
export function dayRows(photos: readonly Row[], counts: readonly Row[]): Row[] {
  const latest = photos.toReversed();
  return counts
    .toReversed()
    .sort((one, other) => dayOf(other).localeCompare(dayOf(one)))
    .map((count) => ({ ...count, ...latest.find(({ HvbDate }) => HvbDate === count['Date']) }));
}
