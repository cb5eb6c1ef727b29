import { Component, computed, input } from '@angular/core';
import { AssessmentTestComponent } from '../framework/assessment-test.component';
import { SkipReason } from '../framework/pupil-dialogs.service';
import { Sitting } from '../framework/sitting';
import { BaselineClass, BaselinePupil, testCopy } from './baseline-class';

export type BaselineSitting = Sitting<BaselinePupil, BaselineClass>;

export const BASELINE_SITTING = {
  queue: 'remainguser',
  list: () => ({ path: '/tabs/baseline-students' }),
  prepare: testCopy,
  offline: 'red',
  tellsNetwork: true,
} as const;

/** The baseline test of the sitting's pupil. */
@Component({
  selector: 'app-baseline-test',
  imports: [AssessmentTestComponent],
  template: `
    @if (sitting().pupil(); as pupil) {
      <app-assessment-test
        [heading]="heading()"
        line="Class {{ sitting().chosen()?.classdata }} - {{ sitting().chosen()?.subject }}"
        [sitting]="sitting()"
        [levels]="levels()"
        [minimumCorrect]="pupil.minimum_correct"
        [finish]="finish()"
        [skip]="skip()"
      />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class BaselineTestComponent {
  readonly sitting = input.required<BaselineSitting>();
  readonly heading = input.required<string>();
  /** "class" asks level by level, "flat" all in one; with any other there is nothing to ask. */
  readonly questionSet = input<string>();
  readonly finish = input.required<() => Promise<unknown>>();
  readonly skip = input.required<(reason: SkipReason) => Promise<unknown>>();

  protected readonly levels = computed(() =>
    ['class', 'flat'].includes(this.questionSet() ?? '') ? this.sitting().pupil()?.questionset : undefined,
  );
}
