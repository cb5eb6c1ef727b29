import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Geolocation } from '@capacitor/geolocation';
import { AlertService } from '../feedback/alert.service';
import { ofSession } from '../session/of-session';
import { oneAtATime } from '../session/one-at-a-time';

export interface Position {
  latitude: number;
  longitude: number;
}

const DENIED = 'OS-PLUG-GLOC-0003';
/** Location switched off, also without network, its use restricted, switching it on refused. */
const REFUSED = ['0007', '0008', '0009', '0016', '0017'].map((number) => `OS-PLUG-GLOC-${number}`);

type Reading = Position | 'denied' | 'refused' | undefined;

@Injectable({ providedIn: 'root' })
export class PositionService {
  private readonly alertService = inject(AlertService);
  /** What the latest reading gave. */
  last?: Position;
  private readonly ask = oneAtATime(ask);
  private readonly tell = oneAtATime((text: string): Promise<unknown> =>
    text ? this.alertService.alertWhite(text) : this.alertService.alertToTurnOnPermission('Location', 'Location'),
  );

  /**
   * Where the device is; undefined when it can't tell in time, or must not. The user is told of a refusal, unless the
   * position is only an extra. A page may have its own text for the case that the app must not ask.
   */
  async current({ isExtra = false, denied = '', isPrecise = true } = {}): Promise<Position | undefined> {
    const reading = await ofSession(this.ask(isPrecise));
    this.last = typeof reading === 'string' ? undefined : reading;
    if (typeof reading !== 'string') return reading;
    if (!isExtra) void this.tell(reading === 'denied' ? denied : '');
    return undefined;
  }
}

const PRECISE = { enableHighAccuracy: true, maximumAge: 3000, timeout: 15_000 };

async function ask(isPrecise: boolean): Promise<Reading> {
  try {
    const { coords } = await Geolocation.getCurrentPosition(isPrecise ? PRECISE : undefined);
    return { latitude: coords.latitude, longitude: coords.longitude };
  } catch (error) {
    const { code } = error as { code: string | number };
    if (!Capacitor.isNativePlatform()) return code === 1 ? 'denied' : undefined;
    if (code === DENIED) return 'denied';
    return REFUSED.includes(String(code)) ? 'refused' : undefined;
  }
}
