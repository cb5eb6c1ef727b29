import { Component, computed, input, model } from '@angular/core';
import type { Counselling } from '../../core/api/staff';
import { UI } from '../../core/ui/ui';

/** The drop-down of the counsellings that a teacher takes part in. */
@Component({
  selector: 'app-counselling-picker',
  imports: [UI],
  template: `
    <app-field required [label]="label">
      <app-picker placeholder="Select a counselling" [options]="options()" [(ngModel)]="chosen" />
    </app-field>
  `,
  styles: `
    :host {
      display: block;
      padding: 16px 16px 0;
    }
  `,
})
export class CounsellingPickerComponent {
  /** Undefined until they have arrived. */
  readonly counsellings = input.required<readonly Counselling[] | undefined>();
  /** Stays while the list comes anew. */
  readonly chosen = model<Counselling>();

  protected readonly label = 'கலந்தாய்வு (தாங்கள் கலந்துகொள்ள இருக்கும் கலந்தாய்வுகளை தெரிவு செய்யவும்)';
  protected readonly options = computed(() =>
    this.counsellings()?.map((row) => ({ ...row, label: String(row.Title), value: row.CounsellingId })),
  );
}
