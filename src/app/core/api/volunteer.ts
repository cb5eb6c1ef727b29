import type { Code } from '../http/envelope';

// The centres. Days are written "yyyy-MM-dd" where nothing else is said.

/** A volunteer as a search finds them. */
export interface VolunteerSearchRow {
  Name: string;
  PhoneNo: Code;
  Address?: string | null;
  Pincode?: Code;
  VolunteerId: Code;
  VolDistrictName?: string | null;
  Habitation?: string | null;
}

// Visits

/** A question that officers answer at a centre. */
export interface CentreQuestion {
  id: Code;
  q_id: Code;
  q_text: string;
  /** Of a question below another one: its own `q_id`. */
  q_sub_id: Code;
  q_type_id: Code;
  /** JSON, as `split_score`. */
  q_option: string | null;
  q_validation: Code;
  q_min_valid: Code;
  q_max_valid: Code;
  q_pattern: string | null;
  /** How many of the rows that follow are below this one. */
  sub_q_count: Code;
  /** The answers of the question above that show this one. */
  qus_subanswer: Code;
  /** The `q_id` of the question above. */
  match_sub_quest: Code;
  /** Of what a school's code fills in: 1 districts, 2 blocks. */
  dropdown_type: Code;
  qus_disable: Code;
  split_score: string | null;
  qusRes?: Code | readonly Code[];
  qusActive?: Code;
}

/** An answer of a visit. */
export interface CentreResponse {
  id: '';
  volunteer_id: Code;
  lead_vol: Code;
  /** The question's `id`. */
  master_idx_id: Code;
  q_id: Code;
  volun_response: Code;
  volun_response_text?: Code;
  volun_score: Code;
  latitude?: string;
  longitude?: string;
}

export interface CentreVisitSave {
  HvbVolunteer: {
    IndxID: '';
    /** The visitor's login name. */
    LeadVol: Code;
    volunteer_Id: Code;
    /** As "03". */
    SurveyMonth: string;
    surveyDate: string;
    QGroupId: number;
  }[];
  records: CentreResponse[];
}

export interface SurveyAnswerRow {
  Que_Text?: string | null;
  /** The question's `q_type_id`. */
  RespInt: Code;
  volun_response_text?: Code;
}

/** A visit that was submitted. Its day comes in any form. */
export interface SurveyVisitRow {
  srvyDt: Code;
  vol_Name: string;
  vol_PhnNo: Code;
  district_name: string;
  Answers: SurveyAnswerRow[] | null;
}

/** The text chosen or typed, the texts chosen, or a photo's key. */
export type FixedAnswer = string | readonly string[] | null;

export interface FixedVisitSubQuestion {
  id: number;
  qid: string;
  question: string;
  type: number;
  /** It shows while this is the answer above it. */
  condition: string;
  options: readonly string[];
}

/** A question of the older visit with its answer: servers keep the whole list, and the app shows it again. */
export interface FixedVisitQuestion {
  id: number;
  qid: Code;
  question: string;
  type: number;
  options: readonly string[] | null;
  result: FixedAnswer;
  subquestions: readonly FixedVisitSubQuestion[] | null;
  min_result: FixedAnswer;
  /** "required" or nothing, and "mobile" for a phone number. */
  validation: readonly [string, string];
}

export interface FixedVisitRecord {
  VolId: Code;
  CentrId: Code;
  UsrId: Code;
  DistId: Code;
  BlkId: Code;
  InspDate: string;
  Latitude?: string;
  Longitude?: string;
  resultData: readonly FixedVisitQuestion[];
}

/** An older visit that was sent. Its day comes in any form. */
export interface FixedVisitListRow {
  InspDate: Code;
  VolName: string;
  VolPhoneNo: Code;
  VolDistName: string;
  resultData: readonly FixedVisitQuestion[] | null;
}

export interface CentrePupil {
  Gender: Code;
  Name: string;
  PhoneNo?: Code;
  SchlId: Code;
  UniqueId: Code;
  StudyingId: Code;
  ClassSection: Code;
  UdiseCode: Code;
  VoluId: Code;
}

// A teacher's volunteers

export interface TeachersVolunteer {
  VolId: Code;
  VolName: string;
}

/** What a teacher says of a month at a centre: 1 to 4 from its photos, 5 to 8 where no attendance was marked. */
export interface TimelineStatus {
  IndxId: '';
  TchrId: Code;
  VolId: Code;
  Year: string;
  Mnth: Code;
  Status: string;
}

/** With the months that have a status. */
export interface VolunteerWithMonths extends TeachersVolunteer {
  AtndStatus?: { Mnth: Code; Status: Code }[] | null;
}

/** How well a centre was attended in three months, and the points for it. */
export type MonthRatings = Record<`volu_res_attd_${'' | 'score_'}${'jan' | 'feb' | 'mar'}`, Code>;

/** A teacher's word on what a volunteer has reported. Scores that weren't asked for are empty. */
export interface VolunteerVerification extends MonthRatings {
  id: Code;
  volunteer_id: Code;
  /** Labels, and the verdicts on them: 1 rejected, 2 accepted. */
  initiate_have_participate?: string;
  initiate_have_participate_score?: Code;
  initiate_have_participate_verify?: string;
  upload_score1: Code;
  upload_score2: Code;
  upload_score3: Code;
  tlm1_score: Code;
  tlm2_score: Code;
  tlm3_score: Code;
  ac_year_verify: Code;
  ac_year_score: Code;
  upld_scrnshot_photo_score: Code;
  did_you_talk_them_verify: Code;
  did_you_talk_them_score: Code;
  stud_lrn_sts_parnts_verify: Code;
  stud_lrn_sts_parnts_score: Code;
  volun_overall_performance_score: Code;
  latitude?: number;
  longitude?: number;
  created_by: Code;
}

export interface SelfReportAnswer {
  /** A number as 3.1, or a text as "7.1.1". */
  q_id: Code;
  volun_response?: Code;
}

/** A volunteer to be evaluated. */
export interface MappedVolunteer extends TeachersVolunteer {
  /** Of the evaluation: 2 is completed, 1 and 3 are open. */
  Tc_Status: Code;
  VolunResponse: SelfReportAnswer[] | null;
  /** At so many of the school's meetings. */
  SmcVolun?: Code;
  /** What is saved, if anything. */
  TcVerifyGet: Partial<VolunteerVerification>[] | null;
}

/** A candidate or, with `SelectLeader`, a leader. */
export interface LeadVolunteerCandidate extends TeachersVolunteer {
  TchrId: Code;
  PhoneNo: Code;
  BlkId: Code;
  /** Of the stored choice. */
  IndexId?: Code;
  Leader?: Code;
  SelectLeader?: Code;
}

export interface LeadVolunteerChoice {
  id: Code;
  volunteer_id: Code;
  teacher_id: Code;
  phone_no: Code;
  block: Code;
  leader: 1;
  /** In the second step: the one among the leaders. */
  select_leader?: 1 | '';
}

// Bank accounts

/** A volunteer's account on record (`Initial_…`) and as it was verified. */
export interface VolunteerBankIssue {
  VolunteerID: Code;
  VolunteerName: string;
  MblNmbr?: Code;
  /** 1 works at the centre, 2 has left. */
  Center_Working_Status: Code;
  /** 1 is to be verified, 2 is. */
  Coord_verify_status: Code;
  Initial_Acc_No?: Code;
  Initial_Bank?: Code;
  Initial_Branch?: Code;
  Initial_IFSC?: Code;
  Initial_Verified?: Code;
  /** In the storage, as `NewPassbookImg`. */
  Initial_PassbookImg?: Code;
  NewAccNo?: Code;
  New_Bank?: Code;
  NewBranch?: Code;
  New_IFSC?: Code;
  New_Verified?: Code;
  NewPassbookImg?: Code;
  /** Months whose incentive didn't arrive. */
  Pending_Mths?: Code;
  Coord_Remarks?: Code;
  /** Of who has left; may be "0000-00-00". */
  LastWorkingDate?: Code;
}

export interface VolunteerBankDetails {
  VolunteerID: Code;
  Coord_Remarks: Code;
  Pending_Mths: Code;
  New_Bank: Code;
  NewBranch: Code;
  NewAccNo: Code;
  Coord_verify_status: 2;
  New_IFSC: Code;
  WrkStatus: Code;
  NewPassbookImg?: Code;
  /** "00-00-0000" of who still works there. */
  LastWorkingDate: string;
}
