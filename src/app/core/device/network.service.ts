import { inject, Injectable, signal } from '@angular/core';
import { Network, type ConnectionType } from '@capacitor/network';
import { AlertService } from '../feedback/alert.service';

export enum ConnectionStatus {
  Online,
  Offline,
}

@Injectable({ providedIn: 'root' })
export class NetworkService {
  private readonly alertService = inject(AlertService);
  private readonly status = signal(ConnectionStatus.Offline);
  private readonly firstReading = this.listen();

  /** 1 (offline) until the device has told its state for the first time. A signal read: templates follow it. */
  getCurrentNetworkStatus(): ConnectionStatus {
    return this.status();
  }

  isOnline(): boolean {
    return this.status() === ConnectionStatus.Online;
  }

  /** For what can't be done without network: when there is none, the user is told. */
  isThere(): boolean {
    const online = this.isOnline();
    if (!online)
      this.alertService.error('Internet not available, Cross check your internet connectivity and try again');
    return online;
  }

  /** The listeners are installed once, however often this is called. Resolves after the first reading. */
  initializeNetworkEvents(): Promise<void> {
    return this.firstReading;
  }

  private async listen() {
    // Not `connected`: Android says false where a network blocks its own check of the internet.
    const take = ({ connectionType }: { connectionType: ConnectionType }) =>
      this.status.set(connectionType === 'none' ? ConnectionStatus.Offline : ConnectionStatus.Online);
    await Network.addListener('networkStatusChange', take);
    take(await Network.getStatus());
  }
}
