import { Component, inject, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { MappedVolunteer } from '../../core/api/volunteer';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { inSteps } from '../../core/ui/in-steps';
import { keepListPlace } from '../../core/ui/list-place';
import { onLateSave } from '../../core/ui/on-late-save';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { noBackButton } from '../../core/ui/no-back-button';
import { VolunteerTableComponent } from '../volunteer-table.component';
import { CentreRubricComponent } from './centre-rubric.component';

/** The volunteers whose work a teacher evaluates. */
@Component({
  selector: 'app-volunteer-performance-rubic',
  imports: [UI, VolunteerTableComponent, CentreRubricComponent],
  template: `
    @if (opened(); as volunteer) {
      <app-centre-rubric [opened]="volunteer" [position]="position()" (left)="leave($event)" />
    } @else {
      <app-page heading="HVB Center Evaluation" backTo="/tabs/hvb-center-dashboard">
        <app-saved [of]="list">
          <app-volunteer-table
            search="VolName"
            head="Completion Status"
            [rows]="drawn()"
            [all]="volunteers()"
            (picked)="opened.set($event)"
          >
            <ng-template let-volunteer>
              @if (isOpen(volunteer)) {
                <ion-button fill="clear" [attr.aria-label]="'Edit ' + volunteer.VolName">
                  <ion-icon slot="icon-only" name="chevron-forward" />
                </ion-button>
              } @else if (isCompleted(volunteer)) {
                <ion-button color="success" [attr.aria-label]="'View ' + volunteer.VolName">
                  <ion-icon slot="icon-only" name="checkmark" />
                </ion-button>
              }
            </ng-template>
          </app-volunteer-table>
        </app-saved>
      </app-page>
    }
  `,
})
export default class VolunteerPerformanceRubicPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);

  protected readonly volunteers = signal<readonly MappedVolunteer[]>([]);
  protected readonly drawn = inSteps(this.volunteers);
  protected readonly opened = signal<MappedVolunteer | undefined>(undefined);
  protected readonly position = signal<Position | undefined>(undefined);

  protected readonly isOpen = ({ Tc_Status }: MappedVolunteer) => sameCode(Tc_Status, 1) || sameCode(Tc_Status, 3);
  protected readonly isCompleted = ({ Tc_Status }: MappedVolunteer) => sameCode(Tc_Status, 2);

  protected readonly list = new SavedRecord(
    () => this.ulorService.HvbVolunMapListByBlk({ TchrId: this.session.teacher_id() ?? '' }),
    (answer) => {
      if (answer.dataStatus) this.volunteers.set(rowsOf(answer));
      else this.alertService.refused(answer);
    },
  );

  constructor() {
    noBackButton();
    keepListPlace(() => !this.opened() && this.list.isKnown());
    onLateSave(() => this.list.read());
    inject(PositionService)
      .current({ isExtra: true, isPrecise: false })
      .then((position) => this.position.set(position));
  }

  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => this.leave(true),
  );

  /** The list is read anew once an evaluation was submitted, by this phone or another one. */
  protected leave(hasChanged: boolean) {
    this.opened.set(undefined);
    if (hasChanged) void this.list.read();
  }
}
