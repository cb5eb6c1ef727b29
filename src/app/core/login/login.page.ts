import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../feedback/alert.service';
import { paintStatusBar } from '../device/status-bar';
import { AuthenticationService } from '../session/authentication.service';
import { UserSessionService } from '../session/user-session.service';
import { KeyValueStoreService } from '../storage/key-value-store.service';
import { UI } from '../ui/ui';
import { MasterLists } from './master-lists';

@Component({
  selector: 'app-login',
  imports: [UI],
  templateUrl: './login.page.html',
  styleUrl: './login.page.css',
})
export default class LoginPage {
  private readonly authentication = inject(AuthenticationService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly store = inject(KeyValueStoreService);
  private readonly masterLists = inject(MasterLists);
  private readonly nav = inject(NavController);

  protected readonly name = signal('');
  protected readonly password = signal('');
  protected readonly passwordShown = signal(false);

  ionViewWillEnter() {
    paintStatusBar();
  }

  protected readonly login = async () => {
    const names = { ulor_username: this.name(), ulor_password: this.password() };
    if (!names.ulor_username || !names.ulor_password) {
      this.alertService.error('Login ID and Password is required');
      return;
    }
    const answer = await this.authentication.login({ records: names });
    if (answer?.dataStatus !== true) {
      this.alertService.refused(answer);
      return;
    }
    this.masterLists.fetch();
    this.store.insertData_Replace('userInfo', {
      username: names.ulor_username,
      school_id: this.session.schoolKey(),
      token: this.authentication.token(),
      school_name: this.session.school_name(),
    });
    await this.nav.navigateRoot(['/tabs/dashboard'], { queryParams: { loginid: 1 } });
  };
}
