import { Component, computed, input, output } from '@angular/core';
import { always } from './answers';
import { Lists, Question } from './question';
import { QuestionComponent } from './question.component';
import { AnswerForm } from './answer-form';

/** Those questions of a survey that show, by the answers given so far. */
@Component({
  selector: 'app-survey-questions',
  imports: [QuestionComponent],
  template: `
    @for (question of shown(); track question) {
      <app-survey-question [question]="question" [form]="form()" [lists]="lists()" (chosen)="chosen.emit($event)" />
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 12px 16px 4px;
    }
    :host(:empty) {
      display: none;
    }
  `,
})
export class QuestionsComponent {
  readonly questions = input.required<readonly Question[]>();
  readonly form = input.required<AnswerForm>();
  readonly lists = input<Lists>({});
  readonly chosen = output<Question>();

  protected readonly shown = computed(() =>
    this.questions().filter(({ shows = always }) => shows(this.form().answers())),
  );
}
