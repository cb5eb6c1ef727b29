import { Component } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';

/** Trainers open a session and get its one-time code; others join with it. */
@Component({
  selector: 'app-otp-dashboard',
  imports: [UI],
  template: `
    <app-page heading="OTP" backTo="/tabs/dashboard">
      <app-tiles [tiles]="tiles" />
    </app-page>
  `,
})
export default class OtpDashboardPage {
  protected readonly tiles: readonly MenuTile[] = [
    { menu: 'Generate OTP', image: 'otp/Generate.svg', url: '/tabs/generate' },
    { menu: 'Connect OTP', image: 'otp/Connect.svg', url: '/tabs/otp-connect' },
    { menu: 'View OTP', image: 'otp/History.svg', url: '/tabs/otp-history' },
  ];
}
