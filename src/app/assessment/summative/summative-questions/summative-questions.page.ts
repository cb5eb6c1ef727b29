import { Component, inject, input } from '@angular/core';
import { sameCode } from '../../../core/http/envelope';
import { onOpened } from '../../../core/ui/on-opened';
import { ApiService } from '../../framework/api.service';
import { AssessmentTestComponent } from '../../framework/assessment-test.component';
import { listQuery } from '../../framework/from-list';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { questionsOf } from '../../framework/questions';
import { inClass } from '../../framework/records';
import { Sitting } from '../../framework/sitting';
import { userInfo } from '../../framework/user-info';
import { assessedPupil, resultRow, skippedPupil, SummativePupil, testCopy, TestedPupil } from '../question-test';
import { SummativeClass, summativeType } from '../summative-class';

/** Asks pupil after pupil the questions of the term, level by level. */
@Component({
  selector: 'app-summative-questions',
  imports: [AssessmentTestComponent],
  template: `
    @if (sitting.pupil(); as pupil) {
      <app-assessment-test
        heading="SUMMATIVE ASSESSMENT"
        [under]="user.value()?.username"
        [line]="sitting.chosen()?.subjectkey"
        [sitting]="sitting"
        [levels]="pupil.questionset"
        [minimumCorrect]="pupil.minimum_correct"
        [finish]="findNextStudentToBeAssessed"
        [skip]="skipStudent"
      />
    }
  `,
})
export default class SummativeQuestionsPage {
  private readonly apiService = inject(ApiService);
  protected readonly user = userInfo();

  /** The pupil's `user_id`, unless that is given by its name. */
  readonly id = input.required<string>();
  readonly user_id = input<string>();
  readonly assess_id = input<string>();
  readonly class_studying_id = input<string>();
  readonly question_set = input<string>();
  readonly selectedSec = input<string>();
  /** 1 assesses the pupil once more. */
  readonly pageid = input<string>();

  private readonly place = listQuery();
  protected readonly sitting = new Sitting<TestedPupil, SummativeClass<TestedPupil>>({
    queue: 'remaingusersummative',
    among: (pupil) => this.isListed(pupil),
    prepare: (pupil) => testCopy(pupil, this.question_set()),
    page: ({ user_id, assess_id, class_studying_id, question_set }) => ({
      path: ['/tabs/summative-questions', user_id, { user_id, assess_id, class_studying_id }],
      query: { question_set, ...this.place() },
    }),
    list: () => ({ path: ['/tabs/summative-student', this.place()] }),
    end: 'All Students assessed!',
  });

  private readonly asked = () => this.user_id() ?? this.id();

  readonly ionViewWillEnter = onOpened(this.asked, async (id) => {
    await this.sitting.open(id);
    this.apiService.fetchMedia(this.sitting.pupil()?.questionset.flatMap(questionsOf) ?? []);
  });

  protected readonly findNextStudentToBeAssessed = () => {
    const assessed = assessedPupil(this.sitting.pupil()!, this.marks());
    return this.sitting.save(assessed, resultRow(assessed));
  };

  protected readonly skipStudent = (reason: SkipReason) => {
    const skipped = skippedPupil(this.sitting.pupil()!, reason, this.marks());
    return this.sitting.save(skipped, skipped);
  };

  private marks = () => ({ ...this.sitting.marks(), assessment_type: summativeType(this.apiService) });

  /** Who has no state has no questions either. */
  private isListed(pupil: SummativePupil): boolean {
    const about = {
      assess_id: this.assess_id() ?? pupil.assess_id,
      SelectedClass: this.class_studying_id() ?? this.sitting.chosen()?.classdata,
      selectedSec: this.selectedSec(),
    };
    const isOpen = sameCode(pupil.user_id, this.asked())
      ? !pupil.isAssessed || this.pageid() === '1'
      : pupil.isAssessed === false;
    return isOpen && inClass(pupil, about);
  }
}
