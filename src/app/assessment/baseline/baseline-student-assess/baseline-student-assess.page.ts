import { Component, inject, input } from '@angular/core';
import { onOpened } from '../../../core/ui/on-opened';
import { ApiService } from '../../framework/api.service';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { Sitting } from '../../framework/sitting';
import { assessedPupil, resultRow, skippedPupil, skipRow } from '../baseline-class';
import { BASELINE_SITTING, BaselineSitting, BaselineTestComponent } from '../baseline-test.component';

/** Assesses pupil after pupil until none is left. */
@Component({
  selector: 'app-baseline-student-assess',
  imports: [BaselineTestComponent],
  template: `
    <app-baseline-test
      heading="BASELINE ASSESSMENT"
      [sitting]="sitting"
      [questionSet]="question_set()"
      [finish]="findNextStudentToBeAssessed"
      [skip]="skipStudent"
    />
  `,
})
export default class BaselineStudentAssessPage {
  private readonly apiService = inject(ApiService);

  /** The pupil's `user_id`. */
  readonly id = input.required<string>();
  readonly question_set = input<string>();

  protected readonly sitting: BaselineSitting = new Sitting({
    ...BASELINE_SITTING,
    page: ({ user_id }) => ({
      path: `/tabs/baseline-student-assess/${user_id}`,
      query: { question_set: this.question_set() },
    }),
    end: 'All Students assessed!',
  });

  readonly ionViewWillEnter = onOpened(this.id, (id) => this.sitting.open(id));

  protected readonly findNextStudentToBeAssessed = () => {
    const assessed = assessedPupil(this.sitting.pupil()!, this.question_set() === 'class', this.marks());
    return this.sitting.save(assessed, resultRow(assessed));
  };

  protected readonly skipStudent = (reason: SkipReason) => {
    const skipped = skippedPupil(this.sitting.listed(), reason);
    return this.sitting.save(skipped, skipRow(skipped, this.marks()));
  };

  private marks = () => ({ ...this.sitting.marks(), assessment_type: this.apiService.getdataassessed_typeid() });
}
