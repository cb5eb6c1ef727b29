/*
 * Shows one course film as a card: the video with its controls on top, then a heading, an optional
 * note, the objectives and the learning outcomes. The parent hands over all of it through inputs,
 * and the class keeps no state of its own.
 */
import { Component, input } from '@angular/core';
import { FilmDirective } from '../../core/ui/film.directive';
import { IONIC } from '../../core/ui/ionic';

@Component({
  selector: 'app-course-film',
  imports: [IONIC, FilmDirective],
  template: `
    <ion-card>
      <video controls controlsList="nodownload" preload="metadata" [src]="address()"></video>
      <ion-card-content>
        <h2>{{ heading() }}</h2>
        @if (note(); as note) {
          <p>{{ note }}</p>
        }
        <h3>Objectives</h3>
        <p>{{ objectives() }}</p>
        <h3>Learning Outcomes</h3>
        <p>{{ outcomes() }}</p>
      </ion-card-content>
    </ion-card>
  `,
  styles: `
    video {
      display: block;
      width: 100%;
      aspect-ratio: 16 / 9;
      background: #000;
    }
    h2 {
      font-weight: 700;
    }
    h3 {
      margin: 16px 0 4px;
      font-size: 0.9375rem;
      font-weight: 600;
    }
    p {
      margin: 0;
      line-height: 1.5;
    }
  `,
})
export class CourseFilmComponent {
  readonly address = input<string>();
  readonly heading = input<string>();
  /**
   * Both undefined and an empty string leave the note's paragraph out, whereas the two headings
   * further down stay even when their texts are missing.
   */
  readonly note = input<string>();
  readonly objectives = input<string>();
  readonly outcomes = input<string>();
}
