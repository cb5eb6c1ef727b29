import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { UI } from '../../core/ui/ui';
import { PupilDialogs, SkipReason } from '../framework/pupil-dialogs.service';
import { currentLevel, questionsOf, submitLevel } from '../framework/questions';
import { QuestionsComponent } from '../framework/questions.component';
import { BaselinePupil } from './baseline-class';
import { BaselineSitting } from './baseline-sitting';

/** The test of the sitting's pupil: level by level until it is finished, or skipped with a reason. */
@Component({
  selector: 'app-baseline-test',
  imports: [UI, QuestionsComponent],
  template: `
    @if (sitting.pupil(); as pupil) {
      <app-page [heading]="heading()" backTo="/tabs/baseline-students">
        <app-who
          strip
          [name]="pupil.name"
          [number]="pupil.user_id"
          line="Class {{ sitting.chosen()?.classdata }} - {{ sitting.chosen()?.subject }}"
        />
        <app-action class="app-inset" color="danger" fill="outline" [run]="presentAlertConfirm">
          SKIP TO NEXT STUDENT &gt;&gt;
        </app-action>
        <app-questions [questions]="questions()" />
        <ion-footer>
          @if (knownSet()) {
            <app-action [run]="findStudentToBeAssessed">SUBMIT ANSWER</app-action>
          }
        </ion-footer>
      </app-page>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class BaselineTestComponent {
  protected readonly sitting = inject(BaselineSitting);
  private readonly dialogs = inject(PupilDialogs);

  readonly heading = input.required<string>();
  /** "class" asks level by level, "flat" all in one; with any other there is nothing to ask. */
  readonly questionSet = input<string>();
  protected readonly knownSet = computed(() => ['class', 'flat'].includes(this.questionSet() ?? ''));
  readonly finish = input.required<(pupil: BaselinePupil) => Promise<unknown>>();
  readonly skip = input.required<(reason: SkipReason) => Promise<unknown>>();

  private readonly level = linkedSignal(() => currentLevel(this.sitting.pupil()?.questionset ?? []));
  protected readonly questions = computed(() => {
    const level = this.level();
    return level && this.knownSet() ? questionsOf(level) : [];
  });
  private busy = false;

  protected readonly findStudentToBeAssessed = this.alone(async () => {
    const pupil = this.sitting.pupil()!;
    const { questionset, minimum_correct } = pupil;
    const step = submitLevel(questionset, minimum_correct);
    if (step === 'incomplete') await this.dialogs.presentAlert();
    else if (step === 'next') this.level.set(currentLevel(questionset));
    else await this.finish()(pupil);
  });

  protected readonly presentAlertConfirm = this.alone(async () => {
    const reason = await this.dialogs.presentAlertConfirm(this.sitting.pupil()!);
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
