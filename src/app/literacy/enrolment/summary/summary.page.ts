import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { EnrollmentCount } from '../../../core/api/literacy';
import { EnrollmentService } from '../../../core/api/enrollment.service';
import { Code, rowsWithin, sameCode } from '../../../core/http/envelope';
import { SavedRecord } from '../../../core/http/saved-record';
import { PickerOption } from '../../../core/ui/picker-dialog.component';
import { UI } from '../../../core/ui/ui';
import { inSteps } from '../../../core/ui/in-steps';
import { onLateSave } from '../../../core/ui/on-late-save';
import { onOpened } from '../../../core/ui/on-opened';
import { optionsOf } from '../enrolment-form';
import { KeptList } from '../../../core/http/kept-list';
import { addressOf, tableSet } from '../table-set';
import { TableSetComponent } from '../table-set.component';

/** How many volunteer teachers and learners each literacy centre has. */
@Component({
  selector: 'app-enrollment-summary',
  imports: [UI, TableSetComponent],
  template: `
    <app-table-set [pageActive]="pageActive()" [title]="isFirst() ? undefined : '#e6b800'">
      <app-page heading="Summary Reports" [backTo]="back()">
        <ion-card>
          <ion-card-content>
            <app-field label="Block">
              <app-picker [ngModel]="block()" [options]="blocks()" (ngModelChange)="choose($event)" />
            </app-field>
            @if (blockList.hasFailed()) {
              <app-retry text="The list could not be loaded." [run]="blockList.again" />
            }
          </ion-card-content>
        </ion-card>
        @if (drawn().length) {
          <table class="app-table fixed">
            <thead>
              <tr>
                <th>School Name</th>
                <th>No of Teachers</th>
                <th>No of Learners</th>
              </tr>
            </thead>
            <tbody>
              @for (row of drawn(); track $index) {
                <tr>
                  <td>{{ row.SchlNam }}</td>
                  <td>
                    <button
                      type="button"
                      [attr.aria-label]="row.TeachCount + ' Teachers, ' + row.SchlNam"
                      (click)="open(row, 2)"
                    >
                      {{ row.TeachCount }}
                    </button>
                  </td>
                  <td>
                    <button
                      type="button"
                      [attr.aria-label]="row.StudCount + ' Learners, ' + row.SchlNam"
                      (click)="open(row, 1)"
                    >
                      {{ row.StudCount }}
                    </button>
                  </td>
                </tr>
              }
            </tbody>
          </table>
        } @else {
          <app-saved [of]="counts.record"><p class="app-empty">No Data Found</p></app-saved>
        }
      </app-page>
    </app-table-set>
  `,
  styles: `
    app-field {
      margin: 0;
    }
    td:first-child {
      font-size: min(1rem, 4.4vw);
    }
    :is(th, td):not(:first-child) {
      width: 1%;
      padding-inline: 4px;
    }
    td button {
      min-width: 48px;
      min-height: 44px;
      font-size: 1.0625rem;
      font-weight: 700;
      color: inherit;
      text-decoration: underline;
      background: none;
    }
  `,
})
export default class EnrollmentSummaryPage {
  private readonly service = inject(EnrollmentService);
  private readonly nav = inject(NavController);

  readonly pageActive = input<string>();
  protected readonly isFirst = computed(() => sameCode(this.pageActive(), 1));
  protected readonly back = computed(() =>
    addressOf('/tabs/enrollment', { summary: 1, pageActive: this.pageActive() }),
  );

  protected readonly block = signal<PickerOption | undefined>(undefined);
  protected readonly blocks = signal<PickerOption[] | undefined>(undefined);
  protected readonly blockList = new SavedRecord(
    () => this.service.getBlock(),
    (answer) => this.blocks.set(optionsOf(answer['blockList'], 'block_name', 'block_id')),
  );

  protected readonly counts = new KeptList(
    ([pageActive]: [pageActive: Code, block: Code]) => {
      const { volunteer, learner } = tableSet(pageActive);
      return this.service.getSchool(volunteer, learner);
    },
    ({ result }, [, block]) => rowsWithin(result).filter(({ BlckID }) => !block || sameCode(BlckID, block)),
  );

  protected readonly drawn = inSteps(this.counts.rows, this.block);

  readonly ionViewWillEnter = onOpened(this.pageActive, (pageActive) => {
    if (!this.blocks()) void this.blockList.read();
    return this.counts.read(pageActive, this.block()?.value);
  });

  constructor() {
    onLateSave(this.counts.record.again);
  }

  protected choose(block: PickerOption) {
    this.block.set(block);
    return this.counts.read(this.pageActive(), block.value);
  }

  protected open({ SchlID, SchlNam }: EnrollmentCount, page: number) {
    const query = { schoolId: SchlID, page, school: SchlNam, pageActive: this.pageActive() };
    return this.nav.navigateForward(addressOf('/tabs/teachstudent', query));
  }
}
