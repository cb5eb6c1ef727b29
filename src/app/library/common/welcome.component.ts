import { Component, signal } from '@angular/core';

/** The picture that greets who enters the library. */
@Component({
  selector: 'app-library-welcome',
  template: `
    <img src="assets/images/library/library.svg" alt="Library" />
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      z-index: 2;
      display: grid;
      place-items: center;
      background: #fbf1e8;
    }
    img {
      width: min(78%, 420px);
    }
  `,
})
export class WelcomeComponent {}

/** How long the picture stays (ms). */
const STAY = 1500;

/** A page's field. */
export class Welcome {
  private timer?: ReturnType<typeof setTimeout>;
  readonly isShown = signal(false);

  show() {
    this.end();
    this.isShown.set(true);
    this.timer = setTimeout(() => this.end(), STAY);
  }

  end() {
    clearTimeout(this.timer);
    this.isShown.set(false);
  }
}
