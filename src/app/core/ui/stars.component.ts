import { Component, computed, input, output } from '@angular/core';
import { IONIC } from './ionic';

/** A row of stars. A tap fills them up to it. */
@Component({
  selector: 'app-stars',
  imports: [IONIC],
  template: `
    @for (star of stars(); track star) {
      <button
        type="button"
        [class.filled]="star <= filled()"
        [attr.aria-label]="star + ' of ' + of()"
        [attr.aria-pressed]="star === filled()"
        (click)="rated.emit(star)"
      >
        <ion-icon [name]="star <= filled() ? 'star' : 'star-outline'" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
    }
    button {
      display: grid;
      place-items: center;
      width: 48px;
      height: 48px;
      padding: 0;
      font-size: 34px;
      color: #8593a1;
      background: none;
    }
    .filled {
      color: #d98a00;
    }
  `,
})
export class StarsComponent {
  readonly filled = input.required<number>();
  readonly of = input(5);
  readonly rated = output<number>();
  protected readonly stars = computed(() => Array.from({ length: this.of() }, (_, index) => index + 1));
}
