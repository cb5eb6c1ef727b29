/*
 * Draws a boy's or girl's picture for the given gender, or a neutral icon when `genderOf` yields
 * nothing.
 */
import { Component, computed, input } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { IONIC } from '../../core/ui/ionic';
import { genderOf } from '../../core/school/boys-first';

/** Stands before a pupil's name. */
@Component({
  selector: 'app-gender-icon',
  imports: [IONIC],
  template: `
    @if (kind(); as kind) {
      <img [src]="'assets/images/health/' + kind + '.svg'" [alt]="kind === 'boy' ? 'Boy' : 'Girl'" />
    } @else {
      <ion-icon name="person-circle" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
    }
    img,
    ion-icon {
      width: 34px;
      height: 34px;
      color: var(--app-muted);
    }
  `,
})
export class GenderIconComponent {
  readonly gender = input.required<Code>();
  /**
   * Also names the picture's file, so a new kind needs an image of that name; any kind but 'boy'
   * is read out as 'Girl'.
   */
  protected readonly kind = computed(() => genderOf(this.gender()));
}
