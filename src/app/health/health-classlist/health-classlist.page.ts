import { Component, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { JsonService } from '../../core/school/json.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { AssignedService } from '../screening/assigned.service';
import { OTHER_CLASSES } from '../screening/pupil-list';

const PRE_PRIMARY = [13, 14, 15];

/** Leads to the pupils of a section: one of the teacher's own or, on the other road, one assigned for screening. */
@Component({
  selector: 'app-health-classlist',
  imports: [UI],
  template: `
    <app-class-section
      heading="Class List"
      backTo="/tabs/health-dashboards"
      asGiven
      [rows]="rows()"
      [retry]="failed() && showAssigned"
      [mayOpen]="isScreened"
      [(chosen)]="chosen"
      (picked)="goToStudentAttendance($event)"
    />
  `,
})
export default class HealthClasslistPage {
  private readonly assigned = inject(AssignedService);
  private readonly jsonService = inject(JsonService);
  private readonly session = inject(UserSessionService);
  private readonly db = inject(SqliteDbService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  /** The tile that began the road. */
  readonly menu = input<string>();
  /** 1 on the way back from the pupils: the sections stay open. */
  readonly Id = input<string>();

  protected readonly rows = signal<Row[] | undefined>(undefined);
  protected readonly failed = signal(false);
  protected readonly chosen = signal<Code>(undefined);

  async ionViewWillEnter() {
    if (!sameCode(this.Id(), 1)) this.chosen.set(undefined);
    this.failed.set(false);
    this.rows.set(undefined);
    if (this.menu() === OTHER_CLASSES && !this.session.isSchoolLogin()) return this.showAssigned();
    const table = this.session.isSchoolLogin() ? 'AllClasslist' : 'Classlist';
    if (this.network.isOnline()) await this.jsonService.listsAreThere();
    if (await this.db.checkDataExistsWithCondition(table, 'SchlD', this.session.school())) {
      return this.show(await this.db.getExistData(table, this.session.ulor_username(), 'UserName'));
    }
    if (!this.isInView()) return; // left while they were loading
    // In this page's place: on the way back it would only lead there again.
    await this.nav.navigateForward('/tabs/attendance/sync-settings', { replaceUrl: true });
  }

  protected readonly showAssigned = async () => {
    const rows = await this.assigned.classes();
    this.failed.set(!rows);
    if (rows) this.show(rows);
    if (rows && !rows.length) this.alertService.error('No Data Found');
  };

  /** The classes stand in the order in which they are stored, the sections of each by their names. */
  private show(rows: readonly Row[]) {
    const classes = Map.groupBy(rows, (row) => row['ClsID']).values();
    this.rows.set([...classes].flatMap((own) => own.toSorted((a, b) => (a['Sectn'] < b['Sectn'] ? -1 : 1))));
  }

  protected readonly isScreened = (classId: Code): boolean => {
    if (!PRE_PRIMARY.includes(Number(classId))) return true;
    this.alertService.error('Invalid Class');
    this.nav.navigateBack('/tabs/health-dashboards');
    return false;
  };

  protected goToStudentAttendance(row: Row) {
    const { ClsID, Sectn } = row;
    const data = {
      schoolid: this.session.school(),
      class: ClsID,
      section: Sectn,
      session: 1,
      id: 1,
      menu: this.menu(),
    };
    return this.nav.navigateForward(['/tabs/health-studentlist'], { queryParams: { data: JSON.stringify(data) } });
  }
}
