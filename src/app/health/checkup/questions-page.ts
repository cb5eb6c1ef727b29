import { Directive, signal, viewChild } from '@angular/core';
import { CheckupPage } from './checkup-page';
import { CheckupTables } from './checkup-records';
import { CheckupAnswers, CheckupQuestionsComponent } from './checkup-questions.component';

/** A page of a checkup that asks yes or no. */
@Directive()
export abstract class QuestionsPage<Table extends 'eyescreening' | 'general'> extends CheckupPage<Table> {
  protected readonly form = viewChild(CheckupQuestionsComponent);
  protected readonly answers = signal<CheckupAnswers>({});
  /** Those that are on the device. */
  private kept = this.answers();
  protected readonly isUnsaved = () => this.answers() !== this.kept;

  protected showAnswers(answers: CheckupAnswers) {
    this.answers.set(answers);
    this.kept = answers;
  }

  /** False when an answer is missing. */
  protected async keep(record: () => readonly CheckupTables[Table][]): Promise<boolean> {
    if (!this.form()?.isComplete()) return false;
    await this.checkups.store(this.table, this.pupil(), record());
    this.kept = this.answers();
    return true;
  }
}
