import { Component, input, signal } from '@angular/core';
import { IONIC } from '../ui/ionic';

/** A picture across the width of its place, which stays empty when it can't be loaded. */
@Component({
  selector: 'app-picture',
  imports: [IONIC],
  template: `
    @if (state() === 'loading') {
      <ion-spinner class="app-loading" name="crescent" aria-label="Loading" />
    }
    @if (state() !== 'failed') {
      <img [src]="address()" alt="Picture" (load)="state.set('shown')" (error)="state.set('failed')" />
    }
  `,
  styles: `
    img {
      display: block;
      width: 100%;
    }
  `,
})
export class PictureComponent {
  readonly address = input.required<string>();
  readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
}
