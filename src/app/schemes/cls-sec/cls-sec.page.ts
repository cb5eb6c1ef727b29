import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { ownSections, schoolSections, staffMember, teachesNone, withoutClass } from '../section-lists';

/** Asks for the class section whose schemes are to be seen. */
@Component({
  selector: 'app-cls-sec',
  imports: [UI],
  template: `
    <app-class-section
      asGiven
      backTo="/tabs/dashboard"
      sectionWord="Sec"
      [rows]="rows()"
      [retry]="failed() && load"
      [(chosen)]="chosen"
      (picked)="open($event)"
    />
  `,
})
export default class ClsSecPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  protected readonly chosen = signal<Code>(undefined);
  protected readonly rows = signal<readonly Row[] | undefined>(undefined);
  protected readonly failed = signal(false);

  ionViewWillEnter() {
    this.chosen.set(undefined);
    this.rows.set(undefined);
    return this.load();
  }

  protected readonly load = async () => {
    const school = this.session.schoolKey();
    const file = await this.ulorService.schoolFile(school, 2);
    this.failed.set(!file);
    if (!file) return;
    if (this.session.isSchoolLogin()) return this.rows.set(schoolSections(file));
    const member = staffMember(file, this.session.teacher_id());
    const own = ownSections(file, member);
    const isHead = sameCode(this.session.ulor_usertype(), 8);
    const hasNone = member && !own.length && (isHead || !teachesNone(member));
    if (!hasNone) this.rows.set(own);
    else if (this.isInView()) await this.open(withoutClass(school), true);
  };

  protected open(section: Row, replaceUrl = false) {
    const queryParams = { dataCollection: JSON.stringify(section) };
    return this.nav.navigateForward(['/tabs/scheme'], { queryParams, replaceUrl });
  }
}
