import { Code, Row } from '../../core/http/envelope';
import { AssessmentWindow, ResultMarks } from '../framework/answers';
import { QueueRow } from '../framework/offline-queue.service';
import { ClassPupil } from '../framework/open-class.service';
import { SkipReason } from '../framework/pupil-dialogs.service';
import { Question } from '../framework/questions';
import { timeText } from '../framework/records';
import { skippedAs } from '../framework/results';

/** A question with the marks that can be given for it. */
export interface MarkQuestion extends Question {
  dropDwnOpns: { label: number; value: number }[];
  score?: number;
  isChanged?: 1;
  passvalue_boolean?: boolean;
}

export interface MarkPupil extends ClassPupil {
  questionset?: MarkQuestion[];
  /** The page's own copy of the questions, with the marks. */
  questionList?: MarkQuestion[];
  /** 1 once every question has a mark, 2 while some have. */
  quesStatus?: 1 | 2 | '';
  /** 2 once a mark was given, 1 once the pupil was skipped: the other way is closed then. */
  isChoolseOne?: 1 | 2 | '';
}

/** What a result carries of the window, the teacher and the school. */
export type ManualMarks = ResultMarks &
  Pick<AssessmentWindow, 'grade_to_promo' | 'grade_to_no_promo'> & { udise_code: Code };

/** With a `pass_logic` of "3/5" the marks 0 to 5 can be given, and 3 passes. */
export function markOptions({ pass_logic }: Pick<Question, 'pass_logic'>): MarkQuestion['dropDwnOpns'] {
  const [, highest] = `${pass_logic}`.split('/').map(Number);
  return highest >= 0 ? Array.from({ length: highest + 1 }, (_, mark) => ({ label: mark, value: mark })) : [];
}

/** The pupil with a mark for the question at the place. With the last missing one the pupil is assessed. */
export function withMark(pupil: MarkPupil, place: number, score: number, marks: ManualMarks): MarkPupil {
  const questionList = (pupil.questionList ?? []).map((question, index) => {
    if (index !== place) return question;
    const pass = score >= Number(`${question.pass_logic}`.split('/')[0]);
    return { ...question, score, pass, passvalue_boolean: pass, isChanged: 1 as const };
  });
  return questionList.every((question) => question.isChanged)
    ? assessedPupil(pupil, questionList, marks)
    : { ...pupil, questionList, isChoolseOne: 2, quesStatus: 2 };
}

/** The pupil once all questions are judged. */
export const assessedPupil = (pupil: MarkPupil, questionList: MarkQuestion[], marks: ManualMarks): MarkPupil => ({
  ...pupil,
  ...marks,
  questionList,
  isChoolseOne: 2,
  quesStatus: 1,
  isAssessed: true,
  isSkipped: false,
  status: 'assessed',
  Status: 'Assessed',
  status_of_assessed: 'Assessed',
  color_class: 'assess-status-green',
  examStopTime: timeText(),
  [`g${pupil.grade}_score`]: questionList.filter((question) => question.pass).length,
  [`g${pupil.grade}_qa_count`]: questionList.length,
});

export function skippedPupil(pupil: MarkPupil, reason: SkipReason, marks: ManualMarks): MarkPupil {
  const { status: Status, ...skipped } = skippedAs(reason);
  return { ...pupil, ...marks, ...skipped, Status, isChoolseOne: 1, quesStatus: '', examStopTime: timeText() };
}

/** The result of a pupil who is assessed or skipped, as the server takes it. */
export function manualRow(pupil: MarkPupil): QueueRow {
  const { name, gender, student_class_section, minimum_correct, questionList = [], questionset, ...row } = pupil;
  const value_set = questionList.map(({ question_id, pass, score }) => ({
    question_id,
    pass,
    score,
    grade: pupil.grade,
  }));
  return { ...row, ...(pupil.isAssessed && { questionset: { value_set } }) };
}

/** Finds a text, or a pattern, in whatever a pupil's row says. */
export function searchall<T extends Row>(rows: readonly T[], text: string): T[] {
  if (!text) return [...rows];
  const found = matcher(text.toLowerCase());
  return rows.filter((row) =>
    Object.values(row).some((value) => value && typeof value !== 'object' && found(String(value).toLowerCase())),
  );
}

function matcher(text: string): (value: string) => boolean {
  try {
    const pattern = new RegExp(text);
    return (value) => pattern.test(value);
  } catch {
    return (value) => value.includes(text);
  }
}
