import { inject, Injectable } from '@angular/core';
import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { AppEnvironment } from '../settings/app-environment';

@Injectable({ providedIn: 'root' })
export class AppVersionService {
  private readonly environment = inject(AppEnvironment);

  async installed(): Promise<string> {
    return Capacitor.isNativePlatform() ? (await App.getInfo()).version : this.environment.appVersion;
  }
}
