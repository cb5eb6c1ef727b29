import type { Code } from '../http/envelope';

// The adult-literacy scheme. Days are written "yyyy-MM-dd".

/** An adult who learns to read and write. The fields without a comment are asked in the form, choices by their codes. */
export interface LiteracyLearnerRecord {
  /** Empty for somebody new. The older form sends neither this nor the school. */
  IndexId?: Code;
  SchoolId?: Code;
  Udise: Code;
  LearnerName: string;
  LearnerNameTamil: string;
  Gender: Code;
  Dob: string;
  Age: Code;
  MarritalSts: Code;
  GuardianType: Code;
  GuardianName: string;
  GuardianNameTamil: string;
  LearnerAddress: string;
  CurrentDistrict: Code;
  Pincode: Code;
  ContactNumber: Code;
  OtherState: Code;
  MotherTongue: Code;
  Occupation: Code;
  Differentlyabled: Code;
  SocialCategory: Code;
  EnrollmentDate: string;
  /** 1 never went to school, 2 left it in the class below. */
  WhetherLearner: Code;
  LastStudiedClass: Code;
  SpecialStudied: string | null;
}

/** With what the server adds. */
export interface LiteracyLearnerRow extends LiteracyLearnerRecord {
  /** By this one their attendance is marked. */
  UniqueId: Code;
  Batch?: Code;
}

/** Somebody who teaches them. */
export interface LiteracyVolunteerRecord {
  /** Empty for somebody new. */
  IndexId: Code;
  SchoolId: Code;
  VlntrName: string;
  VlntrNameTamil: string;
  Gender: Code;
  Dob: string;
  MotherTongue: Code;
  MblNumber: Code;
  Email: string | null;
  Doj: string;
  Qualification: Code;
  VlntrType: Code;
}

/** Whether somebody came on a day. */
export interface NilpAttendanceRecord {
  /** Empty until it was saved. */
  id: Code;
  school_id: Code;
  /** 1 volunteer, 2 learner. */
  user_type: number;
  /** A learner's `UniqueId`, a volunteer's `IndexId`. */
  user_id: Code;
  att_date?: string;
  /** 1 present, 2 absent. */
  att_status: Code;
}

// The older enrolment

/** Where a record is kept, and where its history is. */
interface Tables {
  tbl_nam: string;
  log_tbl_nam: string;
}

export interface EnrollmentLearnerRecord extends Tables {
  /** Only of somebody who is there already. */
  IndxID?: Code;
  /** The literacy centre. */
  SchlID: Code;
  StudNam: string;
  Gendr: Code;
  /** Empty or 0 for none. */
  Aadhar: Code;
  Mobile: Code;
  Address: string;
  DistrictId: Code;
  Pincode: Code;
  SocialCategory: Code;
  Disability: Code;
  /** When they were enrolled. */
  DOJ: string;
  ParentType: Code;
  ParentName: string;
  /** 0 for another state. */
  NativeDistrictId: Code;
  MotherTongue: Code;
  AcademicQualify: Code;
  AGE: Code;
}

export interface EnrollmentVolunteerRecord extends Tables {
  IndxID?: Code;
  SchlID: Code;
  TeachNam: string;
  TeachCod?: Code;
  Gendr: Code;
  /** Empty or 0 for none, as `Email`. */
  Aadhar: Code;
  MblNo: Code;
  Email: Code;
  StaffJoin: string;
  Academic: Code;
  SclCategory: Code;
  VolunteerCategory: Code;
  AGE: Code;
  /** Always empty, as the four below. */
  OrgTyp: '';
  OrgNam: '';
  E_UG: '';
  E_PG: '';
  Profsnl: '';
}

/** What the lists of a literacy centre tell; the rest is in the records. */
export type ListedLearner = Pick<EnrollmentLearnerRecord, 'SchlID' | 'IndxID' | 'StudNam' | 'Gendr' | 'Mobile'>;
export type ListedVolunteer = Pick<EnrollmentVolunteerRecord, 'SchlID' | 'IndxID' | 'TeachNam' | 'Gendr' | 'MblNo'>;

/** How many people a literacy centre has. */
export interface EnrollmentCount {
  BlckID: Code;
  SchlID: Code;
  SchlNam: string;
  TeachCount: Code;
  StudCount: Code;
}

/** A learner of the centre whose session is marked. What concerns the centre stands in each row. */
export interface SessionLearner {
  SchoolId: Code;
  StudId: Code;
  StdName: string;
  Gender: Code;
  Mobile?: Code;
  /** The ids of who was absent, joined by commas. */
  StudentAbsentList?: Code;
  SchName: string;
  HMName?: string | null;
  HMMobile?: Code;
  VolunteerName: string;
  VolunteerGender: Code;
  VolunteerMobil?: Code;
}

/** The counts as they were saved. */
export interface SessionCounts {
  /** 0 open, 1 saved. */
  Status: Code;
  MalePresent?: Code;
  FemalePresent?: Code;
  total_Male?: Code;
  total_Female?: Code;
  TotalStrength?: Code;
  /** 1 when the volunteer was there. */
  VolunteerAttenace?: Code;
  /** The session. */
  Batch?: Code;
}

export interface SessionAnswer {
  Volunteer_data: SessionLearner[] | null;
  Attentance_data: SessionCounts[] | null;
}

export interface SessionAttendance {
  SchoolId: Code;
  /** The session: 1 morning, 2 afternoon, 3 evening. */
  Batch: Code;
  /** As "2026-03-05 4:30:00 PM". */
  AttendDate: string;
  MalePresent: number;
  FemalePresent: number;
  MaleAbsent: number;
  FemaleAbsent: number;
  AllPresent: number;
  AllAbsent: number;
  TotalStrength: number;
  StudentAbsentList?: Code;
  VolunteerAttendance: number;
  /** As the attendance server reports it. */
  Version?: Code;
  Latitude?: number;
  Longitude?: number;
  DeviceId: Code;
  ULORUsername: Code;
  ULORUserType: Code;
}
