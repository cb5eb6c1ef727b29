import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

@Injectable({ providedIn: 'root' })
export class NavigateService {
  private readonly nav = inject(NavController);

  navigatePage(path: string) {
    return this.nav.navigateForward(path);
  }

  schoolinfo() {
    return this.navigatePage('/tabs/attendance/schoolinfo');
  }

  dashboard() {
    return this.nav.navigateRoot('/tabs/dashboard');
  }

  /** To the page that opened this one; when there is none, to the page given. */
  async back(otherwise = '/tabs/dashboard') {
    if (!(await this.nav.pop())) await this.nav.navigateBack(otherwise);
  }
}
