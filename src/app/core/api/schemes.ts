import type { Code } from '../http/envelope';

// Schemes of a class section

/** Asks for the pupils' status of a scheme's item. */
export interface SchemeQuery {
  Schm: number;
  Schl: Code;
  Cls: Code;
  Sec: string;
  Item: number;
  Gen: string;
  Term: string;
}

/** A pupil's noon meal, as text, or breakfast, as a code. */
export interface PupilSchemeStatus {
  student_id: Code;
  /** Of the saved breakfast. */
  IndId?: Code;
  status: Code;
  name?: string;
  ULORId?: Code;
}

export interface BreakfastRecord {
  /** Empty for a new one. */
  IndexId: Code;
  StudentId: Code;
  Item: number;
  /** 1 yes, 2 no, 3 not applicable. */
  Status: Code;
  SchoolId: Code;
  /** An empty list while it isn't known. */
  AcYear: string | never[];
  /** The teacher who saves. */
  LastAction: Code;
  /** As "2026/03/05". */
  IssueDate: string;
  scheme_id: number;
  item_id: number;
}

/** Whether a school lies in a town (2), and who runs it. */
export interface SchoolPlace {
  urbanrural: Code;
  manage_cate_id?: Code;
}

export interface NoonMealQuery {
  school_id: Code;
  class: Code;
  sec: string;
  att_date: string;
}

export interface NoonMealAttendance {
  /** Of the stored mark of the day. */
  id?: Code;
  StudId: Code;
  user_id?: Code;
  name?: string;
  /** 1 present, 2 absent. */
  status?: Code;
}

export interface NoonMealMark {
  id: Code;
  student_id: Code;
  att_date: string;
  status: Code;
}

// Bus passes

/** A pupil in the list of a class section. */
export interface BusPassPupil {
  student_id: Code;
  name: string;
  studUlor?: Code;
  cls?: Code;
  sec?: string;
  status?: string | null;
  /** 1 once applied for. */
  AppliStatus?: Code;
  /** 1 once the head master has approved. */
  HmRecive?: Code;
  /** 1 for who doesn't want one. */
  HmNwilSts?: Code;
}

/** What the school knows of a pupil for the application, and what was applied for. */
export interface BusPassApplication {
  IndxId: Code;
  StudName: string;
  Cls_Sec: string;
  Address: string | null;
  StreetName: string | null;
  AreaVillage: string | null;
  City: string | null;
  Pincode: Code;
  /** As "12,45,7". */
  RoutNo: Code;
  FromResidBusStop: string | null;
  ToSchoolBusStop: string | null;
  CheckRout: Code;
  /** The name of the photo that the school has. */
  StudPhoto: string | null;
  /** The key of one that was uploaded here. */
  StudNewPhoto: string | null;
}

export interface BusPassApplicationSave extends Omit<
  BusPassApplication,
  'StudName' | 'Cls_Sec' | 'StudPhoto' | 'StudNewPhoto'
> {
  SchlId: Code;
  StudId: Code;
  /** The key of the uploaded photo. */
  ApplicantImage: string | null;
  Active: number;
}

/** Several may belong to one class section. */
export interface BusPassClassRow {
  class_studying_id: Code;
  class_section: string;
  total_appli: Code;
  pending_appli_recived: Code;
  /** Above 0 once approved. */
  status: Code;
}

export interface BusPassApplicant {
  IndexId: Code;
  class_studying_id: Code;
  class_section: string;
}

export interface BusPassClassList {
  details: BusPassClassRow[] | null;
  studentlist: BusPassApplicant[] | null;
}

export interface BusPassApproval {
  IndexId: Code;
  SchoolId: Code;
  AppliRecieved: number;
}

/** The delivery note for the passes of a school. */
export interface BusPassChallan {
  school_id: Code;
  school_name: string;
  from_appli_no: Code;
  to_appli_no: Code;
  total_appli: Code;
}

export interface BusPassSchool {
  district_name: string;
  udise_code: Code;
  school_name: string;
  address: string;
  office_mobile: Code;
}

/** An application as it is printed. */
export interface BusPassForm {
  ApplicationNo: Code;
  StudentName: string;
  Class: Code;
  Section: string;
  Door_Street: string;
  Area: string | null;
  Pincode: Code;
  JourneyFrom: string | null;
  JourneyTo: string | null;
  /** The key of the photo that came with the application. */
  Photo?: string | null;
  /** The name of the photo that the school has. */
  old_photo?: string | null;
}

export interface BusPassForms {
  ApplicationDetails: BusPassForm[] | null;
  SchoolDetails: BusPassSchool[] | null;
}

// Relief for families without a breadwinner

export interface ReliefApplication {
  /** Of what the server has of the pupil. */
  IdexId: Code;
  StudId: Code;
  SchlId: Code;
  TeacherId: Code;
  StudName: string;
  school_name: string;
  HomeAddress: string;
  ParentName: string;
  GuardianName: string;
  StudAadhaarNo: string;
  FatherAadharNo: string;
  MotherAadharNo: string;
  StudACno: string;
  AccHolder: string;
  BnkName: string;
  IFSC_Code: string;
  MICRCode: string;
  AdmisNo: Code;
  ULORId: Code;
  FatherName: string;
  MotherName: string;
  Religion: string;
  Caste: string;
  Details: string;
  ClsInput: string;
  Studied: string;
  DateOfBrith: string;
  IncideDate: string;
  Applicationdate: string;
  ClsSec: string;
  /** Who died: 1 the father, 2 the mother, 3 both. */
  Dropdown: Code;
  Districtlist: Code;
  Blocklist: Code;
  incident: string;
}

/** What the server knows of a pupil. */
export type ReliefDetails = { [Field in keyof ReliefApplication]?: ReliefApplication[Field] | null };

export interface ReliefRequest {
  IndxId: string;
  injrytyp: string | undefined;
  stdtyp: string | undefined;
  applicationData: ReliefApplication;
}

// Deliveries

/** What a school has received of headsets (type 1) or computers (type 2). */
export interface AccessoriesRecord {
  /** Empty for the first one. */
  IndexId: Code;
  SchlId: Code;
  Type: string;
  HeadSetsRec?: Code;
  SplittersRec?: Code;
  /** Whether all are connected: 1 yes, 2 no. */
  HtLabs?: Code;
  HeadSetsFunc?: Code;
  SplittersFunc?: Code;
  HeadSetsRecOther?: Code;
  ComputersRec?: Code;
  KeyboardRec?: Code;
  MouseRec?: Code;
  CablesRec?: Code;
  /** Whether they are kept in a dry place: 1 yes, 2 no. */
  DryPlace?: Code;
}

export interface Magazine {
  IndxId: Code;
  MagazinesTamil: string;
}

export interface MagazineQuery {
  school_id: Code;
  class: Code;
  /** Not for the whole school. */
  sec?: string;
  year: string;
  month: number;
  book_id: Code;
  /** 1 for a head master, 2 for a teacher. */
  type: number;
}

/** Whether an edition of a month has arrived. */
export interface MagazineReceipt {
  id: Code;
  /** "edition1" or "edition2". */
  edition: string;
  /** 1 received, 2 not. */
  status?: Code;
  address?: string | null;
}

export interface MagazineReceiptSave {
  /** Empty for a new one. */
  IndxId: Code;
  TchrId: Code;
  SchlId: Code;
  /** 1 for the school, 2 for a class. */
  TchrType: string;
  Class: Code;
  sec: string;
  BookId: Code;
  Month: string;
  Year: string;
  Status: string;
  NoOfBookRcvd: string;
  /** 3 for the whole school. */
  Editions: number;
}

/** Whether the books of a term are recorded (1). */
export interface KitTerm {
  class_studying_id: Code;
  term: Code;
  status: Code;
}

export interface KitQuery {
  class: Code;
  term: Code;
  kit_typ: Code;
  school_id: Code;
}

export interface KitListBook {
  id: Code;
  kit_id: Code;
  kit_name: string;
  enable_status?: Code;
  recive_qty?: Code;
  school_medium_id?: Code;
}

/** Of the kit itself there are rows without books. */
export interface KitListRow {
  kit_details?: KitListBook[] | null;
  id?: Code;
  class_id?: Code;
  recive_qty?: Code;
}

/** As the server takes what was received. */
export interface KitRecord {
  id: Code;
  school_id: Code;
  class_id: Code;
  term_id: Code;
  /** 1 for books in other languages than Tamil and English, else 2. */
  other_minorty: Code;
  kit_typ: Code;
  kit_id: Code;
  recive_qty: string;
}

/** Whether a term's kit or books arrived. */
export interface TermReceipt {
  IndxId: Code;
  Term: Code;
  /** 0 not answered, 1 yes, 2 no. */
  Res: Code;
  NoOfItems: Code;
}

export interface TermReceiptSave extends TermReceipt {
  SchlId: Code;
  /** 1 for the kit, 2 for the books. */
  Flag: number;
}

/** Sports equipment that a school is to get. */
export interface AssignedEquipment {
  equip_list: string | null;
  indexId?: Code;
  quantity?: Code;
}

export interface EquipmentReceipt {
  itemName: string;
  /** 1 received, 2 not. */
  stockRecYn: Code;
  recQty: Code;
  defecQty: Code;
  indexId: Code;
  school_id: Code;
}

export interface EquipmentReceiptSave extends Omit<EquipmentReceipt, 'school_id'> {
  SchlId: Code;
  quantity: number;
  toBeDeliv: number;
}
