import type { Code } from '../http/envelope';

// The attendance store. Days are written "yyyy-MM-dd".

/** One person's attendance on one day. */
export interface AttendanceMark {
  /** The school, as "SCH#4101". */
  ATT_EPK: string;
  /** Family of the mark, day, session and person, as "RTE#2026-03-05#1#4101000072". */
  ATT_ESK: string;
  CLASS: string;
  EDate: string;
  EUser: string;
  /** Where it was sent, if that is known. */
  LAT?: Code;
  LOG?: Code;
  /** "1" present, "2" absent; in some families other values follow after "#". */
  PRST_ABST: string;
  SECTION: string;
  UDISE_CODE: string;
  /** School and class, or group of staff: the store's index. */
  ATT_EPK1: string;
}

/** The day of a class section, summed up. */
export interface AttendanceSummary {
  EATT_MON_EPK: string;
  EATT_MON_ESK: string;
  Class: string;
  EDate: string;
  EUser: string;
  ETotal: number;
  Section: string;
  Status: string;
  EStuTotalPresent: number;
  EStupresentBoys: number;
  EStupresentGirls: number;
  EStuTotalAbsent: number;
  EStuabsentBoys: number;
  EstuabsentGirls: number;
  EStuTotalNA: number;
  /** Boys. */
  EStuNAPresent: number;
  /** Girls. */
  EStuNAAbsent: number;
}

type ClassNumber = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11 | 12;
export type ClassField = 'Prkg' | 'lkg' | 'ukg' | `c${ClassNumber}`;

/** What a school has declared for a day. Of each class: 1 works, 2 doesn't, 0 when the whole school does the same. */
export interface SchoolDay extends Record<ClassField, Code> {
  /** School and day, as "4101#2026-03-05". */
  eschId: string;
  edate: string;
  edate1: string;
  schId: string;
  udisecode: string;
  euser: string;
  /** 1 works, 2 doesn't, 3 some classes do. */
  partial_yn: Code;
  reason: Code;
  isactive: string;
}

// Vocational internships

/** A sub-department of the industry that is visited on a day. */
export interface InternshipVisit {
  industry_name: string;
  industry_address: string;
  visit_idx_id: Code;
  sprwise_idx_id: Code;
  sub_department: string;
}

/** FN is the forenoon, AN the afternoon. */
export interface InternshipRecord {
  visit_status_fn: Code;
  visit_remark_fn: Code;
  visit_status_an: Code;
  visit_remark_an: Code;
  visit_photo: Code;
  photo_updated_at: Code;
  latitude: Code;
  longitude: Code;
  feedback: Code;
  all_participate: Code;
  all_participate_remark: Code;
  safety_concern: Code;
  safety_concern_remark: Code;
  reflect_discuss: Code;
  reflect_discuss_remark: Code;
}

export interface InternshipMark {
  /** Empty until the visit was saved. */
  id: Code;
  student_id: Code;
  attendance_fn: Code;
  attendance_fn_at: Code;
  attendance_an: Code;
  attendance_an_at: Code;
}

/** A pupil; each row has the record of the visit, too. */
export interface InternshipPupil extends Partial<InternshipRecord>, Partial<InternshipMark> {
  name: string;
  student_id: Code;
  visit_id?: Code;
}

export interface InternshipSave extends Partial<InternshipRecord> {
  id: Code;
  visit_idx_id: Code;
  sprwise_idx_id: Code;
  visit_date: string;
  updated_by: Code;
  stuAttendance: InternshipMark[];
}

/** A day of the school's calendar, with its two slots. */
export interface CalendarDay {
  date: string;
  holiday: Code;
  /** Null while the slot is free. */
  session1?: Code;
  session2?: Code;
  planning_date?: string | null;
  Ses2PlanningDate?: string | null;
  Session1_program_type?: string | null;
  Session2_program_type?: string | null;
  /** Who holds slot 1. */
  Ses1UserName?: string | null;
  user_id?: Code;
  Ses2UserName?: string | null;
  Ses2UserId?: Code;
}
