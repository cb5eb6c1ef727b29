import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { VolunteerBankIssue } from '../../core/api/volunteer';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { KeptList } from '../../core/http/kept-list';
import { UserSessionService } from '../../core/session/user-session.service';
import { inSteps } from '../../core/ui/in-steps';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';

/** What the form hands back of a volunteer whose account was verified. */
const CHANGED = [
  'NewAccNo',
  'Coord_Remarks',
  'NewBranch',
  'NewPassbookImg',
  'Coord_verify_status',
  'New_Bank',
  'New_IFSC',
  'Pending_Mths',
  'LastWorkingDate',
  'Center_Working_Status',
];

/** The volunteers of a block whose bank account or incentive has issues. */
@Component({
  selector: 'app-volunteer-bank-edit',
  imports: [UI],
  template: `
    <app-page heading="Volunteers List" backTo="/tabs/hvb-center-dashboard">
      @if (drawn().length) {
        <div class="app-choices">
          @for (volunteer of drawn(); track volunteer.VolunteerID) {
            <app-choice-row (picked)="volunteerEdit(volunteer)">
              <small>ID : {{ volunteer.VolunteerID }}</small>
              {{ volunteer.VolunteerName }}
              <small>
                PH : {{ volunteer.MblNmbr }} |
                @if (sameCode(volunteer.Center_Working_Status, 1)) {
                  <b data-mark="green">Working</b>
                } @else {
                  <b data-mark="red">Discontinue</b>
                }
                @if (sameCode(volunteer.Coord_verify_status, 2)) {
                  |
                  <b data-mark="green">Completed</b>
                }
              </small>
            </app-choice-row>
          }
        </div>
      } @else {
        <app-saved [of]="list.record"><p class="app-empty">No Data Found</p></app-saved>
      }
    </app-page>
  `,
  styles: `
    small {
      display: block;
      font-size: 0.8125rem;
      font-weight: 400;
      color: var(--app-muted);
    }
  `,
})
export default class VolunteerBankEditPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);

  /** From the form: what it held, as JSON text. */
  readonly data = input<string>();
  private taken?: string;
  protected readonly list = new KeptList(
    ([block]: [block: Code]) => this.ulorService.HvbBankAndSalaryIssueDet(block),
    (answer) => {
      if (answer.dataStatus) return rowsOf(answer);
      this.alertService.warning(answer.message || 'No Data Found');
      return undefined;
    },
    'Error Getting Volunteers List',
  );
  protected readonly drawn = inSteps(this.list.rows);
  protected readonly sameCode = sameCode;

  constructor() {
    onLateSave(() => this.read());
  }

  ionViewWillEnter() {
    const data = this.data();
    const isNew = data !== this.taken; // the phone's back button brings nothing
    this.taken = data;
    if (data && isNew && this.list.record.isKnown()) this.take(JSON.parse(data));
    else void this.read();
  }

  private read = () => this.list.read(this.session.block_id());

  private take({ change, ...values }: Row) {
    if (!change) return;
    const changed = Object.fromEntries(CHANGED.map((name) => [name, values[name]]));
    const Initial_PassbookImg = values['NewPassbookImg'];
    this.list.enter((rows) =>
      rows.map((row) =>
        sameCode(row.VolunteerID, values['VolunteerID']) ? { ...row, ...changed, Initial_PassbookImg } : row,
      ),
    );
  }

  protected volunteerEdit(volunteer: VolunteerBankIssue) {
    const queryParams = { data: JSON.stringify(volunteer) };
    return this.nav.navigateForward(['/tabs/volunteer-bank-form'], { queryParams });
  }
}
