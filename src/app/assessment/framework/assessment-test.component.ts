import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';
import { PupilDialogs, SkipReason } from './pupil-dialogs.service';
import { currentLevel, Level, questionsOf, submitLevel } from './questions';
import { QuestionsComponent } from './questions.component';

/** The test of one pupil: level by level until it is finished, or skipped with a reason. */
@Component({
  selector: 'app-assessment-test',
  imports: [UI, QuestionsComponent],
  template: `
    <app-page [heading]="heading()" [under]="under()" [backStep]="back()">
      <app-who strip [name]="pupil().name" [number]="pupil().user_id" [line]="line()" />
      <ng-content />
      <app-action class="app-inset" color="danger" fill="outline" [run]="presentAlertConfirm">
        SKIP TO NEXT STUDENT &gt;&gt;
      </app-action>
      <app-questions [questions]="questions()" />
      <ion-footer>
        @if (levels()) {
          <app-action [run]="findStudentToBeAssessed">SUBMIT ANSWER</app-action>
        }
      </ion-footer>
    </app-page>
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
  readonly back = input.required<() => unknown>();
  readonly pupil = input.required<{ name?: Code; user_id: Code }>();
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
  private busy = false;

  protected readonly findStudentToBeAssessed = this.alone(async () => {
    const levels = this.levels()!;
    const step = submitLevel(levels, this.minimumCorrect());
    if (step === 'incomplete') await this.dialogs.presentAlert();
    else if (step === 'next') this.level.set(currentLevel(levels));
    else await this.finish()();
  });

  protected readonly presentAlertConfirm = this.alone(async () => {
    const reason = await this.dialogs.presentAlertConfirm(this.pupil(), this.cwsn());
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
