import { Code } from '../../core/http/envelope';
import { ResultMarks } from '../framework/answers';
import { ClassPupil, OpenClass } from '../framework/open-class.service';
import { SkipReason } from '../framework/pupil-dialogs.service';
import { freshLevels, Level, levelCounts, levelOf, Question, questionsOf } from '../framework/questions';
import { timeText } from '../framework/records';
import { skippedAs } from '../framework/results';

/** A pupil with the questions of the week. */
export interface FormativePupil extends ClassPupil {
  questionset?: { value: Question[] };
}

/** What the class selection hands to the pages that assess the week: stored under `Formativeassessmenta`. */
export interface FormativeClass extends OpenClass<FormativePupil> {
  classdata: Code;
  subject: string;
  subjectkey: Code;
  term?: string;
  viewassessment: boolean;
  week_of_year?: Code;
}

/** What every result carries. */
export interface FormativeMarks extends ResultMarks {
  udise_code: Code;
  school_key_id: Code;
  examStartTime: string;
}

/** The pupil's questions without answers, as the one level of the test. None when there is nothing to ask. */
export function freshTest({ questionset, grade, user_id }: FormativePupil): Level[] | undefined {
  const questions = questionset?.value ?? [];
  return questions.length ? freshLevels([levelOf(String(grade), questions, user_id)]) : undefined;
}

/** The questions with their answers, as results carry them. */
const answered = (test: readonly Level[] = []) => ({
  questionset: { value: test.flatMap(questionsOf).map((question) => ({ ...question, passvalue_count: 0 })) },
});

export const assessedPupil = (
  pupil: FormativePupil,
  test: readonly Level[],
  marks: FormativeMarks,
): FormativePupil => ({
  ...pupil,
  ...marks,
  ...answered(test),
  ...levelCounts(test),
  isAssessed: true,
  isSkipped: false,
  status: 'assessed',
  status_of_assessed: 'Assessed',
  color_class: 'assess-status-green',
  examStopTime: timeText(),
});

/** Answers that were given before the skip travel along. */
export const skippedPupil = (
  pupil: FormativePupil,
  test: readonly Level[] | undefined,
  reason: SkipReason,
  marks: FormativeMarks,
): FormativePupil => ({
  ...pupil,
  ...marks,
  ...answered(test),
  ...skippedAs(reason),
  examStopTime: timeText(),
});
