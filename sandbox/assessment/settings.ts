/*
 * Builds the content of the assessment CDN as a map from file name to content. `sampleWindows` and
 * `sampleClassrooms` make the records first, and `assessmentFiles` then takes both, together with
 * the users and schools, and adds lists derived from the same classes, terms and subjects. The
 * class settings are put in as functions that look into `classrooms` when called, so a classroom
 * saved later in that record shows up in the next answer. The other entries are made once, when
 * `assessmentFiles` runs, and dates are counted in days from today.
 */
import type { Activity, CommonMaster, OwnClassroom, SavedClassroom } from '../../src/app/core/api/assessment.ts';
import type { AssessmentWindow as WindowRow } from '../../src/app/assessment/framework/answers.ts';
import { schoolOf, type User } from '../core/login.ts';
import { ENGLISH, pupilsOf, sectionsOf, TAMIL, type School } from '../core/school.ts';
import type { Files } from '../department/cdn.ts';
import { day } from '../department/dates.ts';
import { pdf } from '../department/pdf.ts';
import { coreSubjects, questionSet } from './questions.ts';

/** The year in use; year 1 is the last one, whose results are archived. */
export const YEAR = 2;

/** Term ids go on from year to year: the last year had 1 to 3. */
const terms = [
  { term: 4, term_name: 'Term 1', begins: -200 },
  { term: 5, term_name: 'Term 2', begins: -60 },
  { term: 6, term_name: 'Term 3', begins: 60 },
];
/**
 * The second entry is the running term, because it began 60 days ago and the next begins in 60, so
 * the order of `terms` matters here.
 */
const [, currentTerm] = terms;

const classes = [1, 2, 3, 4, 5];
/**
 * Each class paired with each core subject, class by class. The order also decides the ids that
 * `sampleWindows` gives out.
 */
const classSubjects = classes.flatMap((classId) => coreSubjects.map((subject) => ({ classId, subject })));

/**
 * Serves both as the `url` inside a window's `question_url` and as the file's key in
 * `assessmentFiles`. Both have to come from here, or a window would point to a paper that the map
 * doesn't hold.
 */
const paper = (classId: number, subject: string) => `papers/class-${classId}-${subject.toLowerCase()}.pdf`;

/** A window with all that servers tell of it; codes are numbers here. */
export type AssessmentWindow = Required<Omit<WindowRow, Numbers | Dates | 'subject' | 'acad_id'>> &
  Record<Numbers, number> &
  Record<Dates, string> & { subject: number | null };
/**
 * These columns are taken out of `WindowRow` and put back as plain numbers, so a name added here
 * changes its type in both places at once.
 */
type Numbers = 'id' | 'assessment_type' | 'class' | 'term' | 'week_of_term' | 'week_of_year';
type Dates = 'start_date' | 'end_date';

/** The assessment windows: most are open today, some are over and some to come. */
export function sampleWindows(): AssessmentWindow[] {
  const windows: AssessmentWindow[] = [];

  /** Opens and closes the given numbers of days from today. */
  const add = (
    assessment_type: number,
    classId: number,
    subject: (typeof coreSubjects)[number] | undefined,
    [opens, closes]: [number, number],
    more: Partial<AssessmentWindow> = {},
  ) => {
    const start_date = day(opens);
    const [year, month, date] = start_date.split('-').map(Number);
    // Counted from 0 on 1 January. Both ends are taken in UTC, so a change to summer time can't
    // make the difference a fraction of a day. For 31 January it is 30, which gives `week_of_year`
    // floor(30 / 7) + 1 = 5.
    const dayOfYear = (Date.UTC(year, month - 1, date) - Date.UTC(year, 0, 1)) / 86_400_000;
    // The id is worked out before the push, so the first window gets 1001 and the next 1002;
    // adding a window in the middle shifts the ids of those after it. `more` is spread last so
    // that it can replace the defaults above it, such as `status` or `term`.
    windows.push({
      id: 1001 + windows.length,
      assessment_type,
      assessment_name: `Class ${classId} - ${subject?.name ?? 'Skills'}`,
      class: classId,
      subject: subject?.id ?? null,
      term: currentTerm.term,
      term_name: currentTerm.term_name,
      start_date,
      end_date: day(closes),
      week_of_month: Math.ceil((date + new Date(year, month - 1, 1).getDay() - 1) / 7),
      week_of_year: Math.floor(dayOfYear / 7) + 1,
      week_of_term: 1,
      question_set: 'class',
      question_url: subject ? JSON.stringify([{ name: subject.name, url: paper(classId, subject.name) }]) : null,
      status: 'pending',
      grade_to_promo: 2,
      grade_to_no_promo: 1,
      ...more,
    });
  };

  // Each pair gets ten windows: one of type 1, three of type 2, one of type 3, three of type 4 and
  // two of type 6.
  for (const { classId, subject } of classSubjects) {
    const is = (otherClass: number, name: string) => classId === otherClass && subject.name === name;

    // Baseline: class 1 English is assessed and has its levels, class 2 Mathematics is over
    add(1, classId, subject, is(2, 'Mathematics') ? [-40, -10] : [-20, 20], {
      status: is(1, 'English') ? 'completed' : 'pending',
      question_set: is(5, 'English') ? 'flat' : 'class',
    });

    // Formative B: last week, this week, next week
    for (const week of [-1, 0, 1]) {
      // The weeks run from -10 to -4, -3 to 3 and 4 to 10 days from today, so they meet without
      // overlapping and just the middle one is open. `week_of_term` becomes 7, 8 and 9.
      add(2, classId, subject, [week * 7 - 3, week * 7 + 3], { week_of_term: week + 8 });
    }

    // Formative A: class 5 has it later
    add(3, classId, subject, classId === 5 ? [10, 40] : [-20, 20]);

    // Summative: class 5 Mathematics is written a few days after the others
    for (const { term, term_name, begins } of terms) {
      // For the running term, which began at -60, this gives -10 to 15 days from today, and -5 to
      // 20 for class 5 Mathematics. The windows of the other two terms are not open today: the
      // first ran from -150 to -125 and the last starts at 110 or later.
      const opens = is(5, 'Mathematics') ? begins + 65 : begins + 50;
      add(4, classId, subject, [opens, opens + 25], { term, term_name });
    }

    // The first window ran from 35 to 20 days ago and the second runs from 5 days ago to 10 days
    // ahead, so one is over and one is open.
    for (const month of [-1, 0]) add(6, classId, subject, [month * 30 - 5, month * 30 + 10]);
  }

  // Type 5 belongs to a class as a whole: without a subject, `subject` and `question_url` become
  // null and the name ends in "Skills".
  for (const classId of classes) add(5, classId, undefined, classId === 5 ? [10, 40] : [-20, 20]);
  return windows;
}

/** Class teachers of classes 1 to 5 have filled their classroom details in; everybody else has yet to. */
export function sampleClassrooms(schools: School[]) {
  const classrooms: Record<string, SavedClassroom> = {};
  for (const school of schools) {
    for (const member of school.staff) {
      // `member.class` is read as a list of pairs such as "3-A,4-B". `String` lets a member
      // without a class pass through as a word that matches no pair.
      const taught = String(member.class).split(',');
      // Section ids are given before the filter, so they keep the place in the school's full list:
      // a teacher of B alone, out of A and B, gets id 2. Classes without a taught section then
      // drop out.
      const chosen = classes
        .map((classId) => ({
          id: classId,
          class: String(classId),
          section: sectionsOf(school, classId)
            .map((name, index) => ({ name, isSelected: true, id: index + 1 }))
            .filter(({ name }) => taught.includes(`${classId}-${name}`)),
        }))
        .filter(({ section }) => section.length);
      // Staff without a class in 1 to 5 get no entry at all, and `classSettings` then answers
      // `saved_details: 0` in place of a list.
      if (!chosen.length) continue;
      classrooms[member.teacher_id] = {
        class_type: 'monograde',
        class: JSON.stringify(chosen),
        subject: JSON.stringify(coreSubjects.map(({ id }) => id)),
        medium_instruction: JSON.stringify([TAMIL, ENGLISH]),
      };
    }
  }
  return classrooms;
}

/**
 * The lists are written as pairs and mapped to objects; `String` is there because a pair of number
 * and text gives both members a mixed type. The third attribute has its score as the text '3',
 * while the others have the number 5.
 */
export const master: Required<CommonMaster> = {
  academic_year_details: [{ id: YEAR, classes_apply: classes.join(','), subjects_apply: '48, 46, 3, 7, 8' }],
  classtype: ['multigrade', 'monograde'],
  medium_instruction: [
    [5, 'Kannada'],
    [8, 'Malayalam'],
    [TAMIL, 'Tamil'],
    [17, 'Telugu'],
    [18, 'Urdu'],
    [ENGLISH, 'English'],
    [20, 'None'],
  ].map(([medium_id, medium]) => ({ medium_id, medium: String(medium) })),
  subject: [
    [3, 'Mathematics'],
    [7, 'Science'],
    [8, 'Social Science'],
    [45, 'Urdu'],
    [46, 'English'],
    [48, 'Tamil'],
    [94, 'Malayalam'],
    [95, 'Telugu'],
    [96, 'Kannada'],
  ].map(([id, subject]) => ({ id, subject: String(subject) })),
  collastic_attributes: [
    ['Life Skills', 'Solves small problems and asks for help when it is needed'],
    ['Attitudes and Values', 'Shares, waits for a turn and respects others'],
    ['Wellness and Physical Education', 'Takes part in games and keeps clean'],
    ['Co-curricular Activities', 'Sings, draws or acts with joy'],
  ].map(([attribute_name, attrib_desc], index) => ({
    id: index + 1,
    attribute_name,
    attrib_desc,
    score: index === 2 ? '3' : 5,
  })),
};

/** The classroom settings that belong to one login. */
export const classSettings = (school: School, classroom?: SavedClassroom): OwnClassroom => ({
  saved_details: classroom ? [classroom] : 0,
  sections_based_student_count: school.sections
    .filter(({ class_id }) => class_id <= 5)
    .map(({ class_id, section }) => ({
      class_studying_id: class_id,
      class_section: section,
      students_count: pupilsOf(school, class_id, section).length,
    })),
  students_count_list: classes.map((class_id) => ({
    class_id,
    section: sectionsOf(school, class_id).join(','),
    students: pupilsOf(school, class_id).length,
  })),
});

/**
 * Needs an entry for each name in `coreSubjects`, since `assessmentFiles` maps over
 * `activities[subject.name]` and would throw on a missing one.
 */
const activities: Record<string, string[]> = {
  Tamil: ['சொல் மாலை', 'படங்களைப் பார்த்துத் தன் சொந்தச் சொற்களில் கதை சொல்லுதல்', 'பாட்டும் ஆட்டமும்', 'பொம்மலாட்டம்'],
  English: ['Picture dictionary', 'Show and tell', 'My week diary', 'Market talk'],
  Mathematics: ['Shape hunt', 'Pebble sums', 'Class shop', 'Paper clock'],
};

/**
 * Class 3, subject 46, index 2 gives 3000 + 460 + 2 = 3462. Ids stay distinct as long as the index
 * is below 10 and the subject id below 100.
 */
export const activityId = (classId: number, subject: number, index: number) => classId * 1000 + subject * 10 + index;

/** The files of the assessment CDN. */
export function assessmentFiles(
  windows: AssessmentWindow[],
  classrooms: Record<string, SavedClassroom>,
  users: Record<string, User>,
  schools: School[],
): Files {
  // All classes and subjects share the same type 2 weeks, so the set brings many rows down to the
  // few distinct week numbers that `question_type_2.json` is made for.
  const weeks = new Set(windows.filter((row) => row.assessment_type === 2).map((row) => row.week_of_year));
  // The report settings list just the terms that have begun, here 4 and 5. A login finds its
  // classroom only if it equals the `teacher_id` that `sampleClassrooms` used as the key.
  return {
    'qv_common_master.json': master,
    'qv_app_settings.json': windows,
    'qv_app_settings_report.json': classes.flatMap((classId) =>
      terms
        .filter(({ begins }) => begins < 0)
        .map(({ term, term_name }) => ({ acad_id: YEAR, assessment_type: 4, class: classId, term, term_name })),
    ),
    'question_type_1.json': questionSet(),
    'question_type_2.json': questionSet([...weeks].map((module) => ({ module }))),
    'question_type_4.json': questionSet(terms.map(({ term }) => ({ term_id: term }))),
    'qv_faa_projects.json': {
      projects: classSubjects.flatMap(({ classId, subject }) =>
        activities[subject.name].map((activity_name, index): Activity & { activity_code: string } => ({
          id: activityId(classId, subject.id, index),
          activity_name,
          activity_code: `${subject.name[0]}${index + 1}`,
          class: classId,
          subject_id: subject.id,
          term_id: currentTerm.term,
        })),
      ),
    },
    ...Object.fromEntries(
      Object.entries(users).map(([login, user]) => [
        `qv_class_settings_${login}.json`,
        () => classSettings(schoolOf(user, schools), classrooms[login]),
      ]),
    ),
    ...Object.fromEntries(
      classSubjects.map(({ classId, subject }) => [
        paper(classId, subject.name),
        pdf(`Class ${classId}: ${subject.name}`, ['Question paper', 'Answer all questions. Time: 60 minutes.']),
      ]),
    ),
  };
}
