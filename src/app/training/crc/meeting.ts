import { Code, Row, sameCode } from '../../core/http/envelope';

export const CONTENT_FILE = 'crc_training_14072022.json';

/** The programme on whose day only the facilitators of the next meeting are nominated. */
export const NOMINATION_DAY = 17;
/** Of these the last one has no model lessons. */
const SESSION_PROGRAMMES = [23, 28, 19];

const isOneOf = (programme: Code, ids: readonly number[]) => ids.some((id) => sameCode(id, programme));
export const hasSessions = (programme: Code) => isOneOf(programme, SESSION_PROGRAMMES);
export const hasModelLesson = (programme: Code) => isOneOf(programme, [23, 28]);

export interface CrcSubject {
  subject_id: Code;
  subject_name: string;
  topic: string;
  link?: string;
}

/** What the content file says of a programme's session. */
export interface CrcTrainingContent {
  agenda?: string;
  title?: string;
  pdf?: string;
  subjects?: CrcSubject[];
}

/** The entry for the morning (1) or the afternoon (2) of a programme. */
export function contentOf(file: Row, programme: Code, session: Code): CrcTrainingContent | undefined {
  if (!hasSessions(programme)) return undefined;
  const [first, second] = hasModelLesson(programme) ? ['training3', 'training5'] : ['training4', 'training6'];
  if (sameCode(session, 1)) return file[first];
  return sameCode(session, 2) ? file[second] : undefined;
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
] as const;

export type CrcMeetingRecord = Record<(typeof FIELDS)[number], Code>;

/** All texts; only the programme's id stays as the list has it. */
export const meetingRecord = ({ TrainId, ...known }: Partial<CrcMeetingRecord>) =>
  Object.fromEntries(
    FIELDS.map((field) => [field, field === 'TrainId' ? (TrainId ?? '') : String(known[field] ?? '')]),
  ) as CrcMeetingRecord;
