import { Component, computed, effect, input, output, resource } from '@angular/core';
import { sameCode } from '../http/envelope';
import { UI } from '../ui/ui';
import { codeOf } from './answers';
import { Lists, Options, Question, Text } from './question';
import { AnswerForm } from './answer-form';

/** One question of a survey, with the list that it chooses from. */
@Component({
  selector: 'app-question',
  imports: [UI],
  templateUrl: './question.component.html',
  styles: `
    .note,
    .below {
      margin: 0 0 6px;
      font-size: 0.8125rem;
    }
    .note {
      color: var(--ion-color-danger);
    }
    .below {
      margin: 6px 0 0;
      font-size: 0.9375rem;
    }
    small {
      display: block;
      margin-top: 4px;
      font-size: 0.8125rem;
      color: var(--app-muted);
    }
    app-retry {
      padding: 12px 0 0;
    }
  `,
})
export class QuestionComponent {
  readonly question = input.required<Question>();
  readonly form = input.required<AnswerForm>();
  readonly lists = input.required<Lists>();
  /** The user has answered, and the form has taken it. */
  readonly chosen = output<Question>();

  protected readonly control = computed(() => this.form().controls[this.question().control]);
  protected readonly label = computed(() => {
    const { no = '', label = '' } = this.question();
    return `${this.textOf(no)} ${this.textOf(label)}`.trim().replace(/\s+/g, ' ');
  });

  /** Of which choice above the list is: an answer for an earlier one is dropped. */
  private readonly parent = computed(() => {
    const { of } = this.question();
    return of && codeOf(this.form().answers()[of]);
  });
  private readonly list = resource({
    params: () => {
      const { options } = this.question();
      const give = typeof options === 'string' ? this.lists()[options] : undefined;
      return typeof give === 'function' ? { give, of: this.parent() } : undefined;
    },
    loader: async ({ params }) => params.give(params.of),
  });
  private readonly options = computed((): Options | undefined => {
    const { options } = this.question();
    if (typeof options === 'function') return options(this.form().answers());
    if (typeof options !== 'string') return options;
    const list = this.lists()[options];
    return typeof list === 'function' ? this.list.value() : list;
  });
  protected readonly offered = computed(() => {
    const { except } = this.question();
    return this.options()?.filter(({ value }) => except === undefined || !sameCode(value, except));
  });
  protected readonly hasFailed = computed(() => this.list.status() === 'resolved' && !this.list.value());
  protected readonly isPicker = computed(() => typeof this.question().options === 'string' || !!this.options());
  protected readonly again = () => this.list.reload();

  constructor() {
    effect(() => {
      const options = this.options();
      if (options) this.form().settle(this.question().control, options);
    });
    effect(() => {
      const { soon } = this.question();
      this.form().answers();
      if (soon && this.control().hasError(soon)) this.control().markAsTouched();
    });
  }

  protected textOf(text: Text): string {
    return typeof text === 'string' ? text : text(this.form().answers());
  }

  protected type({ detail }: CustomEvent) {
    this.choose(detail.value);
    const { repeated, most } = this.question();
    const isPasted = !/^insert(Composition)?Text$/.test(detail.event?.inputType);
    if (!repeated || isPasted || detail.value.length !== most || new Set(detail.value).size > 1) return;
    this.control().setValue('');
    this.control().setErrors({ ...this.control().errors, repeated: true });
  }

  protected choose(answer: unknown) {
    const question = this.question();
    const typed = question.kind === 'digits' ? String(answer ?? '').replace(/\D/g, '') : answer;
    this.form().choose(question, typed);
    this.chosen.emit(question);
  }
}
