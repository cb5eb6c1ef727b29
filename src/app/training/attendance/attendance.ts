import { Row, sameCode } from '../../core/http/envelope';
import { clock } from '../times';

export const TYPES_FILE = 'brctraining_26082022.json';

/** The roles at a training. */
export const TRAINER = '1';
export const PARTICIPANT = '2';

export const isEarlier = (start: string, end: string) => clock(start) < clock(end);

/** Whether a row of the server is the session that was sent. */
export const isSameSession = (row: Row, sent: Row) =>
  ['TrainiVenue', 'TrainiType'].every((field) => sameCode(row[field], sent[field])) &&
  ['TrainiStartTime', 'TrainiEndTime'].every((field) => clock(row[field]) === clock(sent[field]));
