import { Component, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { ClassSectionsService } from './class-sections.service';

/** Hands a class section to the page that its caller names. */
@Component({
  selector: 'app-common-classlist',
  imports: [UI],
  template: `
    <app-class-section
      heading="Class List"
      backTo="/tabs/dashboard"
      [rows]="rows()"
      [(chosen)]="chosen"
      (picked)="open($event)"
    >
      <p>
        School Name
        <b>{{ school }}</b>
      </p>
      @if (failed()) {
        <app-retry [run]="load" />
      }
    </app-class-section>
  `,
})
export default class CommonClasslistPage {
  private readonly sections = inject(ClassSectionsService);
  private readonly nav = inject(NavController);

  /** 1 keeps the class that was chosen before. */
  readonly Id = input<string>();
  /** Which page a section opens. */
  readonly page = input<string>();

  protected readonly school = inject(UserSessionService).school_name();
  protected readonly chosen = signal<Code>(undefined);
  protected readonly rows = signal<readonly Row[] | undefined>(undefined);
  protected readonly failed = signal(false);

  ionViewWillEnter() {
    if (!sameCode(this.Id(), 1)) this.chosen.set(undefined);
    return this.load();
  }

  protected readonly load = async () => {
    const rows = await this.sections.find();
    this.rows.set(rows);
    this.failed.set(!rows);
  };

  protected open({ SchlD, ClsID, Sectn }: Row) {
    if (sameCode(this.page(), 4)) return this.nav.navigateForward('/tabs/qty-track');
    if (sameCode(this.page(), 1)) {
      return this.nav.navigateForward('/library-tabs/new-dashboard', {
        queryParams: { SchlD, ClsID, Sectn, session: 1 },
      });
    }
    const data = JSON.stringify({ schoolid: SchlD, class: ClsID, section: Sectn, session: 1, id: 1 });
    return this.nav.navigateForward('/tabs/health-studentlist', { queryParams: { data } });
  }
}
