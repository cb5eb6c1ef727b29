import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { PupilDialogs, SkipReason } from './pupil-dialogs.service';
import { currentLevel, Level, questionsOf, submitLevel } from './questions';
import { RecordingComponent } from './recording.component';
import { Sitting } from './sitting';
import { TestQuestionsComponent } from './test-questions.component';

/** The test of one pupil: level by level until it is finished, or skipped with a reason. */
@Component({
  selector: 'app-assessment-test',
  imports: [RecordingComponent, TestQuestionsComponent],
  template: `
    <app-recording
      [heading]="heading()"
      [under]="under()"
      [line]="line()"
      [note]="note()"
      [sitting]="sitting()"
      [cwsn]="cwsn()"
      [ready]="!!levels()"
      [submit]="submitAnswers"
      [skip]="skip()"
    >
      <app-test-questions [questions]="questions()" />
      @if (!questions().length) {
        <p class="app-empty">No questions to display</p>
      }
    </app-recording>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class AssessmentTestComponent {
  private readonly dialogs = inject(PupilDialogs);

  readonly heading = input.required<string>();
  readonly under = input<Code>();
  /** Says what is assessed, above the pupil's name. */
  readonly line = input<string>();
  readonly note = input<string>();
  readonly sitting = input.required<Sitting<any, any>>();
  /** What the pupil is asked, the first level open. Without it there is nothing to submit. */
  readonly levels = input<readonly Level[]>();
  /** How many questions of a level must be passed for the next one. */
  readonly minimumCorrect = input<Code>();
  /** Offers the third reason for skipping. */
  readonly cwsn = input(true);
  /** Called once the last answers are given; they stand in the levels. */
  readonly finish = input.required<() => Promise<unknown>>();
  readonly skip = input.required<(reason: SkipReason) => Promise<unknown>>();

  private readonly level = linkedSignal(() => currentLevel(this.levels() ?? []));
  protected readonly questions = computed(() => {
    const level = this.level();
    return level ? questionsOf(level) : [];
  });

  protected readonly submitAnswers = async () => {
    const levels = this.levels()!;
    // It was finished before, but its result was refused: the answers may have been corrected.
    const level = this.level();
    if (level) level.completeStatus = false;
    const step = submitLevel(levels, this.minimumCorrect());
    if (step === 'incomplete') await this.dialogs.presentAlert();
    else if (step === 'next') this.level.set(currentLevel(levels));
    else await this.finish()();
  };
}
