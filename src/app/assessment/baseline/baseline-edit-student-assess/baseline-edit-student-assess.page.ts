/*
 * Runs the baseline test for a single pupil who is assessed anew. The test component works on the
 * shared sitting and calls back either `finish` or `skipStudent`; both build the pupil's new state
 * and the row for the server, then leave saving and sending to the sitting.
 */
import { Component, inject, input } from '@angular/core';
import { onOpened } from '../../../core/ui/on-opened';
import { ApiService } from '../../framework/api.service';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { Sitting } from '../../framework/sitting';
import { assessedPupil, resultRow, skippedPupil, skipRow } from '../baseline-class';
import { BASELINE_SITTING, BaselineSitting, BaselineTestComponent } from '../baseline-test.component';

/** Assesses one pupil again and sends the result at once. */
@Component({
  selector: 'app-baseline-edit-student-assess',
  imports: [BaselineTestComponent],
  template: `
    <app-baseline-test
      heading="BASELINE ASSESSMENT EDIT"
      [sitting]="sitting"
      [questionSet]="question_set()"
      [finish]="finish"
      [skip]="skipStudent"
    />
  `,
})
export default class BaselineEditStudentAssessPage {
  private readonly apiService = inject(ApiService);

  readonly user_id = input<string>();
  readonly question_set = input<string>();

  protected readonly sitting: BaselineSitting = new Sitting(BASELINE_SITTING);

  readonly ionViewWillEnter = onOpened(this.user_id, (id) => this.sitting.open(id));

  protected readonly finish = () => {
    // With the question set 'class', a pupil who passed no level is recorded at the first one;
    // with other sets the status already held is kept.
    const assessed = assessedPupil(this.sitting.pupil()!, this.question_set() === 'class', this.marks());
    return this.sitting.saveAlone(assessed, resultRow(assessed), (row) =>
      this.apiService.saveBaselineAssessmentDetails([row]),
    );
  };

  protected readonly skipStudent = (reason: SkipReason) => {
    const marks = this.marks();
    // Starts from the listed pupil rather than the copy being tested. The last two fields must
    // follow the spreads, so that they override the status an earlier assessment left behind.
    const skipped = { ...skippedPupil(this.sitting.listed(), reason), ...marks, isAssessed: false, student_status: '' };
    return this.sitting.saveAlone(skipped, skipRow(skipped, marks), (row) =>
      this.apiService.saveBaselineAssessmentQueueDetails([row]),
    );
  };

  /**
   * A function, so that the assessment type is read when the result is made and not when the page
   * is created.
   */
  private marks = () => ({ ...this.sitting.marks(), assessment_type: this.apiService.getdataassessed_typeid() });
}
