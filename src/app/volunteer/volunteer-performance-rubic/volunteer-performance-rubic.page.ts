import { Component, inject, signal, viewChild } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { keepListPlace } from '../../core/ui/list-place';
import { UI } from '../../core/ui/ui';
import { noBackButton } from '../no-back-button';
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
            [rows]="volunteers()"
            (picked)="opened.set($event)"
          >
            <ng-template let-volunteer>
              @if (isOpen(volunteer)) {
                <ion-button fill="clear" aria-label="Edit">
                  <ion-icon slot="icon-only" name="chevron-forward" />
                </ion-button>
              } @else if (isCompleted(volunteer)) {
                <ion-button color="success" aria-label="View">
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

  protected readonly volunteers = signal<readonly Row[]>([]);
  protected readonly opened = signal<Row | undefined>(undefined);
  protected readonly position = signal<Position | undefined>(undefined);
  private readonly rubric = viewChild(CentreRubricComponent);

  protected readonly isOpen = ({ Tc_Status }: Row) => sameCode(Tc_Status, 1) || sameCode(Tc_Status, 3);
  protected readonly isCompleted = ({ Tc_Status }: Row) => sameCode(Tc_Status, 2);

  protected readonly list = new SavedRecord<Code>(
    (teacher) => this.ulorService.HvbVolunMapListByBlk({ TchrId: teacher ?? '' }),
    (answer) => {
      if (answer.dataStatus) this.volunteers.set(rowsOf(answer));
      else this.alertService.refused(answer);
    },
  );

  constructor() {
    noBackButton();
    keepListPlace(() => !this.opened() && this.list.isKnown());
    inject(PositionService)
      .current({ isExtra: true, isPrecise: false })
      .then((position) => this.position.set(position));
  }

  ionViewWillEnter() {
    if (this.rubric()?.isUnsaved) return; // only another page was opened over it
    this.opened.set(undefined);
    return this.list.read(this.session.teacher_id());
  }

  /** The list is read anew once an evaluation was submitted, by this phone or another one. */
  protected leave(hasChanged: boolean) {
    this.opened.set(undefined);
    if (hasChanged) this.list.read(this.session.teacher_id());
  }

  async mayLeave(): Promise<boolean> {
    return this.rubric()?.mayLeave() ?? true;
  }
}
