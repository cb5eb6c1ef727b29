import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { Code, Row } from '../../core/http/envelope';
import { ownRoster, rosterOf } from '../../core/school/roster';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';

/** Leads to the referred pupils of a section that the teacher teaches; a school's own login chooses among all. */
@Component({
  selector: 'app-student-cls-list',
  imports: [UI],
  template: `
    <app-class-section
      backTo="/tabs/health-dashboards"
      sectionWord="Sec"
      [rows]="rows()"
      [retry]="failed() && getJsonValues"
      [(chosen)]="chosen"
      (picked)="secSelected($event)"
    />
  `,
})
export default class StudentClsListPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);

  protected readonly rows = signal<readonly Row[] | undefined>(undefined);
  protected readonly failed = signal(false);
  protected readonly chosen = signal<Code>(undefined);

  ionViewWillEnter() {
    this.chosen.set(undefined);
    this.rows.set(undefined);
    return this.getJsonValues();
  }

  protected readonly getJsonValues = async () => {
    this.failed.set(false);
    const file = await this.ulorService.schoolFile(this.session.school(), 2);
    const roster = file && rosterOf({ studentlist: [] }, file);
    this.failed.set(!roster);
    if (!roster) return;
    const own = this.session.isSchoolLogin() ? roster : ownRoster(roster, this.session.teacher_id());
    this.rows.set(own?.sections ?? []);
  };

  protected secSelected(row: Row) {
    return this.nav.navigateForward(['/tabs/referred-student-list'], {
      queryParams: { classListData: JSON.stringify(row) },
    });
  }
}
