import type { Code, ResponseEnvelope } from '../http/envelope';

// Leave. Days are written "yyyy-MM-dd".

/** What a teacher has left of one type of leave. */
export interface LeaveBalance {
  /** Empty until a balance was entered. */
  IndxId: Code;
  LeaveTypeId: Code;
  LeaveType: string;
  LeaveTypeTamil?: string;
  LeaveBalance: Code;
  YearlyLimit: Code;
  ApprovalStatus: Code;
  /** Marked in the last challenge. */
  ChlgFlag: Code;
  /** How many challenges are left. */
  ChlgLimit: Code;
  /** The rules of this leave, in the storage. */
  document_name?: string | null;
}

export interface LeaveBalances {
  yearly: LeaveBalance[] | null;
  Service: LeaveBalance[] | null;
}

/** A balance as it is entered, challenged or verified. */
export interface LeaveBalanceSave {
  IndxId: Code;
  TchrId: Code;
  TchrType: Code;
  LeaveTypeId: Code;
  LeaveBalance: Code;
  BalanceDate: string;
  ChlgFlag: number;
  ChlgLimit: Code;
  AppStatus: Code;
  /** Who verified it. */
  AppUserNme?: Code;
}

export interface LeaveApplication {
  /** Of one that is changed. */
  IndxId?: Code;
  TchrId: Code;
  SchlId: Code;
  TchrType: Code;
  AppliedDate: string;
  LeaveTypeId: Code;
  LeaveDayType: number;
  LeaveFromDate: string;
  LeaveToDate: string | null;
  /** 1 begins in the forenoon, 2 in the afternoon. */
  LeaveSession: Code;
  LeaveSession2: Code;
  LeaveDays: number;
  /** The key of a document. */
  file: string;
  Remarks: string;
  ApplicationStatus: Code;
  /** Who is asked to approve. */
  LvelimitId: Code;
  /** 1 when sanctioned casual leave turns into medical leave. */
  LveChgFlag: number;
  /** The days of the sanctioned leave, then. */
  LveChgDays: Code;
}

/** An application as it comes back to be changed. */
export interface SavedLeave {
  LeaveTypeId: Code;
  from_date: string;
  session1: Code;
  to_date: string | null;
  session2: Code;
  suptFile: string;
  reasonVal: string;
  LeaveDays: Code;
  ApplicationStatus: Code;
}

/** An application in the history. */
export interface PastLeave {
  IndxId: Code;
  TchrId: Code;
  TchrName?: string;
  SchlId: Code;
  LeaveTypeId: Code;
  LeaveType?: string;
  LeaveDays: Code;
  LeaveFromDate: string;
  /** A permission has none. */
  LeaveToDate: string | null;
  AppliedDate: string;
  LeaveSession: Code;
  LeaveSession2: Code;
  ApprovalStatus: Code;
  VerifiedUserName?: Code;
  ApproverUserName?: Code;
  reject_reason?: string;
}

export interface LeaveCancellation {
  IndxId: Code;
  TeachId: Code;
  SchlId: Code;
  LveTypeId: Code;
  LeaveDays: Code;
  /** 2 for a sanctioned leave, else 1. */
  Sts: number;
}

/** An application as its approver gets it. */
export interface LeaveRequest {
  IndxId: Code;
  TchrId: Code;
  TchrName?: string;
  TchrTypeName?: string;
  TchrType: Code;
  Gender: Code;
  MblNum: Code;
  LeaveTypeId: Code;
  LeaveShortName?: string;
  LeaveFrmDate: string;
  LeaveToDate: string;
  LeaveSession: Code;
  LeaveSession2: Code;
  LeaveDays: Code;
  AppliedDate: string;
  Remarks: string;
  /** The key of a document. */
  File: string;
  ApprStatus: Code;
  ApprUserName: Code;
  ApprTchrType: Code;
  verifiedUserName: Code;
  VerifiedTchrType: Code;
  LveChgFlag: Code;
  LveChgDays: Code;
}

export interface LeaveDecision {
  IndxId: Code;
  TchrId: Code;
  LveTypeId: Code;
  LeaveDays: Code;
  ApproverUsername: Code;
  ApproverTchrType: Code;
  VerifyUsername: Code;
  VerifyTchrType: Code;
  ApprovalStatus: number;
  LveChgFlag: Code;
  LveChgDays: Code;
  /** The status before. */
  preSts: Code;
  RjctRsn: string;
  Sts: number;
}

/** A teacher with applications for an approver. */
export interface LeaveApplicant {
  TchrId: Code;
  TchrName?: string;
  SchlName: string;
  LeaveCount: Code;
  AppliedDate: string;
}

/** A teacher whose balances wait for verification, or who has challenged them. */
export interface BalanceApplicant {
  TchrId: Code;
  TchrType: Code;
  TchrName: string;
  Gender: Code;
  SchlNme: string;
  UpdtDate: string;
}

/** What the leave of a teacher depends on. */
export interface TeacherPost {
  Desgn: Code;
  SchCat: Code;
  SchlId: Code;
  gender: Code;
}

// Grievances, on the training platform

export interface Grievance {
  /** Empty for a new one. */
  IndexId: Code;
  /** Its number in the block, without the reference that users see. */
  GrNo: Code;
  TeacherId: Code;
  SchoolKeyId: Code;
  MblNo?: Code;
  ActiveStatus?: Code;
  GrievanceStatus: Code;
  GrievanceUpdatedBy?: Code;
  GrievanceUpdatedDate?: string | null;
  UpdatedRemarks?: string | null;
  BlkId: Code;
  Department?: Code;
  /** Of the office that handles it, from 1 for the state to 5 for a school. */
  GrievanceLevel?: Code;
  GrievanceType: Code;
  GrievanceCategory: Code;
  GrievanceDate: string;
  grievancePendays?: Code;
  /** The keys of up to five documents. */
  GrievanceDoc1?: string | null;
  GrievanceDoc2?: string | null;
  GrievanceDoc3?: string | null;
  GrievanceDoc4?: string | null;
  GrievanceDoc5?: string | null;
  Remarks: string;
  FileNumber?: string | null;
  Issue: Code;
  OtherIssue?: string | null;
}

/** With what the office has added to it. */
export interface ListedGrievance extends Grievance {
  /** Of its status at the office that handles it; empty before it has one. */
  id?: Code;
  ResolveDoc1?: string;
  ResolveDoc2?: string;
  ResolveDoc3?: string;
}

/** A resolved grievance is opened again. */
export interface GrievanceChange {
  IndexId: Code;
  GrievanceStatus: number;
  Flag: 1;
  TeacherId: Code;
}

/** How a grievance stands at an office: the fields bear the number of its level, as `Level4Sts`. */
export interface GrievanceLevelStatus {
  IndexId: Code;
  grId: Code;
  [field: `Level${number}${'Sts' | 'Date' | 'Rmks'}`]: string | number;
}

/** What was saved, and how the grievance stands at an office since. */
export type GrievanceLog = Partial<ListedGrievance> & GrievanceLevelStatus;

export interface GrievanceAnswer extends ResponseEnvelope {
  /** The key of the grievance. */
  IndxID?: Code;
  /** The number of a new one. */
  Grno?: Code;
}

export interface GrievanceStaff {
  staffId: Code;
  staffName: string;
  staffMobile: Code;
  staffDist: string;
  staffBlock: string;
  staffDesign: string;
  staffSchool: string;
  staffStatus: string;
  Archive?: Code;
}

// Transfer counselling. Servers leave out what doesn't apply.

export type Counselling = Partial<
  Record<'CounsellingId' | 'Title' | 'counsellingType' | 'DesigId' | 'Desg' | 'Directorate', Code>
>;

/** Of a teacher. A second row names the counsellings that they applied for, as "120,85". */
export type TransferStaff = Partial<Record<'PsJoin' | 'UdiseCode' | 'Address' | 'TeacherAddress' | 'CnsId', Code>>;

export type TransferApplication = Partial<
  Record<
    | ('TeacherId' | 'TchNme' | 'Gender' | 'Mobile' | 'Dob' | 'TeacherDesg' | 'TeacherSub' | 'Management' | 'Subject')
    | ('Counselling' | 'CnsType' | 'Directorate' | 'District' | 'Location')
    | ('HmApproveStatus' | 'teacher_status' | 'DscSts' | 'DscRmks')
    | ('StaffJoin' | 'DojPr' | 'DojPrSchol' | 'DateRetirement' | 'DojDept' | 'EndTrmDoj' | 'dojBlock')
    | ('JoinReason' | 'TransRsnType' | 'TransferReason' | 'parentBlockMaintain')
    | ('PriorityClaimed' | 'specialPriority' | 'SpouseDistance')
    | ('PanelType' | 'Medium' | 'firstBlock' | 'firstDesignation')
    // The colleague, in a mutual transfer.
    | ('TransTchId' | 'TransTchNme'),
    Code
  > &
    // The keys of documents.
    Record<'PriorityUpOrderCopy' | 'TransferUpOrderCopy', string | null>
>;

/** A teacher's application to change places with a colleague, `TransTchId`. */
export type MutualTransfer = Partial<
  Record<
    | ('TchId' | 'TransTchId' | 'CnsId' | 'HMAprSts' | 'TransRsnType' | 'TransRsn')
    | ('TchNme' | 'MblNum' | 'Gen' | 'TchType' | 'SubNme' | 'Addresss' | 'SchlNme' | 'Udise')
    | ('Dob' | 'RetDate' | 'DeptDoj' | 'DojDept'),
    Code
  >
>;

export type MutualPartner = Partial<Record<'Tch2Id' | 'TchName' | 'TchType' | 'Subject' | 'School', Code>>;

/** What an order says. */
export type TransferOrder = Partial<
  Record<
    | ('tamil_name' | 'officerNme' | 'RCNum' | 'counselling_id' | 'counsellingType' | 'FromDate' | 'Location')
    | ('teacher_id' | 'name' | 'seniority_number' | 'designation' | 'new_designation' | 'oldSub')
    | ('OldSchool' | 'oldUdise' | 'oldBlockName' | 'oldEduDistrictName' | 'oldDistrictName')
    | ('NewSchl' | 'NewUdise' | 'NewBlockName' | 'NewEduDistrictName' | 'NewDistrictName'),
    Code
  > &
    // HTML, but for the key of a picture.
    Record<'header' | 'reference' | 'content_after' | 'sign_auth' | 'copy_to' | 'Signature', string | null>
>;

/** HTML. */
export type OrderTemplate = Partial<Record<'Reference2' | 'ContentBefore', string | null>>;
