import { Component, effect, inject, OnDestroy, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { filter, map } from 'rxjs';
import { paintStatusBar } from '../device/status-bar';
import { HeldPages } from '../feedback/held-pages';
import { NavigateService } from '../feedback/navigate.service';
import { AuthenticationService } from '../session/authentication.service';
import { leaveFor } from '../ui/in-view';
import { UI } from '../ui/ui';

/** The shell: the page, and under it the bar with "Home" and "More". The library's pages give it their own colour. */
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
  private readonly held = inject(HeldPages);

  private readonly router = inject(Router);
  private readonly isLibrary = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map((event) => inLibrary(event.urlAfterRedirects)),
    ),
    { initialValue: inLibrary(this.router.url) },
  );

  protected readonly leaveFor = leaveFor;
  protected readonly fabMenuIsOpened = signal(false);
  private readonly backButton = inject(Platform).backButton.subscribeWithPriority(30, (next) => {
    if (this.fabMenuIsOpened()) this.closeMenu();
    else next();
  });

  constructor() {
    effect(() => this.paint());
  }

  ionViewWillEnter() {
    this.paint();
  }

  ngOnDestroy() {
    this.backButton.unsubscribe();
  }

  protected closeMenu() {
    this.fabMenuIsOpened.set(false);
  }

  protected readonly home = () => this.leave(() => this.navigate.dashboard());

  /** The library asks nothing, and so nothing unsent may get lost. */
  protected readonly logout = () =>
    this.leave(() =>
      this.isLibrary() ? this.authentication.appLogout({ keepUnsent: true }) : this.authentication.confirmLogout(),
    );

  protected readonly settings = () => this.leave(() => this.nav.navigateForward('/tabs/attendance/sync-settings'));

  private async leave(go: () => unknown) {
    this.closeMenu();
    if (await this.held.mayLeave()) await go();
  }

  private paint() {
    paintStatusBar(this.isLibrary() ? '#D38E5B' : undefined);
  }
}

const inLibrary = (address: string) => address.startsWith('/library-tabs');
