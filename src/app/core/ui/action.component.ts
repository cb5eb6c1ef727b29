import { Component, input, signal } from '@angular/core';
import { IONIC } from './ionic';

/** A button whose action runs once at a time: taps are ignored until it has finished. */
@Component({
  selector: 'app-action',
  imports: [IONIC],
  template: `
    <ion-button expand="block" [color]="color()" [disabled]="disabled()" [attr.aria-busy]="running()" (click)="tap()">
      @if (running()) {
        <ion-spinner slot="start" name="crescent" aria-hidden="true" />
      }
      <ng-content />
    </ion-button>
  `,
})
export class ActionComponent {
  readonly run = input.required<() => unknown>();
  readonly color = input('primary');
  readonly disabled = input(false);
  protected readonly running = signal(false);

  async tap() {
    if (this.running()) return;
    this.running.set(true);
    try {
      await this.run()();
    } finally {
      this.running.set(false);
    }
  }
}
