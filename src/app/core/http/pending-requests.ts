import { Component, computed, inject, Injectable, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';

@Injectable({ providedIn: 'root' })
export class PendingRequests {
  private readonly count = signal(0);
  readonly any = computed(() => this.count() > 0);

  add() {
    this.count.update((n) => n + 1);
  }

  remove() {
    this.count.update((n) => n - 1);
  }
}

/** A spinner over the page while a request is under way. A quick answer never shows it, and it takes no taps. */
@Component({
  selector: 'app-pending',
  imports: [IonSpinner],
  template: `
    @if (pending.any()) {
      <ion-spinner name="crescent" role="status" aria-label="Loading" />
    }
  `,
  styles: `
    ion-spinner {
      position: fixed;
      inset: 0;
      z-index: 20000;
      width: 44px;
      height: 44px;
      margin: auto;
      color: #0c9ae6;
      pointer-events: none;
      animation: app-appear 0.2s 0.4s both;
    }
  `,
})
export class PendingComponent {
  protected readonly pending = inject(PendingRequests);
}
