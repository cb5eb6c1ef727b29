import { Component, inject, resource } from '@angular/core';
import { AppVersionService } from '../device/app-version.service';

@Component({
  selector: 'app-app-version-common',
  template: `
    App Version : {{ version.hasValue() ? version.value() : '' }}
  `,
  styles: `
    :host {
      display: block;
      padding: 8px;
      font-size: 0.75rem;
      color: var(--ion-color-medium-shade);
      text-align: center;
    }
  `,
})
export class AppVersionCommonComponent {
  private readonly appVersion = inject(AppVersionService);
  protected readonly version = resource({ loader: () => this.appVersion.installed() });
}
