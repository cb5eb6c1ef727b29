import { inject, Injectable } from '@angular/core';
import { LoadingService } from './loading.service';

/** The overlay "Loading..." that stays until dismissed. */
@Injectable({ providedIn: 'root' })
export class LoaderOverlayService {
  private readonly loading = inject(LoadingService);

  simpleLoader() {
    this.loading.present('Loading...', 0);
  }

  dismissLoader() {
    return this.loading.dismiss();
  }

  during<T>(task: () => Promise<T>): Promise<T> {
    return this.loading.during('Loading...', task);
  }
}
