import { Component, inject, OnDestroy, signal } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { paintStatusBar } from '../device/status-bar';
import { NavigateService } from '../feedback/navigate.service';
import { AuthenticationService } from '../session/authentication.service';
import { UI } from '../ui/ui';

/** The shell: the page, and under it the bar with "Home" and "More". */
@Component({
  selector: 'app-tabs',
  imports: [UI, IonRouterOutlet],
  templateUrl: './tabs.page.html',
  styleUrl: './tabs.page.css',
  host: { class: 'ion-page' },
})
export default class TabsPage implements OnDestroy {
  private readonly authentication = inject(AuthenticationService);
  private readonly nav = inject(NavController);
  private readonly navigate = inject(NavigateService);

  protected readonly fabMenuIsOpened = signal(false);
  private readonly backButton = inject(Platform).backButton.subscribeWithPriority(30, (next) => {
    if (this.fabMenuIsOpened()) this.closeMenu();
    else next();
  });

  ionViewWillEnter() {
    paintStatusBar();
  }

  ngOnDestroy() {
    this.backButton.unsubscribe();
  }

  protected closeMenu() {
    this.fabMenuIsOpened.set(false);
  }

  protected home() {
    this.closeMenu();
    return this.navigate.dashboard();
  }

  protected logout() {
    return this.authentication.confirmLogout();
  }

  protected settings() {
    return this.nav.navigateForward('/tabs/attendance/sync-settings');
  }
}
