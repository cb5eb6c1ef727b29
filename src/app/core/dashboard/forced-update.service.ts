import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { AppVersionService } from '../device/app-version.service';
import { NetworkService } from '../device/network.service';
import { openOutside } from '../device/outside';
import { GraphqlService } from '../http/graphql.service';
import { AuthenticationService } from '../session/authentication.service';
import { ofSession } from '../session/of-session';
import { oneAtATime } from '../session/one-at-a-time';
import { AppEnvironment } from '../settings/app-environment';
import { SqliteDbService } from '../storage/sqlite-db.service';
import { today } from '../ui/day';
import { isLater } from './version';

const LATEST_VERSION = `query listMobileversions($ref_active: String!, $refId: Int!) {
  getMobileversion(ref_active: $ref_active, refId: $refId) {
    Version refId ref_active referenceappname release_notes title versionId
  }
}`;

interface AnnouncedVersion {
  version: string;
  release_note: string;
}

/** Asks once a day for the latest version, and lets nobody go on with an older one. */
@Injectable({ providedIn: 'root' })
export class ForcedUpdateService {
  private readonly network = inject(NetworkService);
  private readonly graphql = inject(GraphqlService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly appVersion = inject(AppVersionService);
  private readonly authentication = inject(AuthenticationService);
  private readonly alertCtrl = inject(AlertController);
  private readonly environment = inject(AppEnvironment);

  /** Who has gone on before the answer came is told on the way back: on another page something may be typed by then. */
  readonly check = oneAtATime(async (isSeen: () => boolean) => {
    await this.network.initializeNetworkEvents();
    if (!this.network.isOnline()) return;
    const day = today('dd-MM-yyyy');
    const latest = (await this.announced(day)) ?? (await this.ask(day));
    const isOld = latest && isLater(latest.version, await this.appVersion.installed());
    if (isOld && isSeen()) await this.insist(latest);
  });

  private async announced(day: string): Promise<AnnouncedVersion | undefined> {
    const outcome = await this.sqliteDB.getDataLocalDB('SELECT * FROM app_version WHERE date = ?', [day]);
    return outcome?.rows[0] as AnnouncedVersion | undefined;
  }

  private async ask(day: string): Promise<AnnouncedVersion | undefined> {
    const variables = { ref_active: '1', refId: 4 };
    const answer = await this.graphql.send<{ getMobileversion?: { Version: string; release_notes: string } }>(
      'endpoint7',
      LATEST_VERSION,
      variables,
    );
    const latest = answer?.getMobileversion;
    if (!latest) return undefined;
    const { Version: version, release_notes: release_note } = latest;
    this.sqliteDB.insert('INSERT INTO app_version VALUES (?, ?, ?, ?)', [null, version, release_note, day]);
    return { version, release_note };
  }

  private async insist({ version, release_note }: AnnouncedVersion) {
    const alert = await ofSession(
      this.alertCtrl.create({
        header: `Latest Version Is Available. Please Update! (V ${version})`,
        message: release_note,
        buttons: [{ text: 'Okay', role: 'update' }],
        backdropDismiss: false,
      }),
    );
    await alert.present();
    const { role } = await alert.onDidDismiss();
    if (role !== 'update') return;
    openOutside(this.environment.storePageUrl);
    this.authentication.appLogout({ keepUnsent: true });
  }
}
