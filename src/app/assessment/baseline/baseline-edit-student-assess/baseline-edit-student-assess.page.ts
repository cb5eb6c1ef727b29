import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../../core/device/network.service';
import { Row } from '../../../core/http/envelope';
import { ApiService } from '../../framework/api.service';
import { OfflineQueueService, QueueRow } from '../../framework/offline-queue.service';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { QvAnswer } from '../../framework/records';
import { assessedPupil, BaselinePupil, resultRow, skippedPupil, skipRow } from '../baseline-class';
import { BaselineSitting } from '../baseline-sitting';
import { BaselineTestComponent } from '../baseline-test.component';

/** Assesses one pupil again and sends the result at once. */
@Component({
  selector: 'app-baseline-edit-student-assess',
  imports: [BaselineTestComponent],
  providers: [BaselineSitting],
  template: `
    <app-baseline-test
      heading="BASELINE ASSESSMENT EDIT"
      [questionSet]="question_set()"
      [finish]="finish"
      [skip]="skipStudent"
    />
  `,
})
export default class BaselineEditStudentAssessPage {
  private readonly sitting = inject(BaselineSitting);
  private readonly apiService = inject(ApiService);
  private readonly queue = inject(OfflineQueueService);
  private readonly network = inject(NetworkService);
  private readonly nav = inject(NavController);

  readonly user_id = input<string>();
  readonly question_set = input<string>();

  ionViewWillEnter() {
    return this.sitting.open(this.user_id());
  }

  protected readonly finish = (pupil: BaselinePupil) => {
    const assessed = assessedPupil(pupil, this.question_set() === 'class', this.sitting.marks());
    return this.record(assessed, resultRow(assessed), (row) => this.apiService.saveBaselineAssessmentDetails([row]));
  };

  protected readonly skipStudent = (reason: SkipReason) => {
    const marks = this.sitting.marks();
    const skipped = { ...skippedPupil(this.sitting.listed(), reason), ...marks, isAssessed: false, student_status: '' };
    return this.record(skipped, skipRow(skipped, marks), (row) =>
      this.apiService.saveBaselineAssessmentQueueDetails([row]),
    );
  };

  private async record(pupil: BaselinePupil, result: QueueRow, post: (row: Row) => Promise<QvAnswer | undefined>) {
    if (!(await this.sitting.keep(pupil, result))) return;
    const online = this.network.isOnline();
    const sending = online ? this.queue.sendOne('remainguser', result, post) : Promise.resolve(undefined);
    if (await this.sitting.delivered(sending)) await this.nav.navigateBack('/tabs/baseline-students');
  }
}
