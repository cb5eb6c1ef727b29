import { ResultMarks } from '../framework/answers';
import { QueueRow } from '../framework/offline-queue.service';
import { ClassPupil } from '../framework/open-class.service';
import { SkipReason } from '../framework/pupil-dialogs.service';
import {
  currentLevel,
  freshLevels,
  Level,
  levelCounts,
  levelsFrom,
  Question,
  questionsOf,
  valueSet,
} from '../framework/questions';
import { timeText } from '../framework/records';
import { skippedAs } from '../framework/results';

/** A pupil of the opened class; the questions of all levels stand in one list. */
export interface SummativePupil extends ClassPupil {
  questionset?: (Question | Level)[];
  /** The level at which the test ended. */
  student_failed_grade?: string;
}

/** The copy that takes the answers. */
export interface TestedPupil extends SummativePupil {
  questionset: Level[];
}

export function testCopy(pupil: SummativePupil, questionSet?: string): TestedPupil {
  const questionset = freshLevels(levelsFrom(pupil.questionset ?? [], pupil.user_id));
  return {
    ...pupil,
    questionset,
    status: questionSet === 'flat' ? pupil.status : (questionset[0]?.key ?? pupil.status),
    student_failed_grade: undefined, // of an earlier test
    examStartTime: timeText(),
  };
}

/** The pupil once the test is finished, the answers in the levels. */
export function assessedPupil(pupil: TestedPupil, marks: ResultMarks): TestedPupil {
  const levels = pupil.questionset;
  const status = levels.findLast((level) => level.completeStatus)?.key ?? pupil.status;
  const last = currentLevel(levels);
  return {
    ...pupil,
    ...marks,
    ...levelCounts(levels),
    isAssessed: true,
    isSkipped: false,
    status,
    student_status: status,
    student_failed_grade: last && questionsOf(last).length ? last.key : undefined,
    Status: 'assessed',
    status_of_assessed: 'Assessed',
    color_class: 'assess-status-green',
  };
}

/** The result of an assessed pupil, as the server takes it. */
export function resultRow(assessed: TestedPupil): QueueRow {
  const { name, gender, student_class_section, minimum_correct, questionset, ...row } = assessed;
  return { ...row, questionset: { value_set: valueSet(questionset, { grade: true }) }, examStopTime: timeText() };
}

/** The pupil, and at the same time the result. */
export function skippedPupil<P extends SummativePupil>(pupil: P, reason: SkipReason, marks: ResultMarks): P {
  const { status: Status, ...state } = skippedAs(reason);
  return { ...pupil, ...marks, ...state, Status, student_status: '', examStopTime: timeText() };
}
