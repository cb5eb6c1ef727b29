import { Component, ElementRef, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AssessmentFilesService } from '../api/assessment-files.service';
import { UlorService } from '../api/ulor.service';
import { NetworkService } from '../device/network.service';
import { shownOverlays } from '../feedback/overlays';
import { patiently } from '../feedback/patiently';
import { Code, Row, sameCode } from '../http/envelope';
import { AcademicYearService } from '../school/academic-year.service';
import { UserSessionService } from '../session/user-session.service';
import { KeyValueStoreService } from '../storage/key-value-store.service';
import { SqliteDbService } from '../storage/sqlite-db.service';
import { AppVersionCommonComponent } from '../ui/app-version-common.component';
import { isInView } from '../ui/in-view';
import { grantedTiles, MenuTile } from '../ui/tiles.component';
import { UI } from '../ui/ui';
import { ViewerService } from '../viewers/viewer.service';
import { DASHBOARD_TILES } from './dashboard-tiles';
import { Film, FilmsService } from './films.service';
import { ForcedUpdateService } from './forced-update.service';

const PE_TEACHER_TYPES = [37, 38, 39];

@Component({
  selector: 'app-dashboard',
  imports: [UI, AppVersionCommonComponent],
  template: `
    <app-page [heading]="'' + (name() ?? '')">
      <ion-icon start name="person-circle" />
      <app-tiles [tiles]="tiles" />
      <app-app-version-common />
    </app-page>
  `,
})
export default class DashboardPage {
  private readonly ulorService = inject(UlorService);
  private readonly academicYear = inject(AcademicYearService);
  private readonly session = inject(UserSessionService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly store = inject(KeyValueStoreService);
  private readonly network = inject(NetworkService);
  private readonly assessmentFiles = inject(AssessmentFilesService);
  private readonly films = inject(FilmsService);
  private readonly forcedUpdate = inject(ForcedUpdateService);
  private readonly viewer = inject(ViewerService);
  private readonly nav = inject(NavController);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  /** 1 after the login form, 2 when a stored token skipped it. */
  readonly loginid = input<string>();

  protected readonly name = signal<Code>('');
  protected readonly tiles = DASHBOARD_TILES.map((tile): MenuTile => {
    if (tile.menu === 'Sports') return { ...tile, action: () => this.openSports() };
    if (tile.menu === 'View Video') return { ...tile, action: () => this.film && this.films.watch(this.film) };
    return tile;
  });
  private film?: Film;
  /** The film is announced once after a login. */
  private toAnnounce?: boolean;

  constructor() {
    this.sqliteDB.initDatabase();
  }

  async ionViewWillEnter() {
    this.keepAcademicYear();
    this.assessmentFiles.fetchAll();
    this.name.set(this.session.shownName());
    if (!this.session.isSchoolLogin()) this.tokenValues();
    this.forcedUpdate.check(() => isInView(this.element));

    this.toAnnounce ??= sameCode(this.loginid(), 1);
    if (this.toAnnounce) this.film ??= await this.films.fetch();
    const videoGranted = grantedTiles(this.tiles, this.session.mod1()).some((tile) => tile.menu === 'View Video');
    if (videoGranted) this.film ??= await this.films.current();
    if (this.toAnnounce && this.film?.popup_img && this.isSeen()) {
      this.toAnnounce = false;
      this.viewer.announceFilm(this.film.popup_img);
    }
  }

  /** The announcement waits for the next time. */
  async ionViewWillLeave() {
    if (await this.viewer.closeFilm()) this.toAnnounce = true;
  }

  /** On a slow network the user may have gone on to another page, or be asked something, before an answer arrives. */
  private isSeen(): boolean {
    return isInView(this.element) && !shownOverlays().length;
  }

  private async keepAcademicYear() {
    await this.network.initializeNetworkEvents();
    if (this.network.isOnline()) await this.academicYear.current();
  }

  private tokenValues(): Promise<Row | undefined> {
    return this.store.fetchOnce('TokenList', async () => {
      const answer = await this.ulorService.getTknList(this.session.teacher_id());
      return answer?.dataStatus ? (answer.result?.[0] ?? answer.result) : undefined;
    });
  }

  /**
   * Physical-education teachers of one kind of school first answer a questionnaire. On a sports field with hardly any
   * network nobody waits for long to be told.
   */
  private async openSports() {
    const page = (await patiently(this.owesQuestionnaire(), false))
      ? '/tabs/sports-question'
      : '/tabs/sports-dashboard';
    if (this.isSeen()) await this.nav.navigateForward(page);
  }

  private async owesQuestionnaire(): Promise<boolean> {
    if (this.session.isSchoolLogin()) return false;
    const answer = await this.ulorService.getPetTcrList(this.session.teacher_id());
    if (!answer || (answer.dataStatus && answer.result?.length)) return false;
    const schoolType = (await this.tokenValues())?.['school_type_id'];
    return sameCode(schoolType, 1) && PE_TEACHER_TYPES.some((type) => sameCode(type, this.session.teacher_type()));
  }
}
