import { Component, computed, effect, ElementRef, inject, input } from '@angular/core';
import { ofSession } from '../../core/session/of-session';
import { AppEnvironment } from '../../core/settings/app-environment';
import { DialogController } from '../../core/ui/dialog-controller';
import { CleanHtmlPipe } from '../../core/ui/clean-html.pipe';
import { UI } from '../../core/ui/ui';
import { checkPassValue, KINDS, optionsOf, pickQuestions, Question } from './questions';

/**
 * A list of questions as a pupil is asked them: draws the sub-questions to show, and writes and judges the answers in
 * the questions themselves. A new list is drawn anew, and shown from its beginning.
 */
@Component({
  selector: 'app-test-questions',
  imports: [UI, CleanHtmlPipe],
  templateUrl: './test-questions.component.html',
  styleUrl: './test-questions.component.css',
})
export class TestQuestionsComponent {
  private readonly dialogCtrl = inject(DialogController);
  protected readonly imageBase = inject(AppEnvironment).ImgUrl;

  readonly questions = input.required<readonly Question[]>();
  protected readonly cards = computed(() =>
    this.questions().map((question) => ({
      question,
      kind: KINDS[question.question_type],
      shown: pickQuestions(question),
    })),
  );
  protected readonly optionsOf = optionsOf;
  protected readonly checkPassValue = checkPassValue;

  constructor() {
    const element: HTMLElement = inject(ElementRef).nativeElement;
    effect(() => {
      if (this.questions().length) element.closest('ion-content')?.scrollToTop();
    });
  }

  protected async openViewer(picture: string) {
    const { default: component } = await ofSession(import('./picture.page'));
    const modal = await this.dialogCtrl.create({ component, componentProps: { image: this.imageBase + picture } });
    await modal.present();
  }
}
