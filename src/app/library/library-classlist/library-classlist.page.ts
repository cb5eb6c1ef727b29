import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AwsService } from '../../core/api/aws.service';
import { Code, Row } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';

/** The class sections that the teacher takes, each with its library. Back from there the sections of the class show again. */
@Component({
  selector: 'app-library-classlist',
  imports: [UI],
  template: `
    <app-class-section
      asGiven
      heading="Class List"
      backTo="/tabs/dashboard"
      [rows]="rows()"
      [retry]="failed() && load"
      [(chosen)]="chosen"
      (picked)="open($event)"
    >
      <p>
        School Name
        <b>{{ school }}</b>
      </p>
    </app-class-section>
  `,
})
export default class LibraryClasslistPage {
  private readonly awsService = inject(AwsService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);

  protected readonly school = this.session.school_name();
  protected readonly chosen = signal<Code>(undefined);
  protected readonly rows = signal<readonly Row[] | undefined>(undefined);
  protected readonly failed = signal(false);

  ionViewWillEnter() {
    return this.load();
  }

  protected readonly load = async () => {
    const rows = await this.awsService.getClassList(1, this.session.teacher_id());
    this.failed.set(!rows);
    if (rows) this.rows.set(Array.isArray(rows) ? rows : []);
  };

  protected open({ ClsID, Sectn }: Row) {
    const queryParams = { SchlD: this.session.school(), ClsID, Sectn, session: 1 };
    return this.nav.navigateForward(['/library-tabs/new-dashboard'], { queryParams });
  }
}
