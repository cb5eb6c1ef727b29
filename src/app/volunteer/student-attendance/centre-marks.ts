import { CentrePupil } from '../../core/api/volunteer';
import { Position } from '../../core/device/position.service';
import { Code } from '../../core/http/envelope';

/** Of a pupil, from one tap to the next. Who was never tapped is present. */
export const MARKS = [
  { word: 'P', code: 1 },
  { word: 'A', code: '2' },
  { word: 'NA', code: '3' },
] as const;

export type Mark = (typeof MARKS)[number];

export const nextMark = (mark: Mark): Mark => MARKS[(MARKS.indexOf(mark) + 1) % MARKS.length];

export interface MarkContext {
  visitor: Code;
  /** As "dd-MM-yyyy". */
  day: string;
  /** Of the first pupil in the list. */
  volunteer: Code;
  position?: Position;
}

const MARK_FIELDS = 'ATT_PK ATT_SK CLASS SECTION PRST_ABST UDISE_CODE LAT LOG EDate EUser';

export const CREATE_MARK = `mutation createEHVBATTENDANCE($createeattendanceinput: CreateEHVBATTENDANCEInput!) {
  createEHVBATTENDANCE(input: $createeattendanceinput) { ${MARK_FIELDS} }
}`;

export const markRecord = (pupil: CentrePupil, mark: Mark, { visitor, day, volunteer, position }: MarkContext) => ({
  ATT_PK: `HVBSUP#SCH#${pupil.SchlId}#${visitor}`,
  ATT_SK: `HVBSUP#${day}#1#${pupil.UniqueId}`,
  CLASS: pupil.StudyingId,
  SECTION: pupil.ClassSection,
  PRST_ABST: mark.code,
  UDISE_CODE: pupil.UdiseCode,
  LAT: position?.latitude,
  LOG: position?.longitude,
  EDate: day,
  EUser: `${visitor}#${volunteer}`,
});

export const CREATE_SUMMARY = `mutation createEHVBAttendanceMon($createeattendmoninput: CreateEHVBAttendanceMonInput!) {
  createEHVBAttendanceMon(input: $createeattendmoninput) { EHVBM_PK EHVBM_SK EDate EUser ETotal }
}`;

export const summaryRecord = (pupils: readonly CentrePupil[], { visitor, day, volunteer }: MarkContext) => ({
  EHVBM_PK: `HVBSUP#${visitor}#${day}`,
  EHVBM_SK: volunteer,
  EDate: day,
  EUser: visitor,
  ETotal: pupils.length,
});
