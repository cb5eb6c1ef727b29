import { Component, computed, input } from '@angular/core';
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
        <button type="button" class="app-control" [disabled]="!address()" (click)="onLink()">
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

  /** Nothing else than a page of the web opens. */
  protected readonly address = computed(() => /^https?:\/\/.*/i.exec(this.link()?.trim() ?? '')?.[0]);

  protected onLink() {
    openOutside(this.address()!);
  }
}
