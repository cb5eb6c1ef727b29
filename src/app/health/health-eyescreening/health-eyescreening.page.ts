import { Component, signal } from '@angular/core';
import type { EyeAnswer } from '../../core/api/health';
import { UI } from '../../core/ui/ui';
import { NEW } from '../checkup/checkup-page';
import { CheckupQuestion, CheckupQuestionsComponent } from '../checkup/checkup-questions.component';
import { QuestionsPage } from '../checkup/questions-page';
import { EYE_QUESTIONS } from './eye-questions';

/** A yes or no. */
const CHOICE = 1;

/** The first page of a pupil's checkup. */
@Component({
  selector: 'app-health-eyescreening',
  imports: [UI, CheckupQuestionsComponent],
  templateUrl: './health-eyescreening.page.html',
})
export default class HealthEyescreeningPage extends QuestionsPage<'eyescreening'> {
  protected readonly table = 'eyescreening';

  protected readonly questions = signal(EYE_QUESTIONS);

  protected show(rows: readonly EyeAnswer[]) {
    this.questions.set(rows.length ? rows.map(storedQuestion) : EYE_QUESTIONS);
    this.showAnswers(Object.fromEntries(rows.map(({ QID, RespInt }) => [QID, RespInt])));
  }

  protected readonly onNext = async () => {
    if (this.sync() === NEW && !(await this.keep(() => this.survey_details()))) return;
    await this.goOn('health-bmi');
  };

  private survey_details(): EyeAnswer[] {
    return this.questions().map(({ name, text }) => ({
      IndxID: '',
      Id: name,
      SchlID: this.pupil().schoolid,
      SrvyDate: this.date,
      RespInt: this.answers()[name],
      RespChar: '',
      QID: name,
      Quest: text,
      QuestTyp: CHOICE,
    }));
  }
}

/** As it was asked then. */
const storedQuestion = ({ QID, Quest }: EyeAnswer): CheckupQuestion => ({
  name: QID,
  text: Quest,
  notes: EYE_QUESTIONS.find(({ name }) => name === QID)?.notes,
});
