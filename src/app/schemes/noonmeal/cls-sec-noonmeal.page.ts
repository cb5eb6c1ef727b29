import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { Code, Row } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { ownSections, staffMember } from '../section-lists';

/** Asks for the class section whose noon meal is to be marked. Back from there its sections show again. */
@Component({
  selector: 'app-cls-sec-noonmeal',
  imports: [UI],
  template: `
    <app-class-section
      asGiven
      backTo="/tabs/dashboard"
      sectionWord="Sec"
      [rows]="rows()"
      [(chosen)]="chosen"
      (picked)="open($event)"
    >
      @if (failed()) {
        <app-retry [run]="load" />
      }
    </app-class-section>
  `,
})
export default class ClsSecNoonmealPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);

  protected readonly chosen = signal<Code>(undefined);
  protected readonly rows = signal<readonly Row[] | undefined>(undefined);
  protected readonly failed = signal(false);

  ionViewWillEnter() {
    return this.load();
  }

  protected readonly load = async () => {
    if (this.session.isSchoolLogin()) return this.rows.set([]);
    const file = await this.ulorService.schoolFile(this.session.school_key_id(), 2);
    this.failed.set(!file);
    this.rows.set(file && ownSections(file, staffMember(file, this.session.teacher_id())));
  };

  protected open(section: Row) {
    const queryParams = { dataCollection: JSON.stringify(section) };
    return this.nav.navigateForward('/tabs/noonmeal-attendance', { queryParams });
  }
}
