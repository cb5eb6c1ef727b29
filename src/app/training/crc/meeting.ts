import type { CrcContentFile, CrcMeetingRecord, CrcTrainingContent } from '../../core/api/training';
import { Code, sameCode } from '../../core/http/envelope';

export const CONTENT_FILE = 'crc_training_14072022.json';

/** The programme on whose day only the facilitators of the next meeting are nominated. */
export const NOMINATION_DAY = 17;
/** Of these the last one has no model lessons. */
const SESSION_PROGRAMMES = [23, 28, 19];

const isOneOf = (programme: Code, ids: readonly number[]) => ids.some((id) => sameCode(id, programme));
export const hasSessions = (programme: Code) => isOneOf(programme, SESSION_PROGRAMMES);
export const hasModelLesson = (programme: Code) => isOneOf(programme, [23, 28]);

/** The entry for the morning (1) or the afternoon (2) of a programme. */
export function contentOf(file: CrcContentFile, programme: Code, session: Code): CrcTrainingContent | undefined {
  if (!hasSessions(programme)) return undefined;
  const [first, second] = hasModelLesson(programme)
    ? ([file.training3, file.training5] as const)
    : ([file.training4, file.training6] as const);
  if (sameCode(session, 1)) return first;
  return sameCode(session, 2) ? second : undefined;
}

/** In the order in which they are sent: always all of them, empty ones too. */
const FIELDS = [
  'IndxId',
  'TchrId',
  'TrainId',
  'Subj',
  'Topic1',
  'Topic2',
  'StudQues1',
  'StudQues2',
  'StudQues3',
  'TchQues1',
  'TchQues2',
  'TchQues3',
  'Kc1',
  'Kc2',
  'Kc3',
  'Nominee1',
  'Nominee2',
  'Session',
  'Image',
  'Video',
] as const satisfies readonly (keyof CrcMeetingRecord)[];

/** All texts; only the programme's id stays as the list has it. */
export const meetingRecord = ({ TrainId, ...known }: Partial<CrcMeetingRecord>): CrcMeetingRecord =>
  Object.fromEntries(
    FIELDS.map((field) => [field, field === 'TrainId' ? (TrainId ?? '') : String(known[field] ?? '')]),
  ) as Record<(typeof FIELDS)[number], Code>;
