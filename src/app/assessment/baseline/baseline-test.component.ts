import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { UI } from '../../core/ui/ui';
import { PupilDialogs, SkipReason } from '../framework/pupil-dialogs.service';
import { currentLevel, openLevel, questionsOf, submitLevel } from '../framework/questions';
import { QuestionsComponent } from '../framework/questions.component';
import { BaselinePupil } from './baseline-class';

/** The test of one pupil: level by level until it is finished, or skipped with a reason. */
@Component({
  selector: 'app-baseline-test',
  imports: [UI, QuestionsComponent],
  template: `
    <app-page [heading]="heading()" backTo="/tabs/baseline-students">
      <ion-card>
        <ion-card-content>
          <h2>Class {{ classdata() }} - {{ subject() }}</h2>
          {{ pupil().name }} ({{ pupil().user_id }})
        </ion-card-content>
      </ion-card>
      <app-action class="app-inset" color="danger" [run]="presentAlertConfirm">
        SKIP TO NEXT STUDENT &gt;&gt;
      </app-action>
      <app-questions [questions]="questions()" />
      <ion-footer>
        @if (knownSet()) {
          <app-action [run]="findStudentToBeAssessed">SUBMIT ANSWER</app-action>
        }
      </ion-footer>
    </app-page>
  `,
  styles: `
    :host {
      display: contents;
    }
    h2 {
      margin: 0 0 4px;
      font-size: 1.125rem;
    }
  `,
})
export class BaselineTestComponent {
  private readonly dialogs = inject(PupilDialogs);

  readonly heading = input.required<string>();
  readonly classdata = input<string>();
  readonly subject = input<string>();
  /** "class" asks level by level, "flat" all in one; with any other there is nothing to ask. */
  readonly questionSet = input<string>();
  protected readonly knownSet = computed(() => ['class', 'flat'].includes(this.questionSet() ?? ''));
  /** A copy of the pupil of the class list: the answers are written into its levels. */
  readonly pupil = input.required<BaselinePupil>();
  readonly finish = input.required<(pupil: BaselinePupil) => Promise<unknown>>();
  readonly skip = input.required<(reason: SkipReason) => Promise<unknown>>();

  private readonly level = linkedSignal(() => currentLevel(this.pupil().questionset));
  protected readonly questions = computed(() => {
    const level = this.level();
    return level && this.knownSet() ? questionsOf(level) : [];
  });
  private busy = false;

  protected readonly findStudentToBeAssessed = this.alone(async () => {
    const { questionset, minimum_correct } = this.pupil();
    const step = submitLevel(questionset, minimum_correct);
    if (step === 'incomplete') await this.dialogs.presentAlert();
    else if (step === 'next') this.level.set(currentLevel(questionset));
    else await this.finish()(this.pupil());
  });

  protected readonly presentAlertConfirm = this.alone(async () => {
    const reason = await this.dialogs.presentAlertConfirm(this.pupil());
    if (reason) await this.skip()(reason);
  });

  /** While a pupil is being saved, the other button is ignored too: nobody is skipped who was just assessed. */
  private alone(task: () => Promise<unknown>) {
    return async () => {
      if (this.busy) return;
      this.busy = true;
      await task().finally(() => (this.busy = false));
    };
  }
}

/** A pupil's copy ready for a test: clean levels, the first one open. */
export function testCopy(pupil: BaselinePupil): BaselinePupil {
  const copy = structuredClone(pupil);
  if (copy.isAssessed) copy.student_status = undefined; // reached in the test before
  for (const level of copy.questionset) {
    openLevel(level);
    level.checkStatus = level.completeStatus = false;
  }
  if (copy.questionset[0]) copy.questionset[0].checkStatus = true;
  return copy;
}
