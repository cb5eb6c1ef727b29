import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { App } from '@capacitor/app';
import { Platform } from '@ionic/angular/platform';
import { AlertService } from '../feedback/alert.service';
import { HeldPages } from '../feedback/held-pages';
import { NavigateService } from '../feedback/navigate.service';
import { shownOverlays } from '../feedback/overlays';
import { AuthenticationService } from '../session/authentication.service';

/**
 * What the hardware back button does on a page without a back arrow. Open dialogs and menus take the press first
 * (priority 100), then a page with an arrow, or with a rule of its own.
 */
const PRIORITY = 10;

@Injectable({ providedIn: 'root' })
export class BackButtonRule {
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private readonly alertService = inject(AlertService);
  private readonly navigate = inject(NavigateService);
  private readonly authentication = inject(AuthenticationService);
  private readonly held = inject(HeldPages);

  install() {
    this.platform.backButton.subscribeWithPriority(PRIORITY, () => {
      this.press(); // not handed on: further presses would wait for the answer to a question
    });
  }

  private async press() {
    const address = this.router.url;
    const dialog = shownOverlays().at(-1);
    if (dialog?.backdropDismiss) {
      await dialog.dismiss(undefined, 'backdrop'); // Ionic leaves it open while a toast lies over it
    } else if (address.startsWith('/login')) {
      if (await this.alertService.confirm('Exit Confirmation', 'Do you want to Exit App?')) await App.exitApp();
    } else if (address.startsWith('/tabs/dashboard')) {
      await this.authentication.confirmLogout();
    } else if (dialog) {
      return; // a dialog that only its own buttons close
    } else if (await this.held.mayLeave()) {
      await this.navigate.back();
    }
  }
}
