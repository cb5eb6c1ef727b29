import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { Code, Row, rowsWithin, sameCode } from '../../core/http/envelope';
import { taughtBy } from '../../core/school/roster';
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
    this.failed.set(!file);
    if (!file) return;
    const [sections, ...staff] = ['classlist', 'teacherlist', 'non_teaching_staff_list'].map((list) =>
      rowsWithin(file[list]),
    );
    const own = staff.flat().find((row) => sameCode(row['teacher_id'], this.session.teacher_id()));
    if (this.session.isSchoolLogin()) this.rows.set(sections);
    else this.rows.set(own ? taughtBy(own, sections) : []);
  };

  protected secSelected(row: Row) {
    return this.nav.navigateForward(['/tabs/referred-student-list'], {
      queryParams: { classListData: JSON.stringify(row) },
    });
  }
}
