import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';

/** By kind, the theme's colour. */
const COLORS: Partial<Record<string, string>> = {
  success: 'primary',
  warning: 'warning',
  error: 'danger',
  success_green: 'secondary',
  dark: 'dark',
};

/** The toasts of the forms: here a success is blue. */
@Injectable({ providedIn: 'root' })
export class ToastHelperService {
  private readonly alertService = inject(AlertService);

  /** Resolves once it is shown. */
  presentToast(message: string, kind: string): Promise<void> {
    return this.alertService.show(message, this.getColor(kind));
  }

  getColor(kind: string): string | undefined {
    return COLORS[kind];
  }

  /** Why an answer is not what the user hoped for: in its own words, if it has any. */
  refused(answer: { message?: string } | undefined) {
    if (answer?.message) void this.presentToast(answer.message, 'error');
    else this.alertService.refused(answer);
  }
}
