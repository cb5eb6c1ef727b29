import { Component, computed, effect, input, output, untracked } from '@angular/core';
import { ResponseEnvelope, sameCode } from '../../core/http/envelope';
import { schoolOfCode } from '../../core/school/school-of-code';
import { onlyDigits } from '../../core/ui/digits';
import { FileRule } from '../../core/ui/file-rule';
import { UI } from '../../core/ui/ui';
import {
  Answer,
  awaitsSchool,
  CentreAnswerRow,
  faultsOf,
  isBelow,
  isComplete,
  isMissing,
  KIND,
  textOf,
} from './centre-questions';

/** Small enough for the line of a village. */
const PHOTO: FileRule = { size: { width: 900, height: 600, quality: 60 } };

/** A question with what takes its answer. */
@Component({
  selector: 'app-centre-question',
  imports: [UI],
  templateUrl: './centre-question.component.html',
  styleUrl: './centre-question.component.css',
})
export class CentreQuestionComponent {
  readonly row = input.required<CentreAnswerRow>();
  /** After a submission that was refused: says what is missing. */
  readonly isRefused = input(false);
  /** Sends a photo. */
  readonly send = input.required<(photo: File) => Promise<string | null | undefined>>();
  readonly answered = output<Answer>();
  /** What the server knows of the school whose code was typed. */
  readonly schoolFound = output<ResponseEnvelope>();

  protected readonly KIND = KIND;
  protected readonly photoRule = PHOTO;
  protected readonly onlyDigits = onlyDigits;
  protected readonly isBelow = isBelow;
  protected readonly text = computed(() => textOf(this.row()));
  protected readonly isOff = computed(() => sameCode(this.row().qusDisable, 1));
  protected readonly hasStar = computed(() => sameCode(this.row().qusValidation, 1));
  protected readonly isGap = computed(() => !isComplete(this.row()));
  protected readonly problems = computed(() =>
    this.isRefused() && isMissing(this.row()) ? ['Field is Required'] : faultsOf(this.row()),
  );
  protected readonly options = computed(() => this.row().qusOption.map(({ id, name }) => ({ value: id, label: name })));
  /** Typing stops there. */
  protected readonly longest = computed(() => Number(this.row().question.q_max_valid) || null);

  protected readonly school = schoolOfCode(() => (awaitsSchool(this.row()) ? this.text() : undefined));

  constructor() {
    effect(() => {
      const answer = this.school.answer();
      if (answer) untracked(() => this.schoolFound.emit(answer));
    });
  }
}
