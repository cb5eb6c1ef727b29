import { Row, sameCode } from '../../core/http/envelope';

export const VISIT_STATUSES = [
  { value: '1', label: 'Ongoing' },
  { value: '2', label: 'Weekend' },
  { value: '3', label: 'Cancelled' },
];

export const YES_NO = [
  { value: '1', label: 'Yes' },
  { value: '2', label: 'No' },
];

export interface Session {
  name: 'FN' | 'AN';
  status: string;
  remark: string;
  mark: string;
  markedAt: string;
}

/** The two halves of a day, and what each of them fills in. */
export const FORENOON: Session = {
  name: 'FN',
  status: 'visit_status_fn',
  remark: 'visit_remark_fn',
  mark: 'attendance_fn',
  markedAt: 'attendance_fn_at',
};
export const AFTERNOON: Session = {
  name: 'AN',
  status: 'visit_status_an',
  remark: 'visit_remark_an',
  mark: 'attendance_an',
  markedAt: 'attendance_an_at',
};

/** Asked in the afternoon. One of the answers wants a remark. */
export const QUESTIONS = [
  {
    text: 'Did all the students participate in relevant hands-on activities throughout the day?',
    answer: 'all_participate',
    remark: 'all_participate_remark',
    explained: 2,
  },
  {
    text: 'Were there any safety concerns for students during the internship today?',
    answer: 'safety_concern',
    remark: 'safety_concern_remark',
    explained: 1,
  },
  {
    text: 'Was a reflection discussion on the internship held with the students today?',
    answer: 'reflect_discuss',
    remark: 'reflect_discuss_remark',
    explained: 2,
  },
];

/** What the server keeps of a visit and its sub-department; the first row of an answer has it. */
export const KEPT = [
  ...[FORENOON, AFTERNOON].flatMap(({ status, remark }) => [status, remark]),
  ...['visit_photo', 'photo_updated_at', 'latitude', 'longitude', 'feedback'],
  ...QUESTIONS.flatMap(({ answer, remark }) => [answer, remark]),
];

/** The record's fields, as a save sends them. */
export const FIELDS = ['id', 'visit_idx_id', 'sprwise_idx_id', 'visit_date', ...KEPT, 'updated_by'];

export const isOngoing = (record: Row, { status }: Session) => sameCode(record[status], 1);
export const isCancelled = (record: Row, { status }: Session) => sameCode(record[status], 3);

/** The fields that must be filled before the session can be saved. */
export function requiredIn(record: Row, session: Session): string[] {
  const { status, remark } = session;
  const ongoing = isOngoing(record, session);
  const questions = session === AFTERNOON && ongoing ? QUESTIONS : [];
  return [
    ...['visit_idx_id', 'sprwise_idx_id', 'visit_date', 'updated_by', status],
    ...(isCancelled(record, session) ? [remark] : []),
    ...(ongoing ? ['visit_photo'] : []),
    ...questions.map(({ answer }) => answer),
    ...questions.filter(({ answer, explained }) => sameCode(record[answer], explained)).map(({ remark }) => remark),
  ];
}

/** What each half of the day fills in. The photo belongs to both. */
const OWN = {
  FN: [FORENOON.status, FORENOON.remark],
  AN: [AFTERNOON.status, AFTERNOON.remark, 'feedback', ...QUESTIONS.flatMap(({ answer, remark }) => [answer, remark])],
};

/**
 * The record and its pupils with what the server has of the other half of the day by now, and its ids: another phone may
 * have saved since they were read.
 */
export function besideStored(rows: readonly Row[], record: Row, pupils: readonly Row[], session: Session) {
  const [stored] = rows;
  if (!stored) return { record, pupils };
  const other = session === FORENOON ? AFTERNOON : FORENOON;
  const kept = (fields: readonly string[], row: Row = {}) =>
    Object.fromEntries(fields.filter((field) => field in row).map((field) => [field, row[field]]));
  return {
    record: { ...record, ...kept(OWN[other.name], stored), id: stored['visit_id'] ?? '' },
    pupils: pupils.map((pupil): Row => {
      const own = rows.find(({ student_id }) => sameCode(student_id, pupil['student_id']));
      return { ...pupil, ...kept([other.mark, other.markedAt], own), id: own?.['id'] };
    }),
  };
}

/** What stands in one half of the day, to tell whether it was changed. */
export const halfOf = (record: Row, pupils: readonly Row[], { name, mark }: Session) =>
  JSON.stringify([
    ...OWN[name].map((field) => String(record[field] ?? '')),
    ...pupils.map((pupil) => `${pupil['student_id']} ${pupil[mark] ?? ''}`).sort(),
  ]);

const PUPIL = ['id', 'student_id', 'attendance_fn', 'attendance_fn_at', 'attendance_an', 'attendance_an_at'];

/** A pupil as a save sends it: both halves of the day, the saved one with the time. */
export const savedPupil = (pupil: Row, { markedAt }: Session, now: string): Row => ({
  ...Object.fromEntries(PUPIL.map((field) => [field, pupil[field] ?? ''])),
  [markedAt]: now,
});
