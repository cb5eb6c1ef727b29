import type {
  AnswerSheet,
  AssessmentWindow as WindowRow,
  ClassroomOnServer,
  KnownResult,
  SchoolScore,
  StoredScore,
  Submitted,
  WindowPupil,
} from '../../src/app/assessment/framework/answers.ts';
import type { SavedClassroom } from '../../src/app/core/api/assessment.ts';
import { login, schoolOf } from '../core/login.ts';
import { findSchool, pupilsOf, schools, type Pupil, type School } from '../core/school.ts';
import { newId, room, save, type Call, type Row } from '../department/room.ts';
import {
  activityId,
  assessmentFiles,
  classSettings,
  master,
  sampleClassrooms,
  sampleWindows,
  YEAR,
  type AssessmentWindow,
} from './settings.ts';

/** A pupil's result in one window. A repeated result replaces the one before. */
export interface Submission {
  user_id: number;
  assess_id: number;
  /** How often the result has arrived. */
  times: number;
  IndexId: number;
  /** The row as the app sent it last. */
  row: Row;
}

export interface AssessmentData {
  windows: AssessmentWindow[];
  classrooms: Record<string, SavedClassroom>;
  submissions: Submission[];
  /** Answer sheets that the app has read from photos. */
  answerSheets: AnswerSheet[];
}

/** Windows whose questions are grouped already have a result of every pupil. */
function completedBaseline(schools: School[], windows: AssessmentWindow[]): Submission[] {
  const completed = windows.filter((row) => row.assessment_type === 1 && row.status === 'completed');
  return completed.flatMap((window) =>
    schools.flatMap((school) =>
      pupilsOf(school, window.class).map(({ user_id }) => ({
        user_id,
        assess_id: window.id,
        times: 0,
        IndexId: newId(),
        row:
          user_id % 11 === 0
            ? { status_of_assessed: 'Absent_today', student_status: '' }
            : { status_of_assessed: 'Assessed', student_status: String((user_id % 3) + 1) },
      })),
    ),
  );
}

/** Some pupils of class 2 were scored on another device. */
function earlierScores(schools: School[], windows: AssessmentWindow[]): Submission[] {
  const scored = windows.filter((row) => [3, 5].includes(row.assessment_type) && row.class === 2);
  return scored.flatMap((window) =>
    schools
      .flatMap((school) => pupilsOf(school, window.class))
      .filter(({ user_id }) => user_id % 3)
      .map(({ user_id }) => {
        const kinds =
          window.assessment_type === 3
            ? [
                activityId(window.class, window.subject!, 1),
                user_id % 2 && activityId(window.class, window.subject!, 2),
              ]
            : master.collastic_attributes.map(({ id }) => id);
        const kind = window.assessment_type === 3 ? 'project_id' : 'attribute_id';
        return {
          user_id,
          assess_id: window.id,
          times: 0,
          IndexId: newId(),
          row: {
            status_of_assessed: 'Assessed',
            scores: kinds.map((id, index) => ({ [kind]: id, score: id && 3 - (index % 2), idx_id: newId() })),
          },
        };
      }),
  );
}

export const success = <Asked extends object>(more: Asked) => ({
  status: 200,
  dataStatus: 1,
  msg: 'Success',
  ...more,
});
/** Questions about results are answered with no `status`. */
const results = <Result>(result: Result[]) => ({ dataStatus: true, result });
export const failure = (msg: string) => ({ status: 200, dataStatus: 0, msg });

/** The server's words for an outcome. */
const outcomes: Record<string, string> = {
  Assessed: 'assessed',
  Partial: 'partial',
  Absent_today: 'absent',
  Long_Absent: 'long_absent',
  CWSN_student: 'cwsn',
};
const outcome = ({ row }: Submission) => outcomes[row['status_of_assessed']] ?? '';

const findWindows = (data: AssessmentData, type: unknown) =>
  data.windows.filter((row) => row.assessment_type === Number(type));

export const findSubmission = (data: AssessmentData, user_id: unknown, assess_id: unknown) =>
  data.submissions.find((other) => other.user_id === Number(user_id) && other.assess_id === Number(assess_id));

/** The school of a login, which names it by its key. */
export function ownSchool(schools: School[], { user }: Call, key: unknown) {
  const own = String(user['school_key_id'] ?? user['school_id']);
  return own === String(key) ? schoolOf({ about: '', claims: user }, schools) : undefined;
}

/** A pupil's level in a subject, which may be one that the class has no questions of. */
export function levelOf(data: AssessmentData, pupil: Pupil, subject: number | null) {
  const window = findWindows(data, 1).find((row) => row.class === pupil.class_studying_id && row.subject === subject);
  const found = window && Number(findSubmission(data, pupil.user_id, window.id)?.row['student_status']);
  return found || 4 - (pupil.id % 4);
}

export const mediumOf = (school: School, pupil: Pupil) =>
  school.sections.find((row) => row.class_id === pupil.class_studying_id && row.section === pupil.class_section)
    ?.school_medium_id;

/**
 * A score with an id takes the place of the stored one; one without is new, and stands beside the others even when it is
 * the same again. A row may also be a single score, known by its kind.
 */
function takeScores(stored: Row[], row: Row, kind: string): Row[] {
  if (row[kind] === undefined) return (row['scores'] ?? []).map((score: Row) => save(stored, score, 'idx_id'));
  const known = stored.find((score) => String(score[kind]) === String(row[kind]));
  return [save(stored, { idx_id: '', ...known, [kind]: row[kind], score: row['score'] }, 'idx_id')];
}

/** The assessment API. */
export const assessment = room({
  data(of): AssessmentData {
    const windows = sampleWindows();
    return {
      windows,
      classrooms: sampleClassrooms(of(schools)),
      submissions: [...completedBaseline(of(schools), windows), ...earlierScores(of(schools), windows)],
      answerSheets: [],
    };
  },
  open({ assessment: api, files, of }, data) {
    const schoolList = of(schools);
    Object.assign(files.assessment, assessmentFiles(data.windows, data.classrooms, of(login), schoolList));
    const windowsOf = (type: unknown) => findWindows(data, type);
    const find = (user_id: unknown, assess_id: unknown) => findSubmission(data, user_id, assess_id);
    const resultsOf = (school: School | undefined) => {
      const pupils = new Set(school?.pupils.map((pupil) => pupil.user_id));
      return data.submissions.filter((submission) => pupils.has(submission.user_id));
    };

    // Results

    const submit = (path: string, kind?: string) =>
      api.post(path, ({ body }) => {
        const rows: Row[] = JSON.parse(body.data).flat();
        const result = rows.flatMap((row) => {
          const { user_id, assess_id } = row;
          const known = find(user_id, assess_id);
          const scores: Row[] = [...(known?.row['scores'] ?? [])];
          const taken = kind ? takeScores(scores, row, kind) : [];
          const submission: Submission = {
            user_id: Number(user_id),
            assess_id: Number(assess_id),
            times: (known?.times ?? 0) + 1,
            IndexId: known?.IndexId ?? newId(),
            row: kind ? { ...row, scores } : row,
          };
          if (known) Object.assign(known, submission);
          else data.submissions.push(submission);
          return taken.map(({ idx_id, ...score }) => ({
            student_id: user_id,
            assess_id,
            [kind!]: score[kind!],
            idx_id,
          }));
        });
        return success<Submitted>({ failures: [], result });
      });

    submit('/submit_Assessment');
    submit('/summative_load_submit');
    submit('/summative_load_submit_man');
    submit('/submit_Assessment_weekly');
    submit('/submit_formativeA_list1', 'project_id');
    submit('/submit_scholastic', 'attribute_id');

    api.post('/check_submitAssessment', (call) =>
      success<{ record: KnownResult[] }>({
        record: resultsOf(ownSchool(schoolList, call, call.body.school_id))
          .filter((submission) => submission.assess_id === Number(call.body.assess_id))
          .map((submission) => ({
            student_id: submission.user_id,
            assess_id: submission.assess_id,
            status: outcome(submission),
            grade_id: submission.row['student_status'] ?? '',
          })),
      }),
    );

    /** One row for every pupil and window asked about, with or without a result. */
    api.post('/QV_GetAssResult_new', ({ body }) => {
      const asked = new Set(String(body.student_ids).split(',').map(Number));
      const pupils = schoolList.flatMap((school) => school.pupils).filter((pupil) => asked.has(pupil.user_id));
      const ids = String(body.access_ids).split(',').map(Number);
      const windows = data.windows.filter((window) => ids.includes(window.id));
      const result = windows.flatMap((window) =>
        pupils
          .filter((pupil) => pupil.class_studying_id === window.class)
          .map((pupil) => {
            const submission = find(pupil.user_id, window.id);
            return {
              student_id: pupil.user_id,
              assess_id: window.id,
              status: submission ? outcome(submission) : '',
              grade: levelOf(data, pupil, window.subject),
              IndexId: submission?.IndexId ?? null,
              skippedReason: submission?.row['skippedReason'] ?? '',
            };
          }),
      );
      return results<KnownResult>(result);
    });

    /** One row for every saved score of a school's pupils; an empty answer when there is none. */
    const savedScores = (path: string, type: number, schoolOf: (call: Call) => School | undefined) =>
      api.post(path, (call) => {
        const windows = new Set(windowsOf(type).map((window) => window.id));
        const result = resultsOf(schoolOf(call))
          .filter(({ assess_id }) => windows.has(assess_id))
          .flatMap((submission) =>
            submission.row['scores'].map(({ score, ...about }: Row) => ({
              ...about,
              student_id: submission.user_id,
              assess_id: submission.assess_id,
              status: outcome(submission),
              total_score: score,
            })),
          );
        return result.length ? { status: 0, ...results<SchoolScore>(result) } : null;
      });
    savedScores('/QV_GetAssResult_faa1', 3, ({ body }) => findSchool(schoolList, body.school_id));
    savedScores('/QV_GetAssResult_scholastic', 5, (call) => ownSchool(schoolList, call, call.body.school_id));

    api.post('/saved_colastic_scores', ({ body }) =>
      success<{ record: StoredScore[] }>({ record: find(body.student_id, body.assess_id)?.row['scores'] ?? [] }),
    );

    // Pupils, windows and classrooms

    api.post('/getQuestions', (call) => {
      const { body } = call;
      const school = ownSchool(schoolList, call, body.school_id);
      const window = windowsOf(body.assessment_type).find(
        (row) => row.class === Number(body.class) && row.subject === Number(body.subject),
      );
      if (!school || !window) return failure('No assessment for this class and subject');
      const sections = String(body.class_sections ?? '')
        .split(',')
        .filter(Boolean);
      const records = pupilsOf(school, window.class)
        .filter((pupil) => !sections.length || sections.includes(pupil.class_section))
        .map((pupil) => ({
          user_id: pupil.user_id,
          name: pupil.name,
          gender: pupil.gender === 'Male' ? '1' : '2',
          class_studying_id: window.class,
          class_section: pupil.class_section,
          student_class_section: `${window.class}-${pupil.class_section}`,
          medium: String(mediumOf(school, pupil)),
          subject: window.subject,
          assess_id: window.id,
          assessment_name: window.assessment_name,
          minimum_correct: 2,
        }));
      return success<{ records: WindowPupil[] }>({ records });
    });

    api.post('/get_Appsetting', ({ body }) => {
      const lastYear = Number(body.academic_year) !== YEAR;
      const windows = windowsOf(body.assessment_type);
      return success<{ records: WindowRow[] }>({
        records: lastYear ? windows.map((row) => ({ ...row, term: row.term - 3 })) : windows,
      });
    });

    api.post('/getClassRoomDetails', (call) => {
      const { body } = call;
      const school = ownSchool(schoolList, call, body.school_id);
      if (!school) return failure('No such school');
      const { academic_year_details } = master;
      return success<{ records: ClassroomOnServer }>({
        records: { academic_year_details, ...classSettings(school, data.classrooms[body.username]) },
      });
    });

    api.post('/saveClassRoom', ({ body }) => {
      data.classrooms[body.username] = {
        class_type: body.classtype_id,
        class: body.class_id,
        subject: body.subject_id,
        medium_instruction: body.medium_instruction_id,
      };
      return { ...success({ msg: 'Classroom saved' }), dataStatus: true };
    });

    api.post('/qv_ocr_upload', ({ body }) => {
      data.answerSheets.push(body);
      return success({});
    });
  },
});
