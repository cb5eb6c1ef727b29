import { Component, computed, input } from '@angular/core';
import { Code } from '../../core/http/envelope';

/** The stages of a flower that stand for the levels 1 to 3. */
export const LEVELS = [
  { image: 'image10.jpg', name: 'ARUMBU' },
  { image: 'image2.jpg', name: 'MOTTU' },
  { image: 'image19.jpg', name: 'MALLAR' },
];

/** The picture of a pupil's level; a level without a picture leaves the place empty. */
@Component({
  selector: 'app-level',
  template: `
    @if (level(); as level) {
      <img [src]="'assets/images/pelvar-drosket/' + level.image" [alt]="level.name" />
    } @else if (!status()) {
      -
    }
  `,
  styles: `
    img {
      width: 32px;
      height: 32px;
    }
  `,
})
export class LevelComponent {
  readonly status = input<Code>();
  protected readonly level = computed(() => LEVELS[Number(this.status()) - 1]);
}
