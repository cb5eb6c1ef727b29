import type { Code } from '../http/envelope';

// Class shelves

/** Whose shelf it is: in every record about one. */
export interface ShelfOwner {
  SchlId: Code;
  TchrId: Code;
  ClsId: Code;
  ClsSec: Code;
}

/** A book of the school's library that a class may take on its shelf. */
export interface ShelfChoice {
  BookId: Code;
  BookName: string;
  NumBooks: Code;
  BookCopies: Code;
  /** The band of classes that it suits, from 1 to 4. */
  BookGrade: Code;
  /** Copies that no class has. */
  AvailBookCopies?: Code;
  ShelfId: Code;
  SchlId: Code;
}

/** The copies of a choice as they are now. */
export type FreeCopies = Pick<ShelfChoice, 'BookId' | 'AvailBookCopies'>;

/** The file with a school's library. */
export interface LibraryFile {
  Library_list?: ShelfChoice[];
  /** When it was made. */
  DateTime?: string;
}

/** A book on a class's shelf. */
export interface ShelfBook extends ShelfOwner {
  BookId: Code;
  BookName: string | null;
  BookCopies: Code;
  /** Some rows of a shelf lack it. */
  ShelfId: Code;
}

export interface ShelfBookSave extends ShelfOwner {
  IndxId: string;
  BookId: Code;
  BookCopies: Code;
  /** Of a shelf that is there already. */
  ShelfId?: Code;
}

/** Copies that leave the shelf. */
export interface ShelfRemoval extends ShelfOwner {
  BookId: Code;
  BookCopies: Code;
  ShelfId: Code;
  StudentId?: Code;
}

export interface ShelfPupil {
  id: Code;
  name: string;
  /** 1 a boy, 2 a girl. */
  gender: Code;
  phone_number?: Code;
  group_code_id?: Code;
  unique_id_no?: Code;
}

/** A pupil with the book of the current shuffle. */
export interface ShelfAssignment extends ShelfOwner {
  IndxId: Code;
  StudentId: Code;
  StudentName: string;
  Gender: Code;
  /** "0" for none. */
  BookId: Code;
  BookName: string | null;
  /** 1 for the first issue. */
  ShuffleId: Code;
  ShelfId: Code;
  LastAssignDate: string | null;
}

/** The server's second list of who holds what. */
export type TaggedBook = Pick<ShelfAssignment, 'StudentId' | 'BookId' | 'SchlId' | 'TchrId'>;

export interface ShelfAssignmentSave extends ShelfOwner {
  IndxId: string;
  StudentId: Code;
  BookId: Code;
  ShelfId: Code;
  ShuffleId: number;
}

/** A pupil's book leaves the shelf; with a reason the school hears of it. */
export interface ShelfBookDeletion extends ShelfOwner {
  IndxId: Code;
  BookId: Code;
  Reason?: string;
  ReasonText?: string;
}

export interface ShuffleClose extends ShelfOwner {
  IndxId: string;
  ShuffleId: Code;
}

export interface ShelfClose extends ShelfOwner {
  Remarks?: string;
}

// The school's register

export interface LibraryBookRow {
  BookId: Code;
  book_name: string;
  book_copies: Code;
  book_grade: Code;
  book_genre: Code;
  book_remarks: string | null;
  /** "0" for a book on no shelf. */
  InShelf: Code;
}

/** How many books the school has, on class shelves and free. */
export interface LibraryBookCounts {
  TotBookCnt?: Code;
  ShelfBkCnt?: Code;
  RemainBkCnt?: Code;
}

/** One page of each of the three lists. */
export interface LibraryBooks {
  BooksFrmShelfCount?: LibraryBookCounts[];
  BooksFrmShelfDetails?: LibraryBookRow[];
  NoOfBooksAddedInShelf?: LibraryBookRow[];
  NoOfBooksAvailableLibrary?: LibraryBookRow[];
}

export interface LibraryBookSave {
  /** Empty for a new one. */
  IndxId: Code;
  SchlId: Code;
  CrtnUsr: Code;
  /** How many books the school has. */
  NumBks: Code;
  BkNam: string;
  Bkcps: Code;
  BkGenre: Code;
  ReMarks: string;
  BkGrd: Code;
}

export interface LibraryBookDeletion {
  BookId: Code;
  Reason: string;
  ReasonText: string;
}

/** A book that a teacher took off a shelf for a reason. */
export interface DeletedShelfBook {
  IndxId: Code;
  DeletedBookId: Code;
  BookName?: string;
  TeacherName: string;
  ClsId: Code;
  ClsSection: Code;
  Reason: Code;
  ReasonText: string;
}

export interface DeletedShelfBookSettlement {
  BookId: Code;
  IndxId: Code;
  /** "1" deletes the book from the register, too. */
  MasterDelete: string;
}

// What the department sent

export interface DeliveredBook {
  IndxId: Code;
  BookTittle: string;
  AuthorName?: string;
  SchoolId: Code;
}

/** 1 is yes, 2 is no. */
export interface BookReceipt {
  IndxId: Code;
  BookId: Code;
  BookTittle: string;
  SchoolId: Code;
  StckRcvdYN: Code;
  DfctvBksPrsnce: Code;
}

export type BookReceiptSave = Pick<BookReceipt, 'IndxId' | 'SchoolId' | 'BookId' | 'StckRcvdYN' | 'DfctvBksPrsnce'>;
export type BookReceiptChange = Pick<BookReceipt, 'IndxId' | 'StckRcvdYN' | 'DfctvBksPrsnce'>;

// The older class buckets

export interface BucketBookRow {
  BkId: Code;
  BkNme: string;
  BkCpy: Code;
  /** How many copies the class has. */
  BkQty: Code;
  Cls: Code;
  Sec: Code;
  SchlId: Code;
  TchId: Code;
}

export interface BucketBookSave extends Omit<BucketBookRow, 'BkNme'> {
  IndxId: string;
  BkNam: string;
}

export interface ClassBook {
  IndexId: Code;
  BkName: string;
  BkCopies: Code;
}

/** A pupil with the book out of the bucket. */
export interface SavedAssignmentRow {
  IndexId: Code;
  StuId: Code;
  StuName: string;
  Gender: Code;
  CurBkId: Code;
  /** All that the pupil has had, joined by commas. */
  BkId: string | null;
}

/** A pupil with the book that is theirs now and all that they had; saved as it is. */
export interface AssignmentRow {
  IndxId: Code;
  TchId: Code;
  StuId: Code;
  BookId: Code;
  /** The books had before, joined by commas. */
  BkId: string;
  gender: Code;
  name: string;
  booklist: BucketBookRow[];
  /** 1 as it is saved, "1" after a shuffle, 2 for a first assignment. */
  readonly: 1 | '1' | 2;
  checkbox: '';
}

export interface AssignmentSave extends AssignmentRow {
  /** 1 for a pupil who has had all of the bucket's books. */
  Sts: 0 | 1;
}

// The reading campaign

export interface CampaignTerm {
  id: Code;
  level: string;
  /** Books can only be saved in a term that has it. */
  edit_status: Code;
}

/** How many pupils of a section stand where in a term. */
export interface ClassLevelCounts {
  class_id: Code;
  section: Code;
  TotStudCount: Code;
  NotUpdated: Code;
  NotApplicable: Code;
  LongAbsent: Code;
  Enter: Code;
  Walk: Code;
  Run: Code;
  Fly: Code;
}

export interface ClassStatusRow {
  class_id: Code;
  section: Code;
  TotStudents: Code;
  Updated: Code;
  NotApplicable: Code;
  LongAbsent: Code;
}

export interface TermStatusRow {
  level: string;
  TimePeriod: string;
  TermlyDetials: string;
  UpdateStatus?: ClassStatusRow[];
}

/** What the user decides of a pupil's reading in a term. */
export interface PupilReading {
  /** From 1 to 6. */
  level_id?: Code;
  book_count?: Code;
  /** The chosen books, joined by commas. */
  book_id?: Code;
  reason?: string | null;
  /** Why the pupil takes no part. */
  not_appli?: Code;
}

export interface PupilReadingRow extends PupilReading {
  id: Code;
  name: string;
  /** 1 once there is a record. */
  Status: Code;
  /** Of that record. */
  IndxId: Code;
}

export interface ReadingRecord extends PupilReading {
  id: Code;
  term: Code;
  school_id: Code;
  student_id: Code;
  class_id: Code;
  section: Code;
  created_by: Code;
}

export interface CampaignBook {
  BookId: Code;
  Level: string;
  /** From 1 to 4. */
  LevelId: Code;
  NameofBook: string;
  isCheck?: boolean;
  isCheckDisabled?: boolean;
}

/** The department's note, and the reasons why a pupil takes no part. */
export interface CampaignMessage {
  message?: string;
  notapplicable?: { id: Code; label: string }[];
}

/** A campaign book that schools receive, with the rules for its count. */
export interface CampaignBookRow extends CampaignBook {
  /** Of the count saved earlier. */
  SaveIndxId: Code;
  Stocks: Code;
  /** 1 for a count that can't be changed any more. */
  EditStatus: Code;
  /** 1 for a count that must be given. */
  Validation: Code;
  MinLength?: Code;
  maxLength?: Code;
  Pattern?: string;
}

export interface CampaignStock {
  id: Code;
  school_id: Code;
  book_id: Code;
  stocks: Code;
  created_by: Code;
}
