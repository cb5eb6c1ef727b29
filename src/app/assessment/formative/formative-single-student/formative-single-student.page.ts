import { Component, computed, inject, input } from '@angular/core';
import { UserSessionService } from '../../../core/session/user-session.service';
import { onOpened } from '../../../core/ui/on-opened';
import { ApiService } from '../../framework/api.service';
import { AssessmentTestComponent } from '../../framework/assessment-test.component';
import { fromList } from '../../framework/from-list';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { timeText } from '../../framework/records';
import { Sitting } from '../../framework/sitting';
import { userInfo } from '../../framework/user-info';
import {
  assessedPupil,
  FormativeClass,
  FormativeMarks,
  FormativePupil,
  freshTest,
  skippedPupil,
} from '../formative-class';

/** Puts the questions of the week to one pupil after the other. */
@Component({
  selector: 'app-formative-single-student',
  imports: [AssessmentTestComponent],
  template: `
    @if (sitting.pupil(); as pupil) {
      <app-assessment-test
        heading="FORMATIVE ASSESSMENT (B)"
        [under]="user.value()?.username"
        line="Class {{ sitting.chosen()?.classdata }} - {{ sitting.chosen()?.subject }}"
        note="Note : Please enter the answers of the student"
        [sitting]="sitting"
        [levels]="test()"
        [cwsn]="pupil.cwsn_yn === 'Yes'"
        [finish]="finish"
        [skip]="skipStudent"
      />
    }
  `,
})
export default class FormativeSingleStudentPage {
  private readonly apiService = inject(ApiService);
  private readonly session = inject(UserSessionService);
  protected readonly user = userInfo();

  /** The pupil's own `id`, not the `user_id`. */
  readonly id = input.required<string>();

  private examStartTime = '';
  protected readonly sitting = new Sitting<FormativePupil, FormativeClass>({
    queue: 'remainguserformative',
    ...fromList('/tabs/formative-student-assess', '/tabs/formative-student'),
    end: 'All Students assessed!',
  });
  protected readonly test = computed(() => freshTest(this.sitting.pupil()!));

  readonly ionViewWillEnter = onOpened(this.id, (id) => {
    this.examStartTime = timeText();
    return this.sitting.open(id, 'id');
  });

  protected readonly finish = () => {
    const assessed = assessedPupil(this.sitting.pupil()!, this.test()!, this.marks());
    return this.sitting.save(assessed, assessed);
  };

  protected readonly skipStudent = (reason: SkipReason) => {
    const skipped = skippedPupil(this.sitting.pupil()!, this.test(), reason, this.marks());
    return this.sitting.save(skipped, skipped);
  };

  private marks = (): FormativeMarks => ({
    ...this.sitting.marks(),
    assessment_type: this.apiService.getdataassessed_typeformativeid() ?? '2',
    udise_code: this.session.udise_code(),
    school_key_id: this.session.schoolKey(),
    examStartTime: this.examStartTime,
  });
}
