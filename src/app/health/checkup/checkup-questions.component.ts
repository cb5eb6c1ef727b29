import { Component, inject, input, model, signal } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { Code } from '../../core/http/envelope';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { ViewerService } from '../../core/viewers/viewer.service';

export interface CheckupQuestion {
  /** Its answer is kept under this name. */
  name: string;
  text: string;
  /** Besides yes and no. */
  mayNotApply?: boolean;
  /** Shown below the question when its info icon is tapped. */
  notes?: readonly { term?: string; text: string }[];
  /** Shown by itself when the info icon is tapped. */
  picture?: string;
}

export type CheckupAnswers = Readonly<Record<string, Code>>;

const YES_NO = [
  { value: '1', label: 'ஆம்' },
  { value: '2', label: 'இல்லை' },
];
const YES_NO_NA = [...YES_NO, { value: '3', label: 'NA' }];

/** The numbered questions of a checkup page. */
@Component({
  selector: 'app-checkup-questions',
  imports: [UI],
  templateUrl: './checkup-questions.component.html',
  styleUrls: ['../screening/choices.css', './checkup-questions.component.css'],
})
export class CheckupQuestionsComponent {
  private readonly alertService = inject(AlertService);
  private readonly viewer = inject(ViewerService);

  readonly questions = input.required<readonly CheckupQuestion[]>();
  readonly answers = model.required<CheckupAnswers>();
  /** The answers are only shown. */
  readonly closed = input(false);

  protected readonly submitted = signal(false);
  /** Names of the questions whose notes are shown. */
  protected readonly explained = signal<readonly string[]>([]);

  protected readonly choicesOf = ({ mayNotApply }: CheckupQuestion) => (mayNotApply ? YES_NO_NA : YES_NO);

  protected answerOf({ name }: CheckupQuestion, answer: string) {
    this.answers.update((answers) => ({ ...answers, [name]: answer }));
  }

  protected moreInfo({ name, picture }: CheckupQuestion) {
    if (picture) void this.viewer.image(picture);
    else
      this.explained.update((names) =>
        names.includes(name) ? names.filter((other) => other !== name) : [...names, name],
      );
  }

  /** When an answer is missing, the user is told and led there. */
  isComplete(): boolean {
    if (this.questions().every(({ name }) => this.answers()[name])) return true;
    this.submitted.set(true);
    this.alertService.error('Please Fill all the Required Fields');
    showFirstGap();
    return false;
  }
}
