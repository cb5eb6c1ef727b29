import type { Code } from '../http/envelope';

// Sessions that are joined by a one-time code. Times are written "yyyy-MM-dd HH:mm:ss".

export interface TrainingProgramme {
  IndxId: Code;
  ProgramName: string;
}

/** A session as its trainer saves it. */
export interface TrainingSessionSave {
  /** Empty for a new one. */
  IndxId: Code;
  TrainerName: string;
  /** The programme's `IndxId`. */
  PgrmType: Code;
  PgrmDuration: Code;
  Purpose: Code;
  /** 1 is held in a school, 2 elsewhere. */
  SchlOtherYn: Code;
  /** Of a session elsewhere: the trainer's own school. */
  VenueSchlId: Code;
  VenueLocation: string;
  VenueDist: Code;
  StartTime: string;
  EndTime: string;
  PgrmCate: '1';
}

/** As its UDISE code gives it; without an id no school has that code. */
export interface VenueSchool {
  SclId: Code;
  SclNam: string;
  DistID: Code;
  DistNam: string;
}

/** The session that a trainer has open. Without one, there may be a row all the same, with no id. */
export type OpenTrainingSession = { IndxId: Code } & Partial<
  Omit<TrainingSessionSave, 'IndxId' | 'VenueSchlId' | 'PgrmCate'> & { UdiseCode: Code }
>;

/** What a participant sees of the session that a code belongs to. */
export interface FoundTrainingSession {
  IndxId: Code;
  TrainerId: Code;
  PgrmType: Code;
  TrainingDate: string;
  VenueLocation: string;
  StartTime: string;
  EndTime: string;
}

export interface TrainingJoining {
  IndxId: Code;
  TrainerId: Code;
  PgrmType: Code;
  /** The participant's own. */
  Purpose: Code;
  PgrmCate: '1';
}

/** A session that somebody has opened or joined. */
export interface PastTrainingSession {
  TrainingDate: string;
  PgrmName?: string;
  SchOtherYn: Code;
  SchlUdiseCode?: Code;
  VenueDistrict?: Code;
  VenueLocation: string;
  StartTime: string;
  EndTime: string;
  Purpose: Code;
  Otp: Code;
  Status: string;
}

// Attendance at trainings, by a code that the trainer shares

export interface TrainingType {
  IndexId: Code;
  TranNme: string;
}

export interface TrainerSession {
  /** Empty for a new one. */
  IndexId: Code;
  TraineId: Code;
  TrainiDate: string;
  /** A UDISE code. */
  TrainiVenue: Code;
  TrainiType: Code;
  TrainiBatch: '1';
  TrainiStartTime: string;
  TrainiEndTime: string;
  /** The server's. */
  TrainiCode: Code;
}

export interface TraineeAttendance {
  IndexId: '';
  TchId: Code;
  TrainingCode: string;
}

export interface AttendedTraining {
  TrainiCode: Code;
  TrainiVenue: Code;
  /** The type's name. */
  TrNme?: string;
  TrainiStartTime: string;
  TrainiEndTime: string;
  TrainiDate: string;
}

// Meetings of the cluster resource centres

/** All fields are sent, empty ones too, in this order. */
export interface CrcMeetingRecord {
  IndxId: Code;
  TchrId: Code;
  TrainId: Code;
  /** The subject's id. */
  Subj: Code;
  /** Of the morning, and of the afternoon. */
  Topic1: Code;
  Topic2: Code;
  StudQues1: Code;
  StudQues2: Code;
  StudQues3: Code;
  TchQues1: Code;
  TchQues2: Code;
  TchQues3: Code;
  /** Key challenges. */
  Kc1: Code;
  Kc2: Code;
  Kc3: Code;
  /** Staff ids. */
  Nominee1: Code;
  Nominee2: Code;
  /** 1 is the morning, 2 the afternoon. */
  Session: Code;
  /** Keys in the storage. */
  Image: Code;
  Video: Code;
}

export interface CrcSubject {
  subject_id: Code;
  subject_name: string;
  topic: string;
  /** To a model lesson. */
  link?: string;
}

/** What a meeting is about. The agenda and the guidelines are files in the storage. */
export interface CrcTrainingContent {
  agenda?: string;
  title?: string;
  /** The guidelines. */
  pdf?: string;
  subjects?: CrcSubject[] | null;
}

/** The entries that are read. */
export type CrcContentFile = Partial<
  Record<'training1' | 'training3' | 'training4' | 'training5' | 'training6', CrcTrainingContent>
>;

// Feedback

export interface FeedbackAnswer {
  TchrId: Code;
  /** The programme's id. */
  TrainType: Code;
  QuestId: Code;
  QuestTyp: Code;
  QuestResp: string;
}

// Nominations of a school's staff

export interface TeacherNomination {
  /** The server's; empty as long as it has none. */
  IndxID: Code;
  SchlId: Code;
  TeachId: Code;
  teacher_name: Code;
  Designation: Code;
  gender: Code;
  Date: Code;
  NomProgram: Code;
  /** 0 is withdrawn. */
  isactive: number;
  /** 2 was changed on the device and not yet accepted, 3 is as the server has it. */
  Status: number;
  /** Of what was ticked or unticked here. */
  isDisabled?: boolean;
}

/** What a teacher is nominated for. */
export interface NominatedTeacher {
  teacher_id: Code;
  NomProgram: { id: Code; nomination_program_type: Code }[] | null;
}

/** Of one programme, withdrawn ones too. */
export interface ProgrammeNomination {
  teacher_id: Code;
  IndxID: Code;
  isactive: Code;
}

// The spoken-English course

/** The document of one period of teaching. */
export interface TrainingListRow {
  term: Code;
  Unit: Code;
  Period: Code;
  Grade: Code;
  /** Its key in the storage. */
  Content: string;
}
