import { Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { startWith, switchMap } from 'rxjs';
import { Row } from '../../core/http/envelope';
import { today } from '../../core/ui/day';
import { TamilTypingDirective } from '../../core/ui/tamil-typing.directive';
import { UI } from '../../core/ui/ui';
import { Answers, Lists, problemsOf, Question } from './question';

/** So many years back the wheels for a birthday begin. */
const ADULT = 40;

/** The questions about a person, one under the other. */
@Component({
  selector: 'app-questions',
  imports: [UI],
  templateUrl: './questions.component.html',
  styles: `
    :host {
      display: block;
      padding: 16px 16px 4px;
    }
    small {
      display: block;
      margin-top: 4px;
      font-size: 0.8125rem;
      color: var(--ion-color-medium-shade);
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
  readonly form = input.required<Answers>();
  readonly lists = input<Lists>({});
  readonly datePlaceholder = input('DD/MM/YYYY');

  /** Asks for the list of a question again that didn't come. */
  readonly again = input<Record<string, (() => unknown) | undefined>>({});

  protected readonly days = {
    today: today(),
    yesterday: yesterday(),
    birth: `${Number(today().slice(0, 4)) - ADULT}-01-01`,
  };
  private readonly event = toSignal(
    toObservable(this.form).pipe(switchMap((form) => form.events.pipe(startWith(undefined)))),
  );
  private readonly answers = computed((): Row => {
    this.event();
    return this.form().getRawValue();
  });
  protected readonly shown = computed(() =>
    this.questions().filter(({ label, shows }) => label !== undefined && (shows?.(this.answers()) ?? true)),
  );

  protected isOpen = ({ opens }: Question) => opens?.(this.answers()) ?? true;

  protected labelOf({ no, label }: Question): string {
    return no ? `${no}. ${label}` : label!;
  }

  protected optionsOf({ options }: Question) {
    return typeof options === 'string' ? this.lists()[options] : options;
  }

  protected problems(question: Question): string {
    this.event();
    return problemsOf(question, this.form().controls[question.control].errors);
  }

  /** A number of one digit alone is a slip, or a way around the question. Pasted text isn't tested. */
  protected typed({ control, repeated, most }: Question, { detail }: CustomEvent) {
    const isTyped = /^insert(Composition)?Text$/.test(detail.event?.inputType);
    if (!repeated || !isTyped || detail.value.length !== most || new Set(detail.value).size > 1) return;
    const field = this.form().controls[control];
    field.setValue('');
    field.setErrors({ ...field.errors, repeated: true });
  }
}

function yesterday(): string {
  const date = new Date(`${today()}T12:00`);
  date.setDate(date.getDate() - 1);
  return date.toLocaleDateString('sv');
}
