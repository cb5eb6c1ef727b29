import { Component, computed, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { scan, switchMap } from 'rxjs';
import { TamilTypingDirective } from '../ui/tamil-typing.directive';
import { AnswerForm } from './answer-form';
import { always } from './answers';
import { Lists, Question } from './question';
import { QuestionComponent } from './question.component';

/** Those questions that show, by the answers given so far. */
@Component({
  selector: 'app-questions',
  imports: [QuestionComponent],
  template: `
    @for (question of shown(); track question) {
      @if (isOpen(question)) {
        <app-question [question]="question" [form]="form()" [lists]="lists()" (chosen)="chosen.emit($event)" />
      } @else {
        <p>{{ isAsked() && form().controls[question.control].touched ? form().problemsOf(question) : '' }}</p>
      }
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
    p:empty {
      display: none;
    }
    p {
      margin: -8px 0 16px;
      font-size: 0.8125rem;
      color: var(--ion-color-danger);
    }
  `,
  hostDirectives: [TamilTypingDirective],
})
export class QuestionsComponent {
  readonly questions = input.required<readonly Question[]>();
  readonly form = input.required<AnswerForm>();
  readonly lists = input<Lists>({});
  readonly chosen = output<Question>();

  protected readonly shown = computed(() =>
    this.questions().filter(({ label, shows = always }) => label !== undefined && shows(this.form().answers())),
  );

  /** Once the form was looked through for gaps, or a field was left. */
  protected readonly isAsked = toSignal(
    toObservable(this.form).pipe(
      switchMap((form) => form.events),
      scan((count) => count + 1, 0),
    ),
  );

  protected isOpen = ({ opens = always }: Question) => opens(this.form().answers());
}
