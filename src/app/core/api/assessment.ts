import type { Code } from '../http/envelope';

/** What the teacher teaches; the lists are JSON text. */
export interface SavedClassroom {
  class: string;
  class_type: string;
  subject: string;
  medium_instruction: string;
}

export interface ClassroomSettings {
  academic_year_details: { id: Code; subjects_apply: string; classes_apply: string }[];
  classtype: string[];
  medium_instruction: { medium_id: Code; medium: string }[];
  subject: { id: Code; subject: string }[];
  saved_details: Partial<SavedClassroom>[];
  sections_based_student_count: { class_studying_id: Code; class_section: string; students_count: number }[];
  students_count_list: { class_id: Code; section: string; students: number }[];
}

/** The settings of one login, as the servers tell them: 0 or a text stands for a teacher who has saved nothing yet. */
export type OwnClassroom = Pick<ClassroomSettings, 'sections_based_student_count' | 'students_count_list'> & {
  saved_details: SavedClassroom[] | Code;
};

export interface CommonMaster extends Pick<
  ClassroomSettings,
  'academic_year_details' | 'classtype' | 'medium_instruction' | 'subject'
> {
  /** The co-scholastic skills; `score` is the number of stars. */
  collastic_attributes?: { id: Code; attribute_name: string; attrib_desc: string; score: Code }[];
}

/** What a pupil can be scored in besides tests. */
export interface Activity {
  id: Code;
  activity_name: string;
  class: Code;
  subject_id: Code;
  term_id: Code;
}
