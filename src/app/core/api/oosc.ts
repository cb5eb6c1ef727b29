import type { Code } from '../http/envelope';

// The lists of children who are out of school

export interface OoscBlock {
  block_id: Code;
  block_name: string;
}

export interface OoscSchool {
  school_id: Code;
  school_name: string;
  /** 1 government, 2 fully aided, 3 unaided, 4 partially aided, 5 central. */
  school_type_id: Code;
  school_type?: string;
}

/** A child whom the department has sent to its common pool, as the app keeps it. */
export interface OoscStudentRow {
  /** Counts the rows of the local table. */
  Id?: number;
  district_id: Code;
  district_name: string | null;
  block_id: Code;
  block_name: string | null;
  school_id: Code;
  school_name: string | null;
  udise_code: Code;
  school_type_id: Code;
  school_type: string | null;
  stud_id: Code;
  student_name: string | null;
  father_name: string | null;
  mother_name: string | null;
  new_ulor_id: Code;
  old_ulor_no: Code;
  phone_number: Code;
  class_studying_id: Code;
  /** 1 boy, 2 girl, 3 transgender. */
  gender: Code;
  Address: string | null;
  /** 1 differently abled, 2 not. */
  cwsn_student: Code;
  differently_abled: Code;
  diff_abled_reason: string | null;
  /** When it was sent to the pool. */
  lastUpdate: string | null;
  /** As servers write a year here; `acad_yr` is always like "2025-26". */
  ac_year: string | null;
  /** Of the saved survey, like `subReason`. */
  Reason?: Code;
  /** The heading below which the child is listed. */
  reason_type?: string | null;
  /** None before a survey, then 1 or 2. */
  Status?: Code;
  acad_yr: string | null;
  subReason?: Code;
}

/** A child whom another district has referred. */
export interface ReferredPupil {
  student_id: Code;
  unique_id_no: Code;
  name: string;
  gender: Code;
  class_studying_id: Code;
  house_address: string | null;
  phone_number: Code;
  dropout_reason: string | null;
  referedDist: string;
  /** None or 1 before the survey, then 2. */
  Status: Code;
}

// Today's survey

/** Why a child is out of school: codes and texts, empty where the reason asks for nothing. */
export interface OoscSurveyRecord {
  /** Empty for a first survey. */
  Id: Code;
  UserId: Code;
  BlockId: Code;
  SchoolId: Code;
  StudentId: Code;
  ReasonId: Code;
  SubReasonId: Code;
  /** Of the last row that was chosen in the tree of reasons. */
  TypeId: Code;
  LabourDistrict: Code;
  LabourBlock: Code;
  LabourAddress: Code;
  AcademicDistrict: Code;
  AcademicBlock: Code;
  AcademicSchool: Code;
  ParentDiseaseOther: Code;
  ChildDiseaseOther: Code;
  MigrationType: Code;
  MigrationSubType: Code;
  MigrationState: Code;
  MigrationDistrict: Code;
  MigrationBlock: Code;
  MigrationPeriod: Code;
  MigrationYear: Code;
  MigrationMonth: Code;
  MigrationAddress: Code;
  ValidateSchoolName: Code;
  ValidateSchoolAddress: Code;
  ValidateSchoolMobileNumber: Code;
  ValidateDistrict: Code;
  ValidateBlock: Code;
  ValidateInstitute: Code;
  ValidateRollNo: Code;
  ValidateDepartment: Code;
  ValidateUlorNo: Code;
  admitted_udise: Code;
  ValidateChildAddress: Code;
  ValidateRegNo: Code;
  /** The key of the photo. */
  ValidateProof: Code;
  ValidateDob: Code;
  ValidateMadrassa: Code;
  ValidateState: Code;
  ValidateClass: Code;
  /** Empty when the device could not tell. */
  Latitude: Code;
  Longtitude: Code;
  ValidateInstituteName: Code;
  /** The class that the child was in. */
  SurveyCls: Code;
  OtherCountry: Code;
  /** 1 passed, 2 failed. */
  stud_pass_sts: Code;
  migrat_purpose: Code;
}

/** Who has a survey. */
export interface SurveyedPupil {
  StudentId: Code;
  ReasonId: Code;
  SubReasonId: Code;
}

// Children who never went to a school

/** A surveyor's day. One that has found a child makes the row which the child's record completes. */
export interface SurveyDayCheck {
  ac_year: string;
  teacher_id: Code;
  survey_today_status: Code;
  survey_district: Code;
  survey_block: Code;
  survey_local_body: Code;
  survey_habitation: Code;
  /** 1 found a child, 2 did not. */
  identify_child_yn: Code;
}

export interface NeverEnrolledRecord {
  /** The row of the tree of reasons that the way through it ends with. */
  dropout_reason: Code;
  flag: Code;
  /** 1 differently abled, 2 not. */
  da_yn: Code;
  da_type: Code;
  migrate_state: Code;
  migrate_dist: Code;
  migrate_block: Code;
  denial_dist: Code;
  denial_block: Code;
  denial_schoolid: Code;
  disease: Code;
  diff_nid: Code;
  diff_uid: Code;
  /** The ULOR number after the admission. */
  student_id: Code;
  /** Left out when the device could not tell. */
  latitude?: Code;
  longitude?: Code;
  /** Where the child wants to go to school, like `district_id` and `school_id`. */
  block_id: Code;
  district_id: Code;
  student_name: Code;
  address: Code;
  corporation: Code;
  aadhar_no: Code;
  gender: Code;
  dob: Code;
  community_id: Code;
  religion_id: Code;
  father_name: Code;
  mother_name: Code;
  guardian_name: Code;
  /** Of the residence or a neighbour. */
  phone_no: Code;
  mobileno_parent: Code;
  alternative_mobile_no: Code;
  /** The key of the photo. */
  survey_photo: Code;
  age: Code;
  sch_willing_yn: Code;
  admiss_cls: Code;
  remarks: Code;
  child_support: Code;
  school_id: Code;
  /** The day check's row. */
  id: Code;
}

/** As it is listed. Without a `dropout_reason` it is only a day check. */
export interface ListedNeverEnrolled extends Partial<NeverEnrolledRecord> {
  IndxID?: Code;
  SurveyDate?: string | null;
  phone_number?: Code;
  /** 2 is not shown. */
  filter?: Code;
}

export interface NeverEnrolledLists {
  my_survey?: ListedNeverEnrolled[] | null;
  my_dist_survey?: ListedNeverEnrolled[] | null;
}

// The older questionnaire

/** Sent whole, with empty texts for none. Schools have their `udise` code. */
export interface OoscChoice {
  value: Code;
  label: string;
  udise?: Code;
}

export interface LegacyOoscSurveyRecord {
  /** 1 for a child who never went to a school. */
  flag: Code;
  /** Of a listed child, like its parents and number; the others have `StudentName`. */
  student_name: Code;
  father_name: Code;
  mother_name: Code;
  student_ulor_no: Code;
  /** Of the saved record, or of the day check that found the child. */
  IndxID: Code;
  ACYr: Code;
  TeachID: Code;
  SchlID: Code;
  StudID: Code;
  /** 1 differently abled, 2 not. */
  DAyn: Code;
  DATyp: OoscChoice | Code;
  DATypNam: Code;
  DrpOutRsn: OoscChoice;
  RatnCrdNum: Code;
  RatnCrdHldrNam: Code;
  RatnCardCat: Code;
  UrSchlName: Code;
  UrSchlAddre: Code;
  UrSchlContact: Code;
  /** The key of a document; "0" for none. */
  dropOutFile: Code;
  DropOutDob: Code;
  OSCPrsntSts: Code;
  /** From another country 1, district 2, state 3 or block 4. */
  MigrntYN: Code;
  MigratCountry: OoscChoice;
  MigratState: OoscChoice;
  MigratDist: OoscChoice;
  MigratBlock: OoscChoice;
  MigratInsti: OoscChoice;
  InstName: Code;
  RollNum: Code;
  Department: Code;
  GuardName: Code;
  GardAddr: Code;
  /** In the same school: 1 yes, 2 no. */
  SchlDetl: Code;
  /** Of a child who is listed twice: the right one. Whom it belongs to stands in the fields below. */
  UlorNo: Code;
  dupStudName: Code;
  dupFatherName: Code;
  dupMotherName: Code;
  dupDOB: Code;
  dupAadhar: Code;
  dupConfirm: Code;
  NidNO: Code;
  UidNo: Code;
  /** The special training centre. */
  SplSchl: OoscChoice;
  SplSchlUdise: Code;
  MigrntAddrs: Code;
  MigrntIncmAddrs: Code;
  ChildLabrYN: Code;
  ChillabrRsn: Code;
  NeverEnrollDistrict: Code;
  /** 1 listed, 2 never enrolled. */
  StudentType: Code;
  PrsntSts: Code;
  /** The UDISE code of the school that took the child in. */
  AdmitSchlID: Code;
  /** The child's ULOR number there. */
  AdmsnNo: Code;
  /** 1 enrolled directly, 2 in special training. */
  DirctSpcl: Code;
  SpclTrngTyp: Code;
  ActSts: Code;
  Remrks: Code;
  /** Left out when the device could not tell. */
  Latitude?: Code;
  Longitude?: Code;
  block: OoscChoice | '' | null;
  AdmitSchool: OoscChoice | '' | null;
  DistrictId: OoscChoice;
  /** How the questionnaire was opened. */
  Type: Code;
  StudentName: Code;
  Address: Code;
  Corporation: Code;
  Habitation: Code;
  AadharNo: Code;
  Gender: Code;
  Dob: Code;
  CommunityId: Code;
  ReligionId: Code;
  FatherName: Code;
  MotherName: Code;
  GuardianName: Code;
  PhoneNo: Code;
  MobilenoParent: Code;
  AlternativeMobileno: Code;
  Class: Code;
  MigratBlockName: Code;
  /** The key of the photo. */
  CameraFile: Code;
  Status: Code;
}

/** As it is read again: codes in place of choices, and the names that belong to them. */
export type SavedLegacySurvey = Partial<Record<keyof LegacyOoscSurveyRecord | LegacyName, Code>>;
type LegacyName =
  | 'MigratCountryName'
  | 'MigratStateName'
  | 'MigratDistName'
  | 'InstituteName'
  | 'PresentDistrictName'
  | 'PresentBlckId'
  | 'PresentBlckName'
  | 'PresentSchoolId'
  | 'PresentSchoolName'
  | 'ResdSchlID'
  | 'ResdCenterLoca'
  | 'SplSchlID'
  | 'SplSchlName';

/** Sent as a record of which nothing else is known. */
export interface LegacySurveyDayCheck extends Partial<Record<keyof LegacyOoscSurveyRecord, Code>> {
  survey_today: Code;
  survey_district: Code;
  survey_block: Code;
  survey_local_body: Code;
  survey_habitation: Code;
  /** 1 found a child, 2 did not. */
  survey_NEC: Code;
}

/** Whom a ULOR number belongs to. */
export interface UlorHolder {
  name: string | null;
  father_name: string | null;
  mother_name: string | null;
  dob: string | null;
  aadhaar_uid_number: Code;
}

/** Whom a child who is listed twice really is. */
export interface DuplicateConfirmation {
  IndexId: '';
  OldUserId: Code;
  NewUserId: Code;
  Name: Code;
  MotherName: Code;
  FatherName: Code;
  DOB: Code;
  Aadhaar: Code;
}

/** What a reason makes of a child. */
export interface OoscReasonType {
  dropout_code: Code;
  dropout_reason: Code;
  reason_type: string;
}
