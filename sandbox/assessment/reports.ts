/*
 * Answers requests for assessment reports from the pupils of the schools, their levels and the
 * assessment windows. Marks and outcome percentages are not stored: they are worked out from ids
 * and numbers by a repeatable formula, so the same request gives the same figures. Handlers on
 * `api` wrap their result in success or failure, and those that take a school_id look the school
 * up before they read its pupils. The chart on `reporting` answers with plain rows, and shares its
 * domain table with the outcomes file that is put in place when the room opens.
 */
import type {
  BaselineReportRow,
  LevelGroupRow,
  LoChartRow,
  TermScoreRow,
} from '../../src/app/assessment/framework/answers.ts';
import { ENGLISH, pupilsOf, schools, TAMIL, type Pupil, type School } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { ok, room } from '../department/room.ts';
import { schoolBy } from '../schemes/schemes.ts';
import { assessment, failure, findSubmission, levelOf, mediumOf, ownSchool, success } from './assessment.ts';
import { coreSubjects, topLevel } from './questions.ts';

/** Level 4 has no name of its own. */
const levelNames = ['Arumbu', 'Mottu', 'Malar', 'Malar'];

/** Subjects of a class: science and social science begin in class 4. */
const subjectsOf = (classId: number) => [...coreSubjects.map(({ id }) => id), ...(classId < 4 ? [] : [7, 8])];

/** A share between 0.45 and 1, always the same one for the same numbers. */
const share = (...numbers: number[]) => {
  // Each step keeps the sum between 0 and 1008, and the order of the numbers counts. For 1 and 2:
  // 7 × 31 + 1 = 218, then 218 × 31 + 2 = 6760, which leaves 706, a share of about 0.83. A NaN
  // among the numbers makes the share NaN.
  const mixed = numbers.reduce((sum, number) => (sum * 31 + number) % 1009, 7);
  return 0.45 + (mixed / 1009) * 0.55;
};

/** A pupil's marks in one term, by component and subject. A few are missing, as they are in any school. */
function termMarks(pupil: Pupil, term: number) {
  // `number` tells the components apart in the formula, and `most` is the highest mark. A mark is
  // missing when pupil id, subject and number add up to a multiple of 37: pupil 70 has no FA(A)
  // mark in subject 3, as 70 + 3 + 1 = 74. The term is not in that sum, so the gap is there in
  // every term. The subject is then left out, not given as 0.
  const component = (number: number, most: number) =>
    Object.fromEntries(
      subjectsOf(pupil.class_studying_id)
        .filter((subject) => (pupil.id + subject + number) % 37 !== 0)
        .map((subject) => {
          const per = Math.round(share(pupil.id, subject, term, number) * most);
          // Splits the mark into two parts that add up to it, the larger first: 17 becomes "9,8".
          return [subject, { per, pers: `${Math.ceil(per / 2)},${Math.floor(per / 2)}` }];
        }),
    );
  // The highest marks add up to 100 for a subject. With shares from 0.45 up, FA marks lie between
  // 9 and 20 and SA marks between 27 and 60.
  return { 'FA(A)': component(1, 20), 'FA(B)': component(2, 20), SA: component(3, 60) };
}

/** The learning journey: outcomes of a class, grouped in domains that are named in the language of the class. */
const domains = [
  { subject_id: 48, subjects: 'Tamil', domain_id: 1, names: ['கேட்டல், பேசுதல்', 'Listening and speaking'] },
  { subject_id: 48, subjects: 'Tamil', domain_id: 2, names: ['படித்தல், எழுதுதல்', 'Reading and writing'] },
  { subject_id: 46, subjects: 'English', domain_id: 3, names: ['கேட்டல், பேசுதல்', 'Listening and speaking'] },
  { subject_id: 46, subjects: 'English', domain_id: 4, names: ['படித்தல், எழுதுதல்', 'Reading and writing'] },
  { subject_id: 3, subjects: 'Maths', domain_id: 5, names: ['எண்கள்', 'Numbers'] },
  { subject_id: 3, subjects: 'Maths', domain_id: 6, names: ['வடிவங்கள், அளவைகள்', 'Shapes and measures'] },
];
/**
 * Outcome numbers start at 1 and grow with the class: class 1 has 1 to 6, class 5 has 1 to 10.
 */
const outcomesOf = (classId: number) => Array.from({ length: classId + 5 }, (_, index) => index + 1);

/**
 * The position of a medium in the list picks the name, so TAMIL, ENGLISH must stay in the order of
 * `names`. The chart below sends domain ids without names; this is where the names stand.
 */
const learningOutcomes = {
  domain_list: [TAMIL, ENGLISH].flatMap((medium, language) =>
    domains.map(({ names, ...domain }) => ({ ...domain, domain_name: names[language], medium, term_id: 5 })),
  ),
  lo_class_list: [1, 2, 3, 4, 5].flatMap((classId) =>
    outcomesOf(classId).map((lo_num) => ({ class: classId, lo_num })),
  ),
};

/** What the assessment reports ask. */
export const assessmentReports = room({
  data: (of) => of(assessment),
  open({ assessment: api, files, reporting, of }, data) {
    const schoolList = of(schools);
    files.data['qv_lo_domain_master_data_staging.json'] = learningOutcomes;
    // Levels count from 1 and the names from 0. Levels 3 and 4 both come out as "Malar", so a
    // level cannot be read back from its name.
    const levelName = (pupil: Pupil, subject: number) => levelNames[levelOf(data, pupil, subject) - 1];

    // Scores hold just the term that was asked, under its number, while the baseline group does
    // not depend on the term. The row is identified by user_id, though termMarks works with the
    // pupil's `id`.
    const report = (school: School, pupil: Pupil, term: number): TermScoreRow => ({
      student_id: pupil.user_id,
      name: pupil.name,
      gender: pupil.gender === 'Male' ? '1' : '2',
      class: pupil.class_studying_id,
      section: pupil.class_section,
      medium: mediumOf(school, pupil),
      scores: { [term]: termMarks(pupil, term) },
      baseline_group: Object.fromEntries(coreSubjects.map(({ id }) => [id, levelName(pupil, id)])),
    });

    // Both paths share one handler, so they give the same answer to the same request.
    for (const path of ['/get_students_term_score', '/get_students_term_score_archived']) {
      api.post(path, (call) => {
        const { body } = call;
        const school = ownSchool(schoolList, call, body.school_id);
        if (!school) return failure('No such school');
        const pupils = pupilsOf(school, body.class, body.section);
        return success<{ result: Record<string, TermScoreRow> }>({
          result: Object.fromEntries(pupils.map((pupil) => [pupil.user_id, report(school, pupil, Number(body.term))])),
        });
      });
    }

    // The request names no school, so all of them are searched and the first pupil with this
    // user_id is taken. The id is turned into a number for the strict comparison; one that is not
    // numeric matches nobody and ends in the failure below.
    api.post('/get_student_report_card_archived', ({ body }) => {
      for (const school of schoolList) {
        const pupil = school.pupils.find(({ user_id }) => user_id === Number(body.student_id));
        if (pupil) return success({ result: report(school, pupil, Number(body.term)) });
      }
      return failure('No such student');
    });

    api.post('/get_baseline_report', (call) => {
      const { body } = call;
      const school = ownSchool(schoolList, call, body.school_id);
      if (!school) return failure('No such school');
      // Covers the whole class, whatever the section. The subjects are fixed fields here, so the
      // numbers 3, 46 and 48 must stay in step with coreSubjects.
      const record = pupilsOf(school, body.class).map((pupil) => ({
        school_name: school.name,
        student_name: pupil.name,
        student_ID: pupil.user_id,
        Class: body.class,
        Mathematics: levelName(pupil, 3),
        English: levelName(pupil, 46),
        Tamil: levelName(pupil, 48),
      }));
      return success<{ record: BaselineReportRow[] }>({ record });
    });

    // Stops at three names even for classes 4 and 5, since the fourth would repeat "Malar". Class
    // 2 gets "Class 2, Arumbu" and "Class 2, Mottu" for each subject.
    api.post('/get_group_buttons', () =>
      success<{ record: LevelGroupRow[] }>({
        record: [1, 2, 3, 4, 5].flatMap((classid) =>
          coreSubjects.flatMap(({ name: subject_name }) =>
            levelNames
              .slice(0, Math.min(classid, 3))
              .map((level) => ({ classid, subject_name, group_name: `Class ${classid}, ${level}` })),
          ),
        ),
      }),
    );

    // Uses the same limit as the question sets, so the groups listed for a class are those that
    // have questions for it: "1,2,3" for class 3 and "1,2,3,4" for classes 4 and 5.
    api.post('/get_grouplist', () =>
      success({
        record: [1, 2, 3, 4, 5].map((classId) => ({
          class: classId,
          group: [1, 2, 3, 4].slice(0, topLevel(classId)).join(','),
        })),
      }),
    );

    /** For each taught class, the open windows of a type with the number of pupils; 0 stands for a class without any. */
    api.post('/check_subjectCount', (call) => {
      const { body } = call;
      const school = ownSchool(schoolList, call, body.school_id);
      if (!school) return failure('No such school');
      // The classes arrive as JSON text inside the body, each with its sections in one string such
      // as "A,B". The sections are compared exactly, so a space after the comma would keep a
      // section from matching.
      const taught: { class: string; section: string }[] = JSON.parse(body.classdetails);
      const record = taught.map((entry) => {
        const sections = entry.section.split(',');
        const pupils = pupilsOf(school, entry.class).filter((pupil) => sections.includes(pupil.class_section));
        // Both the first and the last day count as open.
        const windows = data.windows.filter(
          (row) =>
            row.assessment_type === Number(body.assessment_type) &&
            row.class === Number(entry.class) &&
            row.start_date <= day() &&
            day() <= row.end_date,
        );
        // Each taught class keeps its place in the record, so the answer can be matched with the
        // request by position.
        if (!windows.length) return [0];
        return windows.map((window) => ({
          assessment_name: window.assessment_name,
          totalcount: pupils.length,
          class_section: entry.section,
          class_studying_id: entry.class,
        }));
      });
      return success({ record });
    });

    api.post('/summative_pdf_generate', (call) => {
      const { body } = call;
      const school = ownSchool(schoolList, call, body.school_id);
      // Takes the first window that fits, without looking at its dates, so a report can also be
      // asked for after the window has closed.
      const window = data.windows.find(
        (row) =>
          row.assessment_type === Number(body.assessment_type) &&
          row.class === Number(body.class) &&
          row.subject === Number(body.subject) &&
          row.term === Number(body.term),
      );
      if (!school || !window) return failure('No assessment for this class and subject');
      const sections = String(body.class_sections).split(',');
      // Pupils without a submission for this window stay in the list with an empty status.
      const records = pupilsOf(school, body.class)
        .filter((pupil) => sections.includes(pupil.class_section))
        .map(({ user_id, name, class_section }) => ({
          user_id,
          name,
          class_section,
          student_status: findSubmission(data, user_id, window.id)?.row['student_status'] ?? '',
        }));
      return success({ records });
    });

    reporting.get('/lrnJrnChartGet', ({ query }) => {
      const school = schoolBy(schoolList, query['school_id']);
      const pupils = school ? pupilsOf(school, query['class_id'], query['class_section']) : [];
      // An unknown school and a class without pupils both give an empty list, not a failure.
      if (!pupils.length) return ok([]);
      const classId = Number(query['class_id']);
      const absent = pupils.filter((pupil) => pupil.cwsn_yn === 'Yes').length;
      // Odd outcomes go with the odd domain ids and even ones with the even ids: outcome 1 gives
      // rows for domains 1, 3 and 5, one for each subject. Class 1, with 6 outcomes, so gets 18
      // rows. The percentage, 45 to 100, depends on class, outcome, subject and term, not on the
      // school; the pupil counts do come from the school, with pupils marked cwsn counted as
      // absent.
      return ok(
        outcomesOf(classId).flatMap((lo_num) =>
          domains
            .filter(({ domain_id }) => domain_id % 2 === lo_num % 2)
            .map(({ subject_id, domain_id }): LoChartRow => ({
              lo_num,
              subject_id,
              domain: domain_id,
              qualified_perc: Math.round(share(classId, lo_num, subject_id, Number(query['term'])) * 100),
              total_stu: pupils.length,
              tot_assed: pupils.length - absent,
              cwsn_abs: absent,
            })),
        ),
      );
    });
  },
});
