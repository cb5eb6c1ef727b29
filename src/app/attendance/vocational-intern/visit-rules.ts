import type { InternshipMark, InternshipPupil, InternshipRecord, InternshipSave } from '../../core/api/attendance';
import { sameCode } from '../../core/http/envelope';
import { counted } from '../../core/questions/question';

export const VISIT_STATUSES = counted('Ongoing', 'Weekend', 'Cancelled');

/** What is filled in of a visit, and about which one. */
export type VisitRecord = Omit<InternshipSave, 'stuAttendance'>;

/** The forenoon or the afternoon, with the fields that it fills in. */
export interface HalfDay {
  name: 'FN' | 'AN';
  status: keyof InternshipRecord;
  remark: keyof InternshipRecord;
  mark: keyof InternshipMark;
  markedAt: keyof InternshipMark;
}

interface Question {
  text: string;
  answer: keyof InternshipRecord;
  remark: keyof InternshipRecord;
  /** The answer that wants a remark. */
  explained: number;
}

export const FORENOON: HalfDay = {
  name: 'FN',
  status: 'visit_status_fn',
  remark: 'visit_remark_fn',
  mark: 'attendance_fn',
  markedAt: 'attendance_fn_at',
};
export const AFTERNOON: HalfDay = {
  name: 'AN',
  status: 'visit_status_an',
  remark: 'visit_remark_an',
  mark: 'attendance_an',
  markedAt: 'attendance_an_at',
};

/** Asked in the afternoon. */
export const QUESTIONS: readonly Question[] = [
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
export const KEPT: readonly (keyof InternshipRecord)[] = [
  ...[FORENOON, AFTERNOON].flatMap(({ status, remark }) => [status, remark]),
  ...(['visit_photo', 'photo_updated_at', 'latitude', 'longitude', 'feedback'] as const),
  ...QUESTIONS.flatMap(({ answer, remark }) => [answer, remark]),
];

/** The record's fields, as a save sends them. */
export const FIELDS: readonly (keyof VisitRecord)[] = [
  'id',
  'visit_idx_id',
  'sprwise_idx_id',
  'visit_date',
  ...KEPT,
  'updated_by',
];

export const isOngoing = (record: Partial<InternshipRecord>, { status }: HalfDay) => sameCode(record[status], 1);
export const isCancelled = (record: Partial<InternshipRecord>, { status }: HalfDay) => sameCode(record[status], 3);

/** The fields that must be filled before half a day can be saved. */
export function requiredIn(record: Partial<InternshipRecord>, half: HalfDay): (keyof VisitRecord)[] {
  const { status, remark } = half;
  const ongoing = isOngoing(record, half);
  const questions = half === AFTERNOON && ongoing ? QUESTIONS : [];
  return [
    ...(['visit_idx_id', 'sprwise_idx_id', 'visit_date', 'updated_by', status] as const),
    ...(isCancelled(record, half) ? [remark] : []),
    ...(ongoing ? (['visit_photo'] as const) : []),
    ...questions.map(({ answer }) => answer),
    ...questions.filter(({ answer, explained }) => sameCode(record[answer], explained)).map(({ remark }) => remark),
  ];
}

/** What each half of the day fills in. The photo belongs to both. */
const OWN: Record<HalfDay['name'], (keyof InternshipRecord)[]> = {
  FN: [FORENOON.status, FORENOON.remark],
  AN: [AFTERNOON.status, AFTERNOON.remark, 'feedback', ...QUESTIONS.flatMap(({ answer, remark }) => [answer, remark])],
};

/**
 * The record and its pupils with what the server has of the other half of the day by now, and its ids: another phone may
 * have saved since they were read.
 */
export function besideStored(
  rows: readonly InternshipPupil[],
  record: VisitRecord,
  pupils: readonly InternshipPupil[],
  half: HalfDay,
) {
  const [stored] = rows;
  if (!stored) return { record, pupils };
  const other = half === FORENOON ? AFTERNOON : FORENOON;
  return {
    record: { ...record, ...pick(stored, OWN[other.name]), id: stored.visit_id ?? '' },
    pupils: pupils.map((pupil): InternshipPupil => {
      const own = rows.find(({ student_id }) => sameCode(student_id, pupil.student_id));
      return { ...pupil, ...(own && pick(own, [other.mark, other.markedAt])), id: own?.id };
    }),
  };
}

/** What stands in one half of the day, to tell whether it was changed. */
export const contentOf = (
  record: Partial<InternshipRecord>,
  pupils: readonly InternshipPupil[],
  { name, mark }: HalfDay,
) =>
  JSON.stringify([
    ...OWN[name].map((field) => String(record[field] ?? '')),
    ...pupils.map((pupil) => `${pupil.student_id} ${pupil[mark] ?? ''}`).sort(),
  ]);

const MARK = ['id', 'student_id', 'attendance_fn', 'attendance_fn_at', 'attendance_an', 'attendance_an_at'] as const;

/** A pupil as a save sends it: both halves of the day, the saved one with the time. */
export const savedPupil = (pupil: InternshipPupil, { markedAt }: HalfDay, now: string) =>
  ({
    ...Object.fromEntries(MARK.map((field) => [field, pupil[field] ?? ''])),
    [markedAt]: now,
  }) as unknown as InternshipMark;

/** The fields that a record has. */
export const pick = <T extends object, Field extends keyof T>(record: T, fields: readonly Field[]) =>
  Object.fromEntries(fields.filter((field) => field in record).map((field) => [field, record[field]])) as Partial<
    Pick<T, Field>
  >;
