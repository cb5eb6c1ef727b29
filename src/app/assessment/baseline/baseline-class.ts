import { Code } from '../../core/http/envelope';
import { KnownResult, ResultMarks } from '../framework/answers';
import { SkipReason } from '../framework/pupil-dialogs.service';
import { freshLevels, Level, levelCounts, valueSet } from '../framework/questions';
import { QueueRow } from '../framework/offline-queue.service';
import { queuedResult, resultOf, stateOf } from '../framework/results';
import { ClassPupil, OpenClass } from '../framework/open-class.service';
import { timeText } from '../framework/records';

/** A pupil of the chosen class with the levels to be asked; further fields of the server travel along unchanged. */
export interface BaselinePupil extends ClassPupil {
  questionset: Level[];
  isAssessed: boolean;
  isSkipped: boolean;
  skippedReason: string;
  checkStatus?: boolean;
  /** How many levels the pupil could be asked. */
  total_grade_count?: number;
}

/** What the class selection hands to the pupil list and the assessment: stored under `Baselineassessment`. */
export interface BaselineClass extends OpenClass<BaselinePupil> {
  classdata: string;
  subject: string;
  subjectkey: Code;
}

/** A pupil's copy ready for a test. */
export const testCopy = (pupil: BaselinePupil): BaselinePupil => ({
  ...pupil,
  student_status: pupil.isAssessed ? undefined : pupil.student_status, // reached in the test before
  questionset: freshLevels(pupil.questionset),
});

/** The key of the last level passed. A set with levels gives at least the first; a flat one keeps what was there. */
function reachedLevel(pupil: BaselinePupil, levelWise: boolean): Code {
  const passed = pupil.questionset.findLast((level) => level.completeStatus);
  return passed?.key ?? (levelWise ? pupil.questionset[0]?.key : undefined) ?? pupil.student_status;
}

/** The pupil of the class list once the test is finished, the answers in its levels. */
export function assessedPupil(pupil: BaselinePupil, levelWise: boolean, marks: ResultMarks): BaselinePupil {
  const level = reachedLevel(pupil, levelWise);
  return {
    ...pupil,
    ...marks,
    isAssessed: true,
    student_status: level,
    status: level,
    status_of_assessed: 'Assessed',
    total_grade_count: pupil.questionset.length,
    ...levelCounts(pupil.questionset),
  };
}

/** The result of an assessed pupil, as the server takes it. */
export function resultRow(assessed: BaselinePupil): QueueRow {
  const { name, gender, student_class_section, minimum_correct, questionset, ...row } = assessed;
  return { ...row, questionset: { value_set: valueSet(questionset) }, examStopTime: timeText() };
}

export function skippedPupil(pupil: BaselinePupil, reason: SkipReason): BaselinePupil {
  return { ...pupil, isSkipped: true, skippedReason: reason, status_of_assessed: reason };
}

export function skipRow(skipped: BaselinePupil, marks: ResultMarks): QueueRow {
  return { ...skipped, ...marks, student_status: '', questionset: [], examStopTime: timeText() };
}

/** The queue tells the level that was reached as the server does. */
export const waitingResult = (row: QueueRow): KnownResult => ({
  ...queuedResult(row),
  grade_id: row.student_status,
});

/** The pupil as the last of its results that says something leaves it. */
export function withResult(pupil: BaselinePupil, results: readonly KnownResult[]): BaselinePupil {
  const telling = results.filter(({ status }) => stateOf(status));
  const known = resultOf(pupil, pupil.assess_id, telling);
  return known ? { ...pupil, ...stateOf(known.status), student_status: known.grade_id } : pupil;
}
