import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Row, sameCode } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';
import { OwnSections } from './own-sections';

/** Hands a class section to the page that its caller names. */
@Component({
  selector: 'app-common-classlist',
  imports: [UI],
  template: `
    <app-class-section
      heading="Class List"
      backTo="/tabs/dashboard"
      [rows]="own.rows()"
      [retry]="own.failed() && own.read"
      [(chosen)]="own.chosen"
      (picked)="open($event)"
    >
      <p>
        School Name
        <b>{{ own.school }}</b>
      </p>
    </app-class-section>
  `,
})
export default class CommonClasslistPage {
  private readonly nav = inject(NavController);

  /** 1 keeps the class that was chosen before. */
  readonly Id = input<string>();
  /** Which page a section opens. */
  readonly page = input<string>();

  protected readonly own = new OwnSections();

  ionViewWillEnter() {
    return this.own.enter(this.Id());
  }

  protected open({ SchlD, ClsID, Sectn }: Row) {
    if (sameCode(this.page(), 4)) return this.nav.navigateForward('/tabs/qty-track');
    if (sameCode(this.page(), 1)) {
      return this.nav.navigateForward(['/library-tabs/new-dashboard'], {
        queryParams: { SchlD, ClsID, Sectn, session: 1 },
      });
    }
    const data = JSON.stringify({ schoolid: SchlD, class: ClsID, section: Sectn, session: 1, id: 1 });
    return this.nav.navigateForward(['/tabs/health-studentlist'], { queryParams: { data } });
  }
}
