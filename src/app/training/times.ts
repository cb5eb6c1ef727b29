import { Code } from '../core/http/envelope';
import { dayText, today } from '../core/ui/day';

/** Of a date and time, as "14:30". */
export const clock = (time: Code) => dayText(time, 'HH:mm');

/** A time that was picked yesterday, in a form that is still open, is meant for today. */
export const todayAt = (time: string) => today() + time.slice(10);
