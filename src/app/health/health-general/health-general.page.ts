import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { Row } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { CheckupPage, NEW } from '../checkup/checkup-page';
import { CheckupAnswers, CheckupQuestionsComponent } from '../checkup/checkup-questions.component';
import { AC_YEAR } from '../checkup/checkup-records';
import { NO_ANSWERS, questionsFor } from './general-questions';

/** The last page of a pupil's checkup. From here all of it is sent. */
@Component({
  selector: 'app-health-general',
  imports: [UI, CheckupQuestionsComponent],
  templateUrl: './health-general.page.html',
})
export default class HealthGeneralPage extends CheckupPage {
  protected readonly table = 'general';
  private readonly session = inject(UserSessionService);
  private readonly form = viewChild(CheckupQuestionsComponent);

  protected readonly questions = computed(() => questionsFor(this.pupil()));
  protected readonly answers = signal<CheckupAnswers>({});

  protected show([row]: readonly Row[]) {
    this.answers.set(row ?? NO_ANSWERS);
  }

  protected readonly onSave = async () => {
    const [pupil, isNew] = [this.pupil(), this.sync() === NEW];
    if (isNew) {
      if (!this.form()?.isComplete()) return;
      await this.checkups.store(this.table, pupil, [this.record()]);
    }
    const isDone = await this.checkups.send(pupil, this.date, isNew);
    if (isDone && this.isInView()) await this.openPupilList();
  };

  protected readonly onBack = () => this.goBack('health-bmi');

  private record(): Row {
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
