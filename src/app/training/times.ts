import { Code, sameCode } from '../core/http/envelope';
import { dayText, today } from '../core/ui/day';

/** Of a date and time, as "14:30". */
export const clock = (time: Code) => dayText(time, 'HH:mm');

/** A time that was picked yesterday, in a form that is still open, is meant for today. */
export const todayAt = (time: string) => today() + time.slice(10);

/** Whether two records have the same codes, and the same times of day. */
export const areAlike = <Name extends string>(
  one: Partial<Record<Name, Code>>,
  other: Partial<Record<Name, Code>>,
  codes: readonly Name[],
  times: readonly Name[],
) =>
  codes.every((name) => sameCode(one[name], other[name])) &&
  times.every((name) => clock(one[name]) === clock(other[name]));
