import { signal, WritableSignal } from '@angular/core';
import { Position } from '../../core/device/position.service';
import { SavedLegacySurvey } from '../../core/api/oosc';
import { Code } from '../../core/http/envelope';
import { SeenValues } from '../../core/http/seen-values';
import { AnswerForm } from '../../core/questions/answer-form';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { dropOutReasons } from './lists';
import {
  Child,
  contentOf,
  freshAnswers,
  isAskedWhy,
  isNeverEnrolled,
  keptAnswers,
  KEYS,
  MODE,
  savedAnswers,
} from './record';
import {
  DISABILITY_RULES,
  TRAINING_RULES,
  LISTED_REASON_RULES,
  LISTED_RULES,
  NEVER_ENROLLED_REASON_RULES,
  NEVER_ENROLLED_RULES,
} from './rules';

/** One child's questionnaire, from its opening to the last save, also when the page has gone on to another child. */
export interface Questionnaire {
  child: Child;
  form: AnswerForm;
  /** Whether the reason why a listed child left school is a question, or only known. */
  asksDropOut: WritableSignal<boolean>;
  /** Why a child of this class may have left school. */
  reasons: readonly PickerOption[];
  /** Where the form was filled in. */
  position?: Position;
  /** What the server has of the child, as far as this form knows. */
  seen: SeenValues;
  /** The user has confirmed whose ULOR number the child has. */
  isConfirmed: WritableSignal<boolean>;
}

export function openForm(child: Child, teacher: Code, district: Code): Questionnaire {
  const asksDropOut = signal(isAskedWhy(child));
  const form = new AnswerForm(KEYS, () => ({ mode: child.mode, asksDropOut: asksDropOut() }));
  form.put(freshAnswers(child, teacher, district));
  form.apply(isNeverEnrolled(child) ? NEVER_ENROLLED_RULES : LISTED_RULES);
  return {
    child,
    form,
    asksDropOut,
    reasons: dropOutReasons(child.row.class_studying_id),
    seen: new SeenValues(),
    isConfirmed: signal(false),
  };
}

/** Puts in what was saved; without a record the form stays as it was opened. */
export function showSaved(
  { child, form, asksDropOut, reasons, seen }: Questionnaire,
  saved: SavedLegacySurvey | undefined,
) {
  seen.show('', contentOf(saved ?? {}, child));
  if (saved) form.put(savedAnswers(saved, child, reasons));
  if (form.answers()['DrpOutRsn']) {
    form.apply(isNeverEnrolled(child) ? NEVER_ENROLLED_REASON_RULES : LISTED_REASON_RULES);
    form.put(keptAnswers(saved!));
  } else if (child.mode === MODE.referred) {
    asksDropOut.set(true);
  }
  if (saved && isNeverEnrolled(child)) form.apply([...DISABILITY_RULES, ...TRAINING_RULES]);
}
