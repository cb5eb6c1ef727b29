import { Component, input, output } from '@angular/core';
import { Code } from '../core/http/envelope';
import { dayText } from '../core/ui/day';
import { UI } from '../core/ui/ui';

export interface ListedVisit<Data = unknown> {
  day: Code;
  name: Code;
  phone: Code;
  district: Code;
  data: Data;
}

/** The centre visits that the user has made. */
@Component({
  selector: 'app-visit-list',
  imports: [UI],
  template: `
    <div class="app-choices">
      @for (visit of visits(); track visit) {
        <app-choice-row [note]="whereOf(visit)" (picked)="picked.emit(visit)">
          <small>{{ dayText(visit.day, 'dd/MM/yyyy') }}</small>
          {{ visit.name }}
        </app-choice-row>
      }
    </div>
    @if (!visits().length) {
      <p class="app-empty">
        <img src="assets/images/hvb/my-inspections.svg" alt="" />
        No inspections added yet
      </p>
    }
  `,
  styles: `
    small {
      display: block;
      font-size: 0.8125rem;
      font-weight: 400;
      color: var(--app-muted);
    }
    img {
      display: block;
      width: 72px;
      margin: 0 auto 16px;
    }
  `,
})
export class VisitListComponent<Data> {
  readonly visits = input.required<readonly ListedVisit<Data>[]>();
  readonly picked = output<ListedVisit<Data>>();
  protected readonly dayText = dayText;
  protected readonly whereOf = ({ phone, district }: ListedVisit) =>
    [phone, district].filter(Boolean).join(' \u00a0|\u00a0 ');
}
