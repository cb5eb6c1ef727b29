import { Component, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { BackButtonRule } from './core/device/back-button';
import { paintStatusBar } from './core/device/status-bar';
import { PendingComponent } from './core/http/pending-requests';
import { KeyValueStoreService } from './core/storage/key-value-store.service';
import { dropStrayTaps } from './core/ui/stray-taps';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet, PendingComponent],
  template: `
    <ion-app>
      <ion-router-outlet />
      <app-pending />
    </ion-app>
  `,
})
export class AppComponent {
  constructor() {
    dropStrayTaps();
    const nav = inject(NavController);
    const backButton = inject(BackButtonRule);
    inject(KeyValueStoreService)
      .create()
      .catch((error: unknown) => console.error('The store could not be opened', error))
      .then(() => nav.navigateRoot('/login'));
    inject(Platform)
      .ready()
      .then(() => {
        paintStatusBar();
        backButton.install();
      });
  }
}
