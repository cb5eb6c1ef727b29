import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { rowsOf } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { inSteps } from '../../core/ui/in-steps';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { matrixAddress } from '../matrix-address';
import { knownVisits } from '../sent-visits.service';
import { ListedVisit, VisitListComponent } from '../visit-list.component';

/** The visits made with the older form. */
@Component({
  selector: 'app-my-inspections',
  imports: [UI, VisitListComponent],
  template: `
    <app-page heading="HVB Center Support Details" backTo="/tabs/dashboard">
      <app-saved [of]="list">
        @if (visits()) {
          <app-visit-list [visits]="drawn()" (picked)="open($event)" />
        }
      </app-saved>
    </app-page>
  `,
})
export default class MyInspectionsPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);

  /** Nothing until the server has told. */
  protected readonly visits = signal<readonly ListedVisit[] | undefined>(undefined);

  protected readonly drawn = inSteps(() => this.visits() ?? []);

  protected readonly list = new SavedRecord(
    () => this.ulorService.getMyInspectionList(this.session.ulor_user_id()),
    (answer) => {
      const known = knownVisits(answer);
      if (!known) return this.alertService.refused(answer); // what is there stays
      this.visits.set(
        rowsOf(known).map((row) => ({
          day: row.InspDate,
          name: row.VolName,
          phone: row.VolPhoneNo,
          district: row.VolDistName,
          data: row.resultData,
        })),
      );
    },
  );

  constructor() {
    onLateSave(this.list.again);
  }

  ionViewWillEnter() {
    return this.list.read();
  }

  protected open({ data, name }: ListedVisit) {
    const visit = { details: 'inspection', data: JSON.stringify(data), pageid: 1, volunteerName: name };
    return this.nav.navigateForward(matrixAddress('/tabs/teacher/volunteer-inspection', visit));
  }
}
