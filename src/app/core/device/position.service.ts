import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Geolocation } from '@capacitor/geolocation';
import { AlertService } from '../feedback/alert.service';

export interface Position {
  latitude: number;
  longitude: number;
}

/** Permission refused, location switched off, its use restricted, switching it on refused. */
const REFUSED = ['OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0007', 'OS-PLUG-GLOC-0008', 'OS-PLUG-GLOC-0009'];

@Injectable({ providedIn: 'root' })
export class PositionService {
  private readonly alertService = inject(AlertService);
  private asking?: Promise<Position | undefined>;

  /** Where the device is; undefined when it can't tell in time, or must not, which the user is told. */
  current(): Promise<Position | undefined> {
    this.asking ??= this.ask().finally(() => (this.asking = undefined));
    return this.asking;
  }

  private async ask(): Promise<Position | undefined> {
    try {
      const { coords } = await Geolocation.getCurrentPosition({
        enableHighAccuracy: true,
        maximumAge: 3000,
        timeout: 15_000,
      });
      return { latitude: coords.latitude, longitude: coords.longitude };
    } catch (error) {
      const { code } = error as { code: string | number };
      const refused = Capacitor.isNativePlatform() ? REFUSED.includes(String(code)) : code === 1;
      if (refused) this.alertService.alertToTurnOnPermission('Location', 'Location');
      return undefined;
    }
  }
}
