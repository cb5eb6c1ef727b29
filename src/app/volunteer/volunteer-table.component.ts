import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, contentChild, input, output, TemplateRef } from '@angular/core';
import { TeachersVolunteer } from '../core/api/volunteer';
import { Code, sameCode } from '../core/http/envelope';
import { PickerComponent } from '../core/ui/picker.component';

export interface Badge {
  text: string;
  isLight?: boolean;
}

const SEARCHES = {
  VolId: 'Search by volunteer id',
  VolName: 'Search by volunteer name',
};

/** A teacher's volunteers. A tap picks one; the template gives the last cell of a row. */
@Component({
  selector: 'app-volunteer-table',
  imports: [NgTemplateOutlet, PickerComponent],
  template: `
    @if (rows().length) {
      @if (search(); as field) {
        <app-picker
          #finder
          class="app-inset"
          codes
          [placeholder]="searches[field]"
          [options]="options()"
          (changed)="finder.writeValue(''); find($event)"
        />
      }
      <table class="app-table">
        <thead>
          <tr>
            <th>#</th>
            <th>Vol Id</th>
            <th>Volunteer Name</th>
            <th class="last">{{ head() }}</th>
          </tr>
        </thead>
        <tbody>
          @for (row of rows(); track $index) {
            <tr (click)="picked.emit(row)">
              <td class="place">{{ $index + 1 }}</td>
              <td class="id">{{ row.VolId }}</td>
              <td class="name">
                {{ row.VolName }}
                @for (badge of badgesOf()(row); track $index) {
                  <span [class.light]="badge.isLight">{{ badge.text }}</span>
                }
              </td>
              <td class="last">
                <ng-container [ngTemplateOutlet]="last()" [ngTemplateOutletContext]="{ $implicit: row }" />
              </td>
            </tr>
          }
        </tbody>
      </table>
    } @else {
      <p class="app-empty">No Data Found</p>
    }
  `,
  styles: `
    table {
      margin-top: 12px;
    }
    tbody tr {
      cursor: pointer;
    }
    .last {
      width: 76px;
      text-align: center;
    }
    td.id {
      font-size: 0.875rem;
    }
    span {
      display: inline-block;
      padding: 1px 8px;
      margin: 3px 2px 0 0;
      font-size: 0.75rem;
      font-weight: 600;
      color: #fff;
      background: var(--ion-color-success);
      border-radius: 9px;
    }
    /* Room for the longest part of a name. */
    @media (width <= 350px) {
      .last {
        width: 62px;
      }
      .app-table td.name {
        font-size: 0.875rem;
      }
    }
    .light {
      color: #10334c;
      background: rgb(107 184 230);
    }
  `,
})
export class VolunteerTableComponent<T extends TeachersVolunteer> {
  readonly rows = input.required<readonly T[]>();
  /** Whom the search offers: of a long list only some rows may be drawn yet. */
  readonly all = input<readonly T[]>([]);
  /** Heads the last column. */
  readonly head = input.required<string>();
  /** What a volunteer can be looked for by. */
  readonly search = input<keyof typeof SEARCHES>();
  readonly badgesOf = input<(row: T) => Badge[]>(() => []);
  readonly picked = output<T>();

  protected readonly last = contentChild.required<TemplateRef<{ $implicit: T }>>(TemplateRef);
  protected readonly searches = SEARCHES;
  protected readonly options = computed(() =>
    this.all().map(({ VolId, VolName }) => ({
      value: VolId,
      label: this.search() === 'VolId' ? String(VolId) : `${VolName} (${VolId})`, // two may have one name
    })),
  );

  protected find(id: Code) {
    this.picked.emit(this.all().find(({ VolId }) => sameCode(VolId, id))!);
  }
}
