import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { NavigateService } from '../../core/feedback/navigate.service';
import { sameCode } from '../../core/http/envelope';
import { JsonService } from '../../core/school/json.service';
import { PeSchoolsService } from '../../core/school/pe-schools.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { SchoolDayService } from '../school-day.service';
import { LocalListsService } from './local-lists.service';

interface Card {
  label: string;
  /** Gives true once the list is on the device. */
  sync: () => Promise<boolean>;
  view?: () => unknown;
  /** A tap anywhere on the card counts. */
  whole?: boolean;
}

/** Where the lists are fetched that other pages work with, also without network. */
@Component({
  selector: 'app-sync-settings',
  imports: [UI],
  providers: [LocalListsService],
  templateUrl: './sync-settings.page.html',
  styleUrl: './sync-settings.page.css',
})
export default class SyncSettingsPage {
  private readonly lists = inject(LocalListsService);
  private readonly peSchools = inject(PeSchoolsService);
  private readonly schoolDay = inject(SchoolDayService);
  private readonly jsonService = inject(JsonService);
  private readonly session = inject(UserSessionService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly navigate = inject(NavigateService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  /** What was fetched since the page was opened. */
  protected readonly done = signal<readonly string[]>([]);

  constructor() {
    inject(PositionService).current({ isExtra: true });
  }

  protected readonly run = (card: Card) => async () => {
    if (!this.network.isThere()) return;
    if (await card.sync()) this.done.update((labels) => [...labels, card.label]);
  };

  private readonly syncSchool = async () => {
    const answer = await this.lists.schoolInformation();
    if (answer?.dataStatus) this.alertService.success('School Information Stored Locally');
    else this.alertService.refused(answer);
    return !!answer?.dataStatus;
  };

  private readonly syncStatus = async () => {
    const status = await this.schoolDay.refresh();
    if (status === 'undeclared' && this.isInView()) await this.navigate.dashboard();
    return status === 'stored';
  };

  private readonly syncStaff = async () => {
    const answers = await this.lists.staff();
    const missing = answers.filter((answer) => !answer?.dataStatus);
    if (missing.length < answers.length) this.alertService.success('Staff List Stored Locally');
    if (missing.length || !answers.length) this.alertService.refused(missing.find((answer) => answer));
    return answers.length > 0 && !missing.length;
  };

  private readonly syncRoster = async () => {
    const isStored = await this.jsonService.onClassStudentStaffList();
    if (!isStored) this.alertService.refused(undefined);
    return isStored === true;
  };

  /** Physical-education teachers go on to their schools, which are fetched once after each login. */
  private readonly onPET = async () => {
    const { areThere, fetched } = await this.peSchools.have();
    if (!areThere) {
      this.alertService.refused(fetched && { message: 'No Data Found' });
      return false;
    }
    if (fetched?.sections) this.alertService.success('PET Class List Stored Locally');
    if (fetched?.schools) this.alertService.success('PET School List Stored Locally');
    if (this.isInView()) await this.nav.navigateForward('/tabs/sync-petschoollist');
    return true;
  };

  protected readonly cards = this.cardsFor(this.session.isSchoolLogin(), !sameCode(this.session.school_type_id(), 3));

  private cardsFor(isSchool: boolean, hasLists: boolean): Card[] {
    const view = () => this.navigate.schoolinfo();
    const cards: [boolean, Card][] = [
      [isSchool, { label: 'School Information', sync: this.syncSchool, view }],
      [hasLists, { label: "Today's Status", sync: this.syncStatus }],
      [isSchool && hasLists, { label: 'Staff List', sync: this.syncStaff }],
      [hasLists, { label: 'Student List', sync: this.syncRoster, whole: true }],
      [true, { label: 'PET Student List', sync: this.onPET, whole: true }],
    ];
    return cards.flatMap(([isShown, card]) => (isShown ? [card] : []));
  }
}
