import { Component, signal, viewChild } from '@angular/core';
import { Row } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';
import { CheckupPage, NEW } from '../checkup/checkup-page';
import { CheckupAnswers, CheckupQuestion, CheckupQuestionsComponent } from '../checkup/checkup-questions.component';
import { EYE_QUESTIONS } from './eye-questions';

/** A yes or no. */
const CHOICE = 1;

/** The first page of a pupil's checkup. */
@Component({
  selector: 'app-health-eyescreening',
  imports: [UI, CheckupQuestionsComponent],
  templateUrl: './health-eyescreening.page.html',
})
export default class HealthEyescreeningPage extends CheckupPage {
  protected readonly table = 'eyescreening';
  private readonly form = viewChild(CheckupQuestionsComponent);

  protected readonly questions = signal(EYE_QUESTIONS);
  protected readonly answers = signal<CheckupAnswers>({});

  protected show(rows: readonly Row[]) {
    this.questions.set(rows.length ? rows.map(storedQuestion) : EYE_QUESTIONS);
    this.answers.set(Object.fromEntries(rows.map(({ QID, RespInt }) => [QID, RespInt])));
  }

  protected readonly onNext = async () => {
    if (this.sync() === NEW) {
      if (!this.form()?.isComplete()) return;
      await this.checkups.store(this.table, this.pupil(), this.survey_details());
    }
    await this.goOn('health-bmi');
  };

  protected readonly onBack = () => this.openPupilList();

  private survey_details(): Row[] {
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
const storedQuestion = ({ QID, Quest }: Row): CheckupQuestion => ({
  name: QID,
  text: Quest,
  notes: EYE_QUESTIONS.find(({ name }) => name === QID)?.notes,
});
