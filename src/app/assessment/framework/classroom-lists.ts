import { ClassroomSettings, CommonMaster, SavedClassroom } from '../../core/api/assessment';
import { Code, sameCode } from '../../core/http/envelope';
import { parsedList } from './records';

export interface SectionEntry {
  id: number;
  name: string;
  isSelected: boolean;
}

/** A class of the academic year, with the sections that the school has. */
export interface ClassEntry {
  id: number;
  class: string;
  class_id: string;
  classid: string;
  section: SectionEntry[];
  isSelected: boolean;
  students: number;
}

export interface SubjectEntry {
  id: Code;
  subject: string;
  isSelected: boolean;
}

export interface MediumEntry {
  medium_id: Code;
  medium: string;
  isSelected: boolean;
}

/** A class as the teacher's choice holds it. */
export type SavedClass = Pick<ClassEntry, 'id' | 'class' | 'section'>;

/** A pupil of the school's list; its other fields travel along. */
export interface SchoolPupil {
  id: Code;
  user_id: Code;
  name?: string;
  /** "Male" or "Female". */
  gender?: Code;
  class_studying_id: Code;
  class_section: string;
  cwsn_yn?: string;
}

/** The pupils of classes 1 to 5 and the sections of the school, kept for offline work. */
export interface KeptSchool {
  allStdList: SchoolPupil[];
  classList: { class_id: Code; section: string; school_medium_id: Code }[];
  students_count_list: ClassroomSettings['students_count_list'];
}

const parts = (text: Code) =>
  String(text ?? '')
    .split(',')
    .map((part) => part.trim())
    .filter(Boolean);

/** The subjects and classes that the first academic year of the master applies, in its order. */
export function subjectsAndClasses(master: CommonMaster, counts: KeptSchool['students_count_list']) {
  const year = master.academic_year_details?.[0];
  const subjects = year
    ? parts(year.subjects_apply).map((id) => master.subject.find((subject) => sameCode(subject.id, id)))
    : ['Tamil', 'English', 'Mathematics'].map((name) => master.subject.find(({ subject }) => subject === name));
  const classes = (year ? parts(year.classes_apply) : ['1', '2', '3']).map((id) =>
    counts.find((row) => sameCode(row.class_id, id)),
  );
  return {
    subjects: subjects
      .filter((subject) => !!subject)
      .map((subject): SubjectEntry => ({ ...subject, isSelected: false })),
    classes: classes.filter((row) => !!row).map(classEntry),
  };
}

/** English first, then Tamil, then the others; "None" is not offered. */
export function mediaInOrder(media: CommonMaster['medium_instruction']): MediumEntry[] {
  const place = ({ medium }: { medium: string }) => (medium === 'English' ? 0 : medium === 'Tamil' ? 1 : 2);
  return media
    .filter(({ medium }) => medium !== 'None')
    .sort((a, b) => place(a) - place(b))
    .map((row) => ({ ...row, isSelected: false }));
}

function classEntry(row: KeptSchool['students_count_list'][number], index: number): ClassEntry {
  const number = String(row.class_id).replace(/\D/g, '');
  const names = parts(row.section).sort();
  return {
    ...row,
    id: index + 1,
    class: number,
    class_id: `Class ${number}`,
    classid: number,
    section: names.map((name, i) => ({ id: i + 1, name, isSelected: false })),
    isSelected: false,
  };
}

/** The classes of a teacher's choice, as text or as a list. */
export const savedClasses = (saved: SavedClass[] | Code): SavedClass[] =>
  parsedList<SavedClass>(saved).map((entry) => ({ ...entry, section: parsedList(entry.section) }));

/** The names of the sections that the teacher has in a class. */
export const sectionsTaught = (settings: ClassroomSettings | null | undefined, classNumber: Code): string[] =>
  savedClasses(settings?.saved_details?.[0]?.class)
    .find((entry) => sameCode(entry.class, classNumber))
    ?.section.map(({ name }) => name) ?? [];

/** A class saved without sections stands for all its sections: they are filled in. */
export function withAllSections(saved: SavedClass[] | Code, classes: readonly ClassEntry[]): SavedClass[] {
  return savedClasses(saved).flatMap((entry) =>
    entry.section.length
      ? [entry]
      : classes
          .filter((known) => sameCode(known.class, entry.class))
          .map(({ id, class: number, section }) => ({ id, class: number, section })),
  );
}

/** One row for each class and subject that the teacher has chosen, class by class. */
export interface ClassSubject {
  id: number;
  classid: string;
  name: string;
  subject: string;
  subject_id: Code;
  class_type?: string;
  /** The names of the chosen sections, joined by commas. */
  section: string;
}

/** Science and social science begin with class 4. */
export const isTaught = ({ classid, subject_id }: ClassSubject) =>
  Number(classid) >= 4 || ![7, 8].some((id) => sameCode(id, subject_id));

export function classSubjects(
  saved: Partial<SavedClassroom> | undefined,
  classes: readonly ClassEntry[],
  subjects: readonly SubjectEntry[],
): ClassSubject[] {
  const chosen = parsedList<Code>(saved?.subject).map((id) => subjects.find((subject) => sameCode(subject.id, id)));
  return savedClasses(saved?.class).flatMap((entry) => {
    const known = classes.find((row) => sameCode(row.class, entry.class));
    if (!known) return [];
    const section = known.section
      .filter(({ name }) => entry.section.some((own) => own.name === name))
      .map(({ name }) => name)
      .join(',');
    return chosen
      .filter((subject) => !!subject)
      .map((subject) => ({
        id: known.id,
        classid: known.class,
        name: known.class_id,
        subject: subject.subject,
        subject_id: subject.id,
        class_type: saved?.class_type,
        section,
      }));
  });
}
