import { signal, WritableSignal } from '@angular/core';
import { SavedLegacySurvey } from '../../core/api/oosc';
import { Code } from '../../core/http/envelope';
import { AnswerForm } from '../../core/questions/answer-form';
import { Answers } from '../../core/questions/answers';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { Located } from '../save-when-located';
import { dropOutReasons } from './lists';
import { Child, freshAnswers, isAskedWhy, isNeverEnrolled, keptAnswers, KEYS, MODE, savedAnswers } from './record';
import {
  DISABILITY_RULES,
  TRAINING_RULES,
  LISTED_REASON_RULES,
  LISTED_RULES,
  NEVER_ENROLLED_REASON_RULES,
  NEVER_ENROLLED_RULES,
} from './rules';

/** The form of one child. */
export interface Questionnaire extends Located {
  child: Child;
  form: AnswerForm;
  /** What the form begins with. */
  fresh: Answers;
  /** Whether the reason why a listed child left school is a question, or only known. */
  asksDropOut: WritableSignal<boolean>;
  /** Why a child of this class may have left school. */
  reasons: readonly PickerOption[];
  /** The user has confirmed whose ULOR number the child has. */
  isConfirmed: WritableSignal<boolean>;
}

export function openForm(child: Child, teacher: Code, district: Code): Questionnaire {
  const asksDropOut = signal(false);
  const opened: Questionnaire = {
    child,
    childName: () => child.row.student_name ?? opened.form.given()['StudentName'],
    form: new AnswerForm(KEYS, () => ({ mode: child.mode, asksDropOut: asksDropOut() })),
    fresh: freshAnswers(child, teacher, district),
    asksDropOut,
    reasons: dropOutReasons(child.row.class_studying_id),
    isConfirmed: signal(false),
  };
  empty(opened);
  return opened;
}

function empty({ child, form, fresh, asksDropOut, isConfirmed }: Questionnaire) {
  asksDropOut.set(isAskedWhy(child));
  isConfirmed.set(false);
  form.reset(fresh);
  form.apply(isNeverEnrolled(child) ? NEVER_ENROLLED_RULES : LISTED_RULES);
}

/** In place of whatever was entered. Without a record the form is as it was opened. */
export function showSaved(opened: Questionnaire, saved: SavedLegacySurvey | undefined) {
  empty(opened);
  const { child, form, asksDropOut, reasons } = opened;
  if (saved) form.put(savedAnswers(saved, child, reasons));
  if (form.answers()['DrpOutRsn']) {
    form.apply(isNeverEnrolled(child) ? NEVER_ENROLLED_REASON_RULES : LISTED_REASON_RULES);
    form.put(keptAnswers(saved!));
  } else if (child.mode === MODE.referred) {
    asksDropOut.set(true);
  }
  if (saved && isNeverEnrolled(child)) form.apply([...DISABILITY_RULES, ...TRAINING_RULES]);
}
