import type { ClassroomSettings, OwnClassroom } from '../../core/api/assessment';
import type { Code } from '../../core/http/envelope';

/** An answer of the assessment API. A refused one lacks what it was asked for. */
export type QvAnswer<Asked = unknown> = {
  status?: number;
  dataStatus: boolean | number;
  msg?: string;
} & Partial<Asked>;

export type Accepted<Asked> = QvAnswer<Asked> & { dataStatus: true | 1 };

/** In place of an empty list the API may send a text, or 0. */
export type Listed<T> = T[] | string | number | null;

/** A row of the assessment settings: one assessment of one class and subject, and when it is open. */
export interface AssessmentWindow {
  id: Code;
  assessment_type: Code;
  assessment_name?: string;
  class: Code;
  subject: Code;
  term?: Code;
  term_name?: string;
  start_date?: string | null;
  end_date?: string | null;
  week_of_month?: Code;
  week_of_year?: Code;
  week_of_term?: Code;
  question_set?: string;
  /** JSON text of the question papers. */
  question_url?: string | null;
  grade_to_promo?: Code;
  grade_to_no_promo?: Code;
  status?: string;
  acad_id?: Code;
}

export interface QuestionPaper {
  name: string;
  url: string;
}

/** What the server says to submitted results. */
export interface Submitted {
  /** Results that it didn't take although it took the batch. */
  failures: { assess_id: Code; student_id: Code }[];
  /** The stored scores, with their ids. */
  result: (StoredScore & { student_id: Code; assess_id: Code })[];
}

/** A score in an activity or a skill, and the server's id of it. With the id a later change replaces the stored score. */
export interface StoredScore {
  /** 0 is no activity. */
  project_id?: Code;
  attribute_id?: Code;
  is_active?: Code;
  score?: Code;
  idx_id?: Code;
  /** The key of the photo of the work. */
  fa_proof?: string | null;
  /**
   * The activities before the teacher changed them: the server may have the score under one of those. Never sent. Earlier
   * versions kept only one.
   */
  was?: Code | Code[];
}

/** A stored score as it is told for a whole school. */
export interface SchoolScore extends Omit<StoredScore, 'score' | 'was'> {
  student_id: Code;
  assess_id: Code;
  status?: string | null;
  total_score?: Code;
}

/** What is known of a pupil in a window: from the server, or from a row of the queue. */
export interface KnownResult {
  student_id: Code;
  assess_id: Code;
  /** assessed, partial, absent, long_absent or cwsn; anything else says nothing. */
  status?: string | null;
  /** The pupil's level; the baseline calls it `grade_id`. */
  grade?: Code;
  grade_id?: Code;
  IndexId?: Code;
  skippedReason?: string | null;
  scores?: StoredScore[];
}

/** A pupil whom a window assesses. */
export interface WindowPupil {
  user_id: Code;
  assess_id: Code;
  name?: string;
  gender?: Code;
  class_studying_id?: Code;
  class_section?: string;
  student_class_section?: string;
  medium?: Code;
  /** How many questions of a level must be passed for the next one. */
  minimum_correct?: Code;
}

/** What every result tells. */
export interface ResultMarks {
  academic_id: Code;
  /** The login name. */
  teacher_id: Code;
  assessment_type: Code;
}

/** A pupil's result, as it is submitted. Some assessments send all that is known of the pupil with it. */
export interface ResultRow extends WindowPupil, Partial<ResultMarks> {
  isAssessed?: boolean;
  isSkipped?: boolean;
  skippedReason?: string;
  /** "Assessed", or the reason for skipping. */
  status_of_assessed?: string;
  /** Each assessment has its own words for how far the pupil is. */
  status?: Code;
  /** The summative tests have a second one. */
  Status?: string;
  /** The level that was reached. */
  student_status?: Code;
  /** The pupil's level. */
  grade?: Code;
  score?: Code;
  scores?: StoredScore[];
  fa_proof?: string;
  /** What the pupil is asked, with the answers; each assessment has its own form. */
  questionset?: unknown;
  udise_code?: Code;
  school_key_id?: Code;
  examStartTime?: string;
  examStopTime?: string;
  /** 1 on its way, 2 once it is sent. */
  readyToPost?: number;
  /** Its place in the queue when it was last read to be sent. */
  index?: number;
}

/** What the vision service reads on a photo. */
export interface RecognizedText {
  responses?: { error?: { message?: string }; textAnnotations?: { description?: string }[] }[];
}

/** The server's copy of the classroom settings. */
export type ClassroomOnServer = Pick<ClassroomSettings, 'academic_year_details'> & OwnClassroom;

/** A pupil's levels in the baseline. */
export interface BaselineReportRow {
  student_name: string;
  student_ID: Code;
  Class: Code;
  Mathematics: Code;
  English: Code;
  Tamil: Code;
  school_name?: string;
}

export interface LevelGroupRow {
  classid: Code;
  subject_name: string;
  group_name: string;
}

/** A pupil's mark in a component of a subject; `pers` are those of its two activities, joined by a comma. */
export interface TermMark {
  per?: Code;
  pers?: string;
}

type BySubject<T> = Partial<Record<string, T | null>>;

/** A pupil's marks: by term, component ("FA(A)", "FA(B)" and "SA") and subject. */
export interface TermScoreRow {
  class: Code;
  gender: Code;
  medium?: Code;
  name: string;
  student_id: Code;
  section?: string;
  scores?: Partial<Record<string, Partial<Record<string, BySubject<TermMark | ''>>> | null>> | null;
  /** The learning levels, by subject. */
  baseline_group?: BySubject<string> | null;
}

/** How many pupils of a section achieved one learning outcome in one subject. */
export interface LoChartRow {
  lo_num: Code;
  subject_id: Code;
  qualified_perc?: Code;
  total_stu?: Code;
  tot_assed?: Code;
  cwsn_abs?: Code;
  domain: Code;
}

/** An answer sheet that was read from a photo. */
export interface AnswerSheet {
  school_id: Code;
  subject_id: Code;
  class_studying_id: Code;
  assess_id: Code;
  /** The photo's key in the storage. */
  file_name: string;
  processed: 0 | 1;
  /** By pupil, the letter for each question. */
  sheet_data: Record<string, Record<string, string>>;
}
