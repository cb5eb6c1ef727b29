import { Component, effect, inject, input, resource, signal } from '@angular/core';
import type { PupilSchemeStatus } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { AcademicYearService } from '../../core/school/academic-year.service';
import { UI } from '../../core/ui/ui';
import { NOON_MEAL, SectionContext, statusQuery } from './scheme-list';

const WORDS: Record<string, string> = {
  delivered: 'YES',
  alloted: 'NO',
  not_received: 'NR - Stock Not Received',
  long_absent: 'LA - Long Absent',
  not_applicable: 'NA - Not Applicable',
};

/** The noon meals of a class section as they were recorded. They can't be changed any more. */
@Component({
  selector: 'app-noon-meal-status',
  imports: [UI],
  template: `
    <app-saved [of]="saved">
      @if (rows().length) {
        <p class="app-note">{{ year.value() }}</p>
        <table class="app-table">
          <thead>
            <tr>
              <th>NAME &amp; ULOR ID</th>
              <th>Status</th>
            </tr>
          </thead>
          <tbody>
            @for (row of rows(); track $index) {
              <tr app-pupil [name]="row.name" [number]="row.ULORId">
                <td>{{ words['' + row.status] ?? 'Select Status' }}</td>
              </tr>
            }
          </tbody>
        </table>
        <p class="app-note">
          <b>Note:</b>
          As per the instructions of PNV and PNW, the Noon Meal Status data has been frozen as on 05.03.2026. Further
          changes or updates to the Noon Meal Status are not permitted.
        </p>
      } @else {
        <p class="app-empty">No Data Found</p>
      }
    </app-saved>
  `,
  styles: `
    .app-table {
      margin-top: 12px;
    }
    b {
      color: var(--ion-color-danger);
    }
    .app-note:last-child {
      padding-bottom: 20px;
    }
  `,
})
export class NoonMealStatusComponent {
  private readonly ulorService = inject(UlorService);
  private readonly academicYear = inject(AcademicYearService);

  readonly context = input.required<SectionContext>();
  protected readonly words = WORDS;
  protected readonly year = resource({ loader: () => this.academicYear.current() });
  protected readonly rows = signal<readonly PupilSchemeStatus[]>([]);
  protected readonly saved = new SavedRecord<SectionContext, ResponseEnvelope<PupilSchemeStatus[]>>(
    (context) => this.ulorService.SchemeByStudList(statusQuery(NOON_MEAL, context)),
    (answer) => this.rows.set(rowsOf(answer)),
  );

  /** At every entry of the page. */
  protected readonly reading = effect(() => void this.saved.read(this.context()));
}
