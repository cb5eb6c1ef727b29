import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { NetworkService } from '../../../core/device/network.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { oneAtATime } from '../../../core/session/one-at-a-time';
import { AppEnvironment } from '../../../core/settings/app-environment';
import { AppVersionCommonComponent } from '../../../core/ui/app-version-common.component';
import { inView } from '../../../core/ui/in-view';
import { UI } from '../../../core/ui/ui';
import { ApiService } from '../../framework/api.service';
import { MenuLine, MenuLinesComponent } from '../../framework/menu-lines.component';
import { OfflineQueueService } from '../../framework/offline-queue.service';
import { userInfo } from '../../framework/user-info';

/** The hub of the assessments. Whenever it is shown online it sends the results that wait. */
@Component({
  selector: 'app-menu',
  imports: [UI, MenuLinesComponent, AppVersionCommonComponent],
  templateUrl: './menu.page.html',
})
export default class MenuPage {
  private readonly apiService = inject(ApiService);
  private readonly queue = inject(OfflineQueueService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly files = inject(AssessmentFilesService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly isInView = inView();

  protected readonly user = userInfo();
  protected readonly messagingGroupUrl = inject(AppEnvironment).messagingGroupUrl;
  protected readonly remainguserdata = this.queue.unsent;
  protected readonly lines: MenuLine[] = [
    { name: 'Classroom Details', image: 'classroomdetails.png', action: () => this.openClassroomDetails() },
    entry('Baseline', '1', '/tabs/baseline-classroom-selection', 'baseline.png'),
    entry('Summative', '4', '/tabs/summative-class-selection'),
    entry('Co-Scholastic\u00a0Skills', '5', '/tabs/co-scholastic-menu'),
    entry('Formative', 0, '/tabs/formative-assesment-menu'),
    { name: 'Reports', image: 'studentreportcard.png', url: '/tabs/summative-report' },
    { name: 'Term - 2 Schedule', image: 'usermanual.png', url: '/tabs/schedule-list' },
  ];

  private lists?: Promise<void>;
  /** At the classroom details: nobody is sent there again, however late it is known what was missing before. */
  private wasThere = false;

  ionViewWillEnter() {
    this.apiService.setbaselinedataassessed_typeid('1');
    this.apiService.getAppsetting();
    this.checkLocalStorage();
    const lists = this.apiService.getClassRoomDetails(
      this.wasThere ? undefined : () => this.isInView() && this.lists === lists,
    );
    this.lists = lists;
  }

  ionViewWillLeave() {
    this.wasThere ||= this.router.url.startsWith('/tabs/classroom-details');
  }

  protected async sync() {
    await this.checkLocalStorage();
    if (this.network.isOnline() && this.remainguserdata()) {
      this.alertService.refused(undefined, 'Some results could not be sent. Please try again later');
    }
  }

  private async checkLocalStorage() {
    this.queue.count();
    await this.network.initializeNetworkEvents();
    if (!this.network.isOnline()) {
      this.alertService.warning('Offline');
      return;
    }
    await this.queue.sendAll();
  }

  private readonly openClassroomDetails = oneAtATime(async () => {
    await this.lists; // being built, they would still lose what the page marks in them
    const settings = await this.files.classroom();
    if (!this.isInView()) return; // it took long, and the teacher went on
    if (settings) await this.nav.navigateForward('/tabs/classroom-details');
    else await this.apiService.JsonAlertConfirmExit('Please update class room details', this.isInView);
  });
}

const entry = (name: string, id: string | number, url: string, image = 'formative.png'): MenuLine => ({
  name,
  image,
  url,
  query: { id, pageid: 1 },
});
