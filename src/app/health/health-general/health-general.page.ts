import { Component, computed, inject } from '@angular/core';
import type { GeneralCheck } from '../../core/api/health';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { NEW } from '../checkup/checkup-page';
import { CheckupQuestionsComponent } from '../checkup/checkup-questions.component';
import { AC_YEAR } from '../checkup/checkup-records';
import { QuestionsPage } from '../checkup/questions-page';
import { NO_ANSWERS, questionsFor } from './general-questions';

/** The last page of a pupil's checkup. From here all of it is sent. */
@Component({
  selector: 'app-health-general',
  imports: [UI, CheckupQuestionsComponent],
  templateUrl: './health-general.page.html',
})
export default class HealthGeneralPage extends QuestionsPage<'general'> {
  protected readonly table = 'general';
  private readonly session = inject(UserSessionService);

  protected readonly questions = computed(() => questionsFor(this.pupil()));

  protected show([row]: readonly GeneralCheck[]) {
    this.showAnswers(row ? { ...row } : NO_ANSWERS);
  }

  protected readonly onSave = async () => {
    const [pupil, isNew] = [this.pupil(), this.sync() === NEW];
    if (isNew && !(await this.keep(() => [this.record()]))) return;
    const isDone = await this.checkups.send(pupil, this.date, isNew);
    if (isDone && this.isInView()) await this.openPupilList();
  };

  private record(): GeneralCheck {
    const { schoolid, studentid, clsteacherid } = this.pupil();
    return {
      IndxId: '',
      SchlId: schoolid,
      ScreeningDate: this.date,
      AcYear: AC_YEAR,
      StudentId: studentid,
      ClsTchId: clsteacherid,
      ScreenTchId: this.session.ulor_username(),
      ...this.answers(),
    };
  }
}
