import { Component, computed, input, model } from '@angular/core';
import { FixedAnswer } from '../../core/api/volunteer';
import { onlyDigits } from '../../core/ui/digits';
import { FileRule } from '../../core/ui/file-rule';
import { UI } from '../../core/ui/ui';
import { KIND, NO, YES } from './fixed-questions';

const PHOTO: FileRule = { size: { width: 900, height: 600, quality: 100 } };
const PLEASE_ANSWER = 'தயவுசெய்து உங்கள் பதிலை உள்ளிடவும்';

/** What takes an answer. */
@Component({
  selector: 'app-fixed-answer',
  imports: [UI],
  template: `
    @switch (type()) {
      @case (KIND.yesNo) {
        <ion-radio-group [attr.aria-label]="label()" [value]="answer()" (ionChange)="answer.set($event.detail.value)">
          @for (word of words; track word) {
            <ion-radio labelPlacement="end" justify="start" [value]="word">{{ word }}</ion-radio>
          }
        </ion-radio-group>
      }
      @case (KIND.number) {
        <ion-input
          inputmode="numeric"
          fill="outline"
          [attr.aria-label]="label()"
          [placeholder]="pleaseAnswer"
          [value]="$any(answer())"
          (ionInput)="answer.set(onlyDigits($event.target))"
        />
      }
      @case (KIND.text) {
        <ion-textarea
          autoGrow
          fill="outline"
          [attr.aria-label]="label()"
          [placeholder]="pleaseAnswer"
          [value]="$any(answer())"
          (ionInput)="answer.set($event.detail.value ?? '')"
        />
      }
      @case (KIND.photo) {
        <app-photo
          cameraText="Click to Upload Centre Photo"
          missing="Error in getting image file"
          [camera]="photoRule"
          once
          [ngModel]="answer()"
          [disabled]="!!answer()"
          (ngModelChange)="answer.set($event)"
        />
      }
      @default {
        <app-picker
          codes
          placeholder="Select One"
          [multiple]="type() === KIND.someOf"
          [options]="choices()"
          [ngModel]="answer()"
          (ngModelChange)="answer.set($event)"
        />
      }
    }
  `,
})
export class FixedAnswerComponent {
  readonly type = input.required<number>();
  readonly options = input<readonly string[] | null>();
  readonly label = input.required<string>();
  readonly answer = model.required<FixedAnswer>();

  protected readonly KIND = KIND;
  protected readonly photoRule = PHOTO;
  protected readonly onlyDigits = onlyDigits;
  protected readonly words = [YES, NO];
  protected readonly pleaseAnswer = PLEASE_ANSWER;
  protected readonly choices = computed(() => (this.options() ?? []).map((text) => ({ value: text, label: text })));
}
