import type { TrainerSession } from '../../core/api/training';
import { areAlike, clock } from '../times';

export const TYPES_FILE = 'brctraining_26082022.json';

/** The roles at a training. */
export const TRAINER = '1';
export const PARTICIPANT = '2';

export const isEarlier = (start: string, end: string) => clock(start) < clock(end);

/** Whether a row of the server is the session that was sent. */
export const isSameSession = (row: TrainerSession, sent: TrainerSession) =>
  areAlike(row, sent, ['TrainiVenue', 'TrainiType'], ['TrainiStartTime', 'TrainiEndTime']);
