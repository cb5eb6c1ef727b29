import { Component, input } from '@angular/core';
import { openOutside } from '../../core/device/outside';
import { CrcCardComponent } from './crc-card.component';
import { MODEL_LESSON } from './texts';

/** The lesson plan that the teachers are shown, and how it is discussed. */
@Component({
  selector: 'app-model-lesson',
  imports: [CrcCardComponent],
  template: `
    <app-crc-card
      heading="இந்த பாடத்திற்கு VOLDAM வழங்கியுள்ள முன்மாதிரி பாடத்திட்டத்தை கீழே உள்ள link ஐ click செய்து ஆசிரியர்களுக்கு வழங்கி விவாதிப்பதற்காக வழிமுறைகள்"
      [time]="time()"
      [instructions]="instructions"
    >
      @if (link()) {
        <button type="button" class="app-control" (click)="onLink()">
          <span>{{ link() }}</span>
        </button>
      }
    </app-crc-card>
  `,
  styles: `
    button {
      margin-bottom: 8px;
      color: var(--ion-color-primary);
    }
  `,
})
export class ModelLessonComponent {
  readonly time = input.required<string>();
  readonly link = input<string>();
  protected readonly instructions = MODEL_LESSON;

  protected onLink() {
    const link = this.link()!.trim();
    if (/^https?:\/\//i.test(link)) openOutside(link);
  }
}
