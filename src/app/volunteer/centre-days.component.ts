/*
 * Draws one card for each row it is given, with the place in the list, the day, the counts and the
 * photo. The counts appear only when TotPresent is not undefined, so a day with 0 pupils still
 * shows its 0. The host element has the role of a list, because the items stand directly in it.
 */
import { Component, input } from '@angular/core';
import { Row } from '../core/http/envelope';
import { dayText } from '../core/ui/day';
import { CentrePhotoComponent } from './centre-photo.component';

/** A centre day by day: its photo, and how many pupils were there. */
@Component({
  selector: 'app-centre-days',
  imports: [CentrePhotoComponent],
  template: `
    @for (day of days(); track $index) {
      <li>
        <div>
          <span class="place">{{ $index + 1 }}</span>
          <strong>{{ dayText(day['HvbDate']) }}</strong>
          @if (day['TotPresent'] !== undefined) {
            <span>
              Pre-
              <b data-mark="green">{{ day['TotPresent'] }}</b>
            </span>
            <span>
              Abs-
              <b data-mark="red">{{ day['TotAbs'] }}</b>
            </span>
          }
        </div>
        <app-centre-photo [name]="day['ContentNameS3']" [about]="dayText(day['HvbDate'])" />
      </li>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
      padding: 0 12px;
      list-style: none;
    }
    li {
      overflow: hidden;
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    div {
      display: flex;
      flex-wrap: wrap;
      gap: 4px 12px;
      align-items: center;
      min-height: 48px;
      padding: 8px 12px;
    }
    strong {
      flex: 1;
      font-weight: 500;
      white-space: nowrap;
    }
    .place {
      display: grid;
      place-items: center;
      min-width: 28px;
      height: 28px;
      font-size: 0.875rem;
      font-weight: 600;
      color: var(--ion-color-primary);
      background: var(--app-tint);
      border-radius: 14px;
    }
  `,
  host: { role: 'list' },
})
export class CentreDaysComponent {
  /**
   * Shown in the order given, since nothing is sorted here. Cards are tracked by index, so a new
   * list reuses them and only their inputs change.
   */
  readonly days = input.required<readonly Row[]>();
  /**
   * A template reaches only members of its class, so the imported function is repeated as a field.
   */
  protected readonly dayText = dayText;
}
