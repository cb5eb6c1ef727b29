import type { Code, ResponseEnvelope } from '../http/envelope';

// Forms that the server defines. Their sections and questions are data.

/** Which form is filled for which records. */
export interface FormDefinition {
  id: Code;
  /** Where the sections and their questions are. */
  form_url: string;
  /** Where the records are; "{user_id}" stands for the login name. */
  list_url: string;
  /** Names the field whose value identifies a record. */
  db_pk: string;
  /** Fields that decide which sections and questions apply, and fields that are never shown. */
  condition_col?: string;
  hide_parameters?: string;
  /** A JSON list of the keys of the records that were sent. */
  completed?: string | null;
  form_restriction?: Code;
}

/** These answers name their outcome twice. */
export interface FormEnvelope extends ResponseEnvelope {
  status: Code;
  /** Of a form that was asked for. */
  url?: FormDefinition;
  /** What is said of an accepted submit. */
  success?: string;
}

/** All that was answered for a record, by the ids of the questions. */
export interface FormSubmit {
  user_id: Code;
  form_id: Code;
  db_pk: Code;
  Answer: Record<string, string | null>;
}

// Lessons that head masters have observed

export interface ObservedLesson {
  /** The observer. */
  RprtTchr: string;
  class_observed: string;
  inspection_date: string;
  school_id: Code;
  class: Code;
  section: Code;
}

/** What was noted about one lesson. */
export interface Observation {
  strength?: readonly string[];
  improvement?: readonly string[];
}
