import { Component, effect, inject, input, output } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { BusPassPupil } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { KeptList } from '../../core/http/kept-list';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { BUS_PASS, isApplied, isDelivered, isSettled, SectionContext, statusQuery } from './scheme-list';

/** The pupils of a class section, to apply for their bus passes. */
@Component({
  selector: 'app-bus-pass-list',
  imports: [UI],
  template: `
    @if (rows().length) {
      <table class="app-table">
        <thead>
          <tr>
            <th>NAME &amp; ULOR ID</th>
            <th>APPLY</th>
          </tr>
        </thead>
        <tbody>
          @for (row of rows(); track $index) {
            <tr>
              <td class="name">
                {{ row.name }}
                <small>({{ row.studUlor }})</small>
                @if (isUnwilling(row)) {
                  <small data-mark="red">Not willing</small>
                }
              </td>
              <td class="apply">
                <ion-button
                  expand="block"
                  [color]="isApplied(row) ? 'success' : 'primary'"
                  [fill]="isApplied(row) ? 'solid' : 'outline'"
                  [disabled]="isSettled(row)"
                  [attr.aria-label]="(isApplied(row) ? 'APPLIED ' : 'APPLY ') + row.name"
                  (click)="open(row)"
                >
                  {{ isApplied(row) ? 'APPLIED' : 'APPLY' }}
                </ion-button>
              </td>
            </tr>
          }
        </tbody>
      </table>
    } @else {
      <app-saved [of]="list.record">
        <p class="app-empty">No Data Found</p>
      </app-saved>
    }
  `,
  styles: `
    .app-table {
      margin-top: 12px;
    }
    .apply {
      width: 124px;
    }
    td small[data-mark] {
      color: var(--ion-color-danger);
    }
  `,
})
export class BusPassListComponent {
  private readonly ulorService = inject(UlorService);
  private readonly nav = inject(NavController);

  readonly context = input.required<SectionContext>();
  /** The application of a pupil. */
  readonly opened = output();
  /** It keeps its place while one pupil after the other is applied for. */
  protected readonly list = new KeptList<[SectionContext], ResponseEnvelope<BusPassPupil[]>, BusPassPupil>(
    ([context]) => this.ulorService.BusPassStudList(statusQuery(BUS_PASS, context)),
    (answer) => rowsOf(answer).map((row) => ({ ...row, edit: +isDelivered(row), isEdited: 0 })),
  );
  protected readonly rows = this.list.rows;

  protected readonly isApplied = isApplied;
  protected readonly isUnwilling = (row: BusPassPupil) => sameCode(row.HmNwilSts, 1) && !isApplied(row);
  protected readonly isSettled = isSettled;

  /** At every entry of the page. */
  protected readonly reading = effect(() => void this.list.read(this.context()));

  constructor() {
    onLateSave(() => this.list.read(this.context()));
  }

  protected open(row: BusPassPupil) {
    this.opened.emit();
    return this.nav.navigateForward(['/tabs/application'], { queryParams: { studentdata: JSON.stringify(row) } });
  }
}
