import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Geolocation } from '@capacitor/geolocation';
import { AlertService } from '../feedback/alert.service';
import { ofSession } from '../session/of-session';

export interface Position {
  latitude: number;
  longitude: number;
}

/** Permission refused, location switched off, its use restricted, switching it on refused. */
const REFUSED = ['OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0007', 'OS-PLUG-GLOC-0008', 'OS-PLUG-GLOC-0009'];

@Injectable({ providedIn: 'root' })
export class PositionService {
  private readonly alertService = inject(AlertService);
  /** What the latest reading gave. */
  last?: Position;
  private asking?: Promise<Position | 'refused' | undefined>;
  private telling?: Promise<void>;

  /**
   * Where the device is; undefined when it can't tell in time, or must not. The user is told of a refusal, unless the
   * position is only an extra.
   */
  async current({ isExtra = false } = {}): Promise<Position | undefined> {
    this.asking ??= ask().finally(() => (this.asking = undefined));
    const position = await ofSession(this.asking);
    this.last = position === 'refused' ? undefined : position;
    if (position !== 'refused') return position;
    if (!isExtra) {
      this.telling ??= this.alertService
        .alertToTurnOnPermission('Location', 'Location')
        .finally(() => (this.telling = undefined));
    }
    return undefined;
  }
}

async function ask(): Promise<Position | 'refused' | undefined> {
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
    return refused ? 'refused' : undefined;
  }
}
