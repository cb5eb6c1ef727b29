import type { Code, ResponseEnvelope } from '../http/envelope';

// Forms that the server defines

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

/** A section or question is for every record when one of the two is empty, and for none when they are missing. */
export interface Applicable {
  /** One of the `condition_col`, and the record's value in it. */
  applicable_for?: string;
  applicable_value?: Code;
}

/** Texts are there in English and, with "_t", in Tamil. */
export interface FormSection extends Applicable {
  sec_id: Code;
  section_name: string;
  section_name_t?: string;
  section_descrip?: string;
  section_descrip_t?: string;
  question?: FormQuestion[] | null;
}

/** The entry of a form's file that counts is the first one. */
export interface FormFileEntry {
  section?: FormSection[] | null;
}

export interface FormQuestion extends Applicable {
  /** "inline" is no question. */
  id: string;
  /** "yesno", "text", "date", "file", "number", "mcq" or "mmcq". */
  question_type?: string;
  question_title?: string;
  question_title_t?: string;
  question_text?: string;
  question_text_t?: string;
  question_desc?: string;
  question_desc_t?: string;
  options?: { id: string; value: string }[] | null;
  required?: Code;
  /** Such as "min=3&&max=40". */
  validation?: string | null;
  /** 1: somebody's answer is to be verified. */
  verify?: Code;
  /** The question whose answer shows this one, and those answers. */
  parent_question_id?: Code;
  show_child_answer?: Code;
  /** With any value, the question begins without rules. */
  parent_id?: Code;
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
