import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';
import { AlertService } from '../feedback/alert.service';
import { LoadingService } from '../feedback/loading.service';
import { closeOverlays, freezePages } from '../feedback/overlays';
import { DataService } from '../http/data.service';
import { RequestEnvelope, ResponseEnvelope } from '../http/envelope';
import { KeyValueStoreService } from '../storage/key-value-store.service';
import { SqliteDbService } from '../storage/sqlite-db.service';
import { claimsOf } from './claims';
import { SESSION_CLAIMS, UserSession, UserSessionService } from './user-session.service';

export const TOKEN_KEY = 'user_token';

export interface LoginNames {
  ulor_username: string;
  ulor_password: string;
}

@Injectable({ providedIn: 'root' })
export class AuthenticationService {
  private readonly data = inject(DataService);
  private readonly session = inject(UserSessionService);
  private readonly store = inject(KeyValueStoreService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly alertService = inject(AlertService);
  private readonly loading = inject(LoadingService);
  private readonly nav = inject(NavController);
  private rowData: unknown;
  private dropdown: unknown;

  /** Tells that a session is over, before anything of it is cleared. */
  readonly ended = new Subject<void>();

  /** The login token; null while nobody is logged in. One that has lost its session record is worth nothing. */
  token(): string | null {
    return this.session.exists() ? localStorage.getItem(TOKEN_KEY) : null;
  }

  /** On success the session stands when the promise resolves. */
  async login(body: RequestEnvelope<LoginNames>): Promise<ResponseEnvelope | undefined> {
    const answer = await this.data.postLogin('/login', body);
    if (answer?.dataStatus === true) {
      this.data.clearCache();
      await this.store.clear({ keepUnsent: true }); // what a logout has left that was cut short
      const token: string = answer.records.token;
      const claims = claimsOf(token);
      const record: UserSession = { authToken: claims.username };
      for (const claim of SESSION_CLAIMS) record[claim] = claims[claim];
      this.session.create(record);
      localStorage.setItem(TOKEN_KEY, token);
    }
    return answer;
  }

  /**
   * Ends the session and opens the login page. A logout that the user did not ask for keeps what waits to be sent:
   * it is there again when the same login name logs in.
   */
  appLogout({ keepUnsent = false } = {}) {
    this.ended.next();
    this.data.clearCache();
    if (keepUnsent) this.sqliteDB.closeDatabase();
    else this.sqliteDB.removeDatabase().catch((error: unknown) => console.error('Database not deleted', error));
    this.store.clear({ keepUnsent });
    this.session.destroy();
    this.loading.dismissAll();
    void closeOverlays();
    freezePages();
    this.nav.navigateRoot('/login');
  }

  async confirmLogout() {
    const message =
      'If logged out, locally saved data will clear. ' +
      'If not saved, go back and sync your data by connecting to the internet.';
    if (await this.alertService.confirm('Logout Confirmation', message)) this.appLogout();
  }

  /** What the transfer counselling pages hand to each other. */
  rowDataVal(value: unknown) {
    this.rowData = value;
  }

  getRowDataVal() {
    return this.rowData;
  }

  dropdwonValue(value: unknown) {
    this.dropdown = value;
  }

  getdropDownvalue() {
    return this.dropdown;
  }
}
