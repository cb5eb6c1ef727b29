import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../../../core/feedback/alert.service';
import { OfflineQueueService, QueueRow } from '../../framework/offline-queue.service';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { assessedPupil, BaselinePupil, resultRow, skippedPupil, skipRow } from '../baseline-class';
import { BaselineSitting } from '../baseline-sitting';
import { BaselineTestComponent } from '../baseline-test.component';

/** From this many waiting results on, all of them are sent. */
const ENOUGH = 4;

/** Assesses pupil after pupil until none is left. */
@Component({
  selector: 'app-baseline-student-assess',
  imports: [BaselineTestComponent],
  providers: [BaselineSitting],
  template: `
    <app-baseline-test
      heading="BASELINE ASSESSMENT"
      [questionSet]="question_set()"
      [finish]="findNextStudentToBeAssessed"
      [skip]="skipStudent"
    />
  `,
})
export default class BaselineStudentAssessPage {
  private readonly sitting = inject(BaselineSitting);
  private readonly queue = inject(OfflineQueueService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);

  /** The pupil's `user_id`. */
  readonly id = input.required<string>();
  readonly question_set = input<string>();

  ionViewWillEnter() {
    return this.sitting.open(this.id());
  }

  protected readonly findNextStudentToBeAssessed = (pupil: BaselinePupil) => {
    const assessed = assessedPupil(pupil, this.question_set() === 'class', this.sitting.marks());
    return this.record(assessed, resultRow(assessed));
  };

  protected readonly skipStudent = (reason: SkipReason) => {
    const skipped = skippedPupil(this.sitting.listed(), reason);
    return this.record(skipped, skipRow(skipped, this.sitting.marks()));
  };

  private async record(pupil: BaselinePupil, result: QueueRow) {
    if (!(await this.sitting.keep(pupil, result))) return;
    const sending = this.queue.sendBatch('remainguser', Infinity, (batch) => batch.length >= ENOUGH);
    if (await this.sitting.delivered(sending)) await this.openNext();
  }

  private async openNext() {
    const next = this.sitting.chosen()!.studentlist.find((pupil) => !pupil.isAssessed && !pupil.isSkipped);
    if (next) {
      // In this page's place: the way back leads to the list, not through all pupils.
      const options = { queryParams: { question_set: this.question_set() }, replaceUrl: true };
      await this.nav.navigateForward(`/tabs/baseline-student-assess/${next.user_id}`, options);
      return;
    }
    this.alertService.success('All Students assessed!');
    await this.nav.navigateBack('/tabs/baseline-students');
  }
}
