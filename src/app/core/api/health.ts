import type { Code } from '../http/envelope';

// Screening

/** By the question's id. */
export interface SavedHealthAnswer {
  Qid: Code;
  /** A text, a choice's code, the codes of several with a comma after each, or the key of a photo. */
  ResChar: Code;
  /** In the last one of a list: nothing is answered, not even with what the department proposes. */
  stdType?: Code;
}

export interface HealthAnswer extends SavedHealthAnswer {
  isactive: Code;
  /** What waited on the device says whose answer it is. */
  StuId?: Code;
}

/** To whom a child is referred: 1, or 0. */
export interface ReferralFlags {
  pmoa: Code;
  rbsk: Code;
  mentalHealth: Code;
  dentalSpeciallist: Code;
  cwsn: Code;
}

export interface ScreeningDetails extends ReferralFlags {
  IndxID: null;
  ScreeningDate: string;
  ScrenerId: Code;
  StuId: Code;
  AcYear: string;
  /** Who has sent it, when it had waited on the device. */
  ReferredStatus?: Code;
}

export interface HealthScreening {
  StudDetails: ScreeningDetails[];
  HealthDetails: HealthAnswer[];
}

/** Of a pupil who is screened. */
export interface ServerScreeningSummary extends Partial<ReferralFlags> {
  StdntId: Code;
  ScrngDate: string;
  SchoolId: Code;
  StudentClass: Code;
}

/** A section that a teacher screens besides the own ones. */
export interface AssignedSection {
  ClassId: Code;
  Section: string;
}

export interface AssignedPupil {
  StudName: string;
  /** "Female", or anything else. */
  Gender: string;
  MobileNumber: Code;
  UniqueId: Code;
  unique_id_no: Code;
  StudId: Code;
}

// Follow-ups of referred pupils

/** Each state is 1 for normal, 2 for a diagnosis, 3 for no such follow-up; anything else is open. */
export interface PupilFollowUps {
  id: Code;
  pmoasta?: Code;
  mhtsta?: Code;
  name?: string;
}

export interface ReferralScreening {
  screening_date: string;
  teacher_id: Code;
}

/** Of the eyes. */
export interface PmoaRecord {
  /** None when there was no examination. */
  id?: Code;
  name?: string;
  screening_date?: string;
  health_status?: Code;
  dpsh_value_right?: Code;
  dsph_sign_right?: Code;
  dycl_right?: Code;
  axis_right?: Code;
  dpsh_value_left?: Code;
  dsph_sign_left?: Code;
  dycl_left?: Code;
  axis_left?: Code;
}

/** Of a doctor. */
export interface MhtRecord {
  username?: string;
  dr_name?: string;
  Screen_Date?: string;
  /** The diagnosis; 1 when all is well. */
  dgnsd_cndn?: Code;
  dgnsd_cndn_oth?: Code;
  act_tkn?: Code;
  refer_to_DEIC?: Code;
  flw_req_date?: Code;
  tab_presc?: Code;
  tab_presc_othr?: Code;
}

export interface FollowUpDetails {
  PMOADetails?: PmoaRecord[] | null;
  MHTDetails?: MhtRecord[] | null;
}

// Health and wellness sessions

interface WellnessSession {
  /** The login name of who held it. */
  techId: Code;
  theme: Code;
  Class: Code;
  Section: Code;
  /** "1:30" */
  duration: string;
  Total: number;
  Boy: number;
  Girl: number;
  /** The key of a photo. */
  docUpload: string;
}

export interface WellnessSessionSave extends WellnessSession {
  /** Empty: the server gives one. */
  indexId: string;
  SchlId: Code;
  /** "yyyy-MM-dd" */
  conDate: string;
  isactive: number;
}

export interface SavedWellnessSession extends WellnessSession {
  /** Begins with "yyyy-MM-dd". */
  conduct_date: string;
}

// The older checkup of a pupil, in three parts

export interface EyeAnswer {
  IndxID: string;
  /** The question's number, as in `QID`. */
  Id: Code;
  SchlID: Code;
  SrvyDate: string;
  /** 1 for yes, 2 for no. */
  RespInt: Code;
  RespChar: string;
  QID: string;
  Quest: string;
  QuestTyp: Code;
}

export interface GeneralCheck {
  IndxId: string;
  SchlId: Code;
  ScreeningDate: string;
  AcYear: string;
  StudentId: Code;
  ClsTchId: Code;
  ScreenTchId: Code;
  /** 1 for yes, 2 for no, 3 for what does not apply; empty when it was not asked. */
  [question: `${string}Yn`]: Code;
}

export interface HealthCheckup {
  Eyescreen: {
    IndxID: string;
    SchlId: Code;
    ScreeningDate: string;
    SurveyId: string;
    StuId: Code;
    TeacherId: Code;
  }[];
  EyescreenDetails: readonly EyeAnswer[];
  BMICheck: {
    IndxId: string;
    SchlId: Code;
    ScreeningDate: string;
    AcYear: string;
    StudentId: Code;
    StudentHeight: Code;
    StudentWeight: Code;
    StudentBmi: Code;
    TeacherId: Code;
  }[];
  HealthCheckUp: GeneralCheck[];
}
