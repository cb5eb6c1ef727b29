import { Component, computed, inject, input } from '@angular/core';
import { NetworkService } from '../../../core/device/network.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { onOpened } from '../../../core/ui/on-opened';
import { ResultRow } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { AssessmentTestComponent } from '../../framework/assessment-test.component';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { Sitting } from '../../framework/sitting';
import { assessedPupil, resultRow, skippedPupil, testCopy, TestedPupil } from '../question-test';
import { SummativeClass, summativeType } from '../summative-class';

const NO_SCORES = Object.fromEntries([1, 2, 3].flatMap((key) => [[`g${key}_score`, 0], [`g${key}_qa_count`, 0]])); // prettier-ignore

/** Asks one pupil the questions of the term again, and sends the result at once. */
@Component({
  selector: 'app-summative-edit-student',
  imports: [AssessmentTestComponent],
  template: `
    @if (sitting.pupil(); as pupil) {
      <app-assessment-test
        heading="SUMMATIVE ASSESSMENT EDIT"
        [line]="line()"
        [sitting]="sitting"
        [levels]="pupil.questionset"
        [minimumCorrect]="pupil.minimum_correct"
        [finish]="findNextStudentToBeAssessed"
        [skip]="skipStudent"
      />
    }
  `,
})
export default class SummativeEditStudentPage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly network = inject(NetworkService);

  /** The pupil's `id` in the school's list. */
  readonly id = input<string>();
  readonly question_set = input<string>();

  protected readonly sitting = new Sitting<TestedPupil, SummativeClass<TestedPupil>>({
    queue: 'remaingusersummative',
    prepare: (pupil) => ({ ...testCopy(pupil, this.question_set()), ...NO_SCORES }),
    list: () => ({ path: '/tabs/summative-student' }),
    offline: 'red',
  });

  /** As a rule the subject's name begins with the class. */
  protected readonly line = computed(() => {
    const { classdata, subjectkey = '' } = this.sitting.chosen()!;
    return subjectkey.startsWith(`Class ${classdata}`) ? subjectkey : `Class ${classdata} - ${subjectkey}`;
  });

  readonly ionViewWillEnter = onOpened(this.id, (id) => this.sitting.open(id, 'id'));

  protected readonly findNextStudentToBeAssessed = () => {
    const assessed = assessedPupil(this.sitting.pupil()!, this.marks());
    return this.sitting.saveAlone(assessed, resultRow(assessed), this.post);
  };

  protected readonly skipStudent = (reason: SkipReason) => {
    if (this.network.isOnline()) this.alertService.success('Online!!');
    const skipped = { ...skippedPupil(this.sitting.pupil()!, reason, this.marks()), questionset: [] };
    return this.sitting.saveAlone(skipped, skipped, this.post);
  };

  private post = (row: ResultRow) => this.apiService.saveSummativeAssessmentQueuDetails([row]);
  private marks = () => ({ ...this.sitting.marks(), assessment_type: summativeType(this.apiService) });
}
