import { Component } from '@angular/core';
import { LEVELS } from './level.component';

/** What the pictures of the levels mean, at the top of a report. */
@Component({
  selector: 'app-level-legend',
  template: `
    @for (level of levels; track level.name) {
      <figure>
        <img [src]="'assets/images/pelvar-drosket/' + level.image" alt="" />
        <figcaption>{{ level.name }}</figcaption>
      </figure>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 48px;
      justify-content: center;
      margin: 12px 0 20px;
    }
    figure {
      margin: 0;
      font-size: 18px;
      text-align: center;
    }
    img {
      width: 64px;
      height: 64px;
    }
  `,
})
export class LevelLegendComponent {
  protected readonly levels = LEVELS;
}
