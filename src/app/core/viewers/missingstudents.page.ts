import { Component, input } from '@angular/core';
import { Code } from '../http/envelope';
import { DialogComponent } from '../ui/dialog.component';

/** A class section, with how many pupils it has and how many of them are in a group. */
export interface SectionCount {
  class_studying_id: Code;
  class_section: Code;
  totalstudCount: Code;
  studCount: Code;
}

const ROMAN: Record<number, string> = { 6: 'VI', 7: 'VII', 8: 'VIII' };

@Component({
  selector: 'app-missingstudents',
  imports: [DialogComponent],
  template: `
    <app-dialog heading="Missing Student List">
      <table class="app-table">
        <thead>
          <tr>
            <th>Class</th>
            <th>Section</th>
            <th>Count</th>
          </tr>
        </thead>
        <tbody>
          @for (row of data(); track $index) {
            <tr>
              <td>{{ roman(row.class_studying_id) }}</td>
              <td>{{ row.class_section }}</td>
              <td>{{ missing(row) }}</td>
            </tr>
          }
        </tbody>
      </table>
      @if (!data()?.length) {
        <p class="app-empty">No Data Found</p>
      }
    </app-dialog>
  `,
  styles: `
    table {
      margin-top: 12px;
    }
  `,
})
export default class MissingStudentsPage {
  readonly data = input<readonly SectionCount[]>();

  protected readonly roman = (cls: Code) => ROMAN[whole(cls)] ?? 'IX';
  protected readonly missing = (row: SectionCount) => whole(row.totalstudCount) - whole(row.studCount);
}

const whole = (count: Code) => parseInt(String(count), 10);
