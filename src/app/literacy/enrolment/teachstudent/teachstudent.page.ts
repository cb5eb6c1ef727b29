import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { EnrollmentService } from '../../../core/api/enrollment.service';
import { Code, Row, rowsWithin, sameCode } from '../../../core/http/envelope';
import { KeptList } from '../../../core/http/kept-list';
import { distinctNames } from '../../../core/school/namesakes';
import { UI } from '../../../core/ui/ui';
import { GENDERS } from '../../common/lists';
import { inSteps } from '../../../core/ui/in-steps';
import { onLateSave } from '../../../core/ui/on-late-save';
import { onOpened } from '../../../core/ui/on-opened';
import { addressOf, tableSet } from '../table-set';
import { TableSetComponent } from '../table-set.component';

const LISTS = [
  {
    page: 1,
    heading: 'Learner Name',
    records: 'students_non_formal',
    name: 'StudNam',
    phone: 'Mobile',
    form: 'student',
  },
  {
    page: 2,
    heading: 'Teacher Name',
    records: 'teacher_volunteers',
    name: 'TeachNam',
    phone: 'MblNo',
    form: 'volunteer',
  },
];

/** The learners or the volunteer teachers of a literacy centre. */
@Component({
  selector: 'app-teachstudentlist',
  imports: [UI, TableSetComponent],
  template: `
    <app-table-set [pageActive]="pageActive()">
      <app-page [heading]="school() || 'School'" [backTo]="back()">
        @if (list(); as list) {
          @if (drawn().length) {
            <table class="app-table fixed">
              <thead>
                <tr>
                  <th>#</th>
                  <th>{{ list.heading }}</th>
                  <th>Gender</th>
                  <th>Call</th>
                </tr>
              </thead>
              <tbody>
                @for (row of drawn(); track $index; let n = $index) {
                  <tr>
                    <td class="place">{{ n + 1 }}</td>
                    <td class="name">
                      <button type="button" (click)="open(row)">{{ nameOf(row) }}</button>
                    </td>
                    <td class="gender">{{ genderOf(row) }}</td>
                    <td>
                      @if (row[list.phone]) {
                        <ion-button
                          fill="clear"
                          [attr.aria-label]="'Call ' + nameOf(row)"
                          [href]="'tel:' + row[list.phone]"
                        >
                          <ion-icon slot="icon-only" name="call" />
                        </ion-button>
                      }
                    </td>
                  </tr>
                }
              </tbody>
            </table>
          } @else {
            <app-saved [of]="people.record"><p class="app-empty">No Data Found</p></app-saved>
          }
        }
      </app-page>
    </app-table-set>
  `,
  styles: `
    .app-table {
      margin-top: 12px;
    }
    td button {
      min-height: 44px;
      padding: 0;
      font-size: inherit;
      font-weight: 500;
      line-height: 1.35;
      color: inherit;
      text-align: start;
      text-decoration: underline;
      background: none;
    }
    /* So that long names aren't broken within a word. */
    td.name {
      font-size: min(0.9375rem, 3.9vw);
    }
    :is(th, td):first-child {
      padding-inline: 8px 2px;
    }
    :is(th, td):nth-child(3) {
      padding-inline: 2px;
    }
    .gender {
      width: 1%;
      font-size: min(0.8125rem, 3.6vw);
    }
    :is(th, td):last-child {
      width: 52px;
      padding-inline: 0;
    }
    ion-button {
      margin: 0;
      color: inherit;
      --color: currentcolor;
    }
  `,
})
export default class TeachstudentlistPage {
  private readonly service = inject(EnrollmentService);
  private readonly nav = inject(NavController);

  readonly page = input<string>();
  readonly schoolId = input<string>();
  readonly school = input<string>();
  readonly pageActive = input<string>();
  protected readonly list = computed(() => LISTS.find(({ page }) => sameCode(page, this.page())));
  protected readonly back = computed(() => addressOf('/tabs/summary', { pageActive: this.pageActive() }));

  protected readonly people = new KeptList<[page: number, schoolId: Code, pageActive: Code]>(
    ([page, schoolId, pageActive]) => {
      const { learner, volunteer } = tableSet(pageActive);
      if (page === 1) return this.service.getStudentList(schoolId, volunteer, learner);
      return this.service.getVolunteerList(schoolId, volunteer);
    },
    ({ dataStatus, result }, [page]) => (dataStatus ? rowsWithin(result?.[LISTS[page - 1].records]) : undefined),
  );

  protected readonly drawn = inSteps(this.people.rows, () => [this.page(), this.schoolId()].join());

  protected readonly nameOf = distinctNames(this.people.rows, (row) => [
    row[this.list()!.name],
    row[this.list()!.phone],
  ]);

  readonly ionViewWillEnter = onOpened(
    () => ({ list: this.list(), schoolId: this.schoolId(), pageActive: this.pageActive() }),
    ({ list, schoolId, pageActive }) => list && this.people.read(list.page, schoolId, pageActive),
  );

  constructor() {
    onLateSave(this.people.record.again);
  }

  protected genderOf = ({ Gendr }: Row) => GENDERS.find(({ value }) => sameCode(value, Gendr))?.label ?? '';

  protected open({ SchlID, IndxID }: Row) {
    const query = { schoolId: SchlID, page: 1, school: this.school(), index: IndxID, pageActive: this.pageActive() };
    return this.nav.navigateForward(addressOf(`/tabs/${this.list()!.form}`, query));
  }
}
