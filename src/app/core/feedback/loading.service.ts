import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { drawn } from '../ui/keep-focus';

/** Overlays that hold the page still while something goes on. */
@Injectable({ providedIn: 'root' })
export class LoadingService {
  private readonly loadingCtrl = inject(LoadingController);
  private readonly shown: Promise<HTMLIonLoadingElement>[] = [];

  /** Closes by itself after 100 s at the latest; 0 leaves it until dismissed. */
  present(message = '', duration = 100_000): Promise<HTMLIonLoadingElement> {
    const overlay = this.loadingCtrl.create({ message, duration }).then(async (loading) => {
      loading.onDidDismiss().then(() => this.forget(overlay));
      await loading.present();
      return loading;
    });
    this.shown.push(overlay);
    return overlay;
  }

  /** Closes the topmost overlay, also one that is still on its way to the screen. */
  async dismiss() {
    const loading = await this.shown.pop();
    await loading?.dismiss();
  }

  hide() {
    return this.dismiss();
  }

  dismissAll() {
    while (this.shown.length) this.dismiss();
  }

  /** Covers the page while the task runs, whatever becomes of it. A request that hangs holds nobody for good. */
  async during<T>(message: string, task: () => Promise<T>, longest?: number): Promise<T> {
    const button = focusedButton();
    const overlay = this.present(message, longest);
    try {
      return await task();
    } finally {
      await (await overlay).dismiss();
      // Drawn anew, it can be tapped again.
      drawn(() => document.activeElement === document.body && button?.focus({ preventScroll: true }));
    }
  }

  private forget(overlay: Promise<HTMLIonLoadingElement>) {
    const place = this.shown.indexOf(overlay);
    if (place >= 0) this.shown.splice(place, 1);
  }
}

/** Not a text field: the keyboard would come up again. */
function focusedButton(): HTMLButtonElement | undefined {
  const { activeElement } = document;
  const element = activeElement?.shadowRoot?.activeElement ?? activeElement;
  return element instanceof HTMLButtonElement ? element : undefined;
}
