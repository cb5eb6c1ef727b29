import { formatDate } from '@angular/common';
import { Component, computed, input, signal } from '@angular/core';
import { IONIC } from './ionic';
import { ValueControl } from './value-control';

/** How the calendar looks, how many characters of its answer the form keeps, and how they show. */
const KINDS = {
  date: { presentation: 'date', kept: 10, show: dayFirst },
  month: { presentation: 'month-year', kept: 7, show: dayFirst },
  'date-time': {
    presentation: 'date-time',
    kept: 19,
    show: (value: string) => formatDate(value, 'dd/MM/yyyy hh:mm a', 'en'),
  },
  time: { presentation: 'time', kept: 19, show: (value: string) => formatDate(value, 'hh:mm a', 'en') },
} as const;

/** From 2025-03-04 to 04/03/2025, and from 2025-03 to 03/2025. */
function dayFirst(value: string, separator: string): string {
  return value.split('-').reverse().join(separator);
}

function today(min = '', max = '9999'): string {
  const now = formatDate(new Date(), "yyyy-MM-dd'T'HH:mm:ss", 'en');
  if (now < min) return min;
  return now.slice(0, max.length) > max ? max : now;
}

/** A day as "yyyy-MM-dd", a month as "yyyy-MM", or a time, of today or any day, as "yyyy-MM-ddTHH:mm:ss". */
@Component({
  selector: 'app-date',
  imports: [IONIC],
  template: `
    <button
      type="button"
      class="app-control"
      aria-haspopup="dialog"
      [attr.aria-label]="(label?.() ?? placeholder()) + ', ' + text()"
      [disabled]="disabled()"
      (click)="isOpen.set(true)"
    >
      <span [class.app-placeholder]="!value()">{{ text() }}</span>
      <ion-icon [name]="kind() === 'time' ? 'time' : 'calendar'" />
    </button>
    @if (isOpen()) {
      <ion-modal
        class="app-date-modal"
        [attr.aria-label]="label?.() ?? placeholder()"
        [isOpen]="true"
        (didDismiss)="closed()"
      >
        <ng-template>
          <ion-datetime
            #calendar
            [presentation]="way().presentation"
            [preferWheel]="!!from()"
            [locale]="from() ? 'en-GB' : undefined"
            [value]="start()"
            [min]="min()"
            [max]="max()"
            (ionChange)="take($event.detail.value)"
          >
            <ion-buttons slot="buttons">
              <ion-button color="primary" (click)="calendar.cancel(true)">Cancel</ion-button>
              <ion-button color="primary" (click)="calendar.confirm(true)">Ok</ion-button>
            </ion-buttons>
          </ion-datetime>
        </ng-template>
      </ion-modal>
    }
  `,
})
export class DateComponent extends ValueControl<string> {
  readonly kind = input<keyof typeof KINDS>('date');
  readonly placeholder = input('Select Date');
  readonly separator = input('/');
  readonly min = input<string>();
  readonly max = input<string>();
  /** For a day long ago, such as a birthday: wheels in place of the calendar, which begin here. */
  readonly from = input<string>();

  protected readonly isOpen = signal(false);
  protected readonly way = computed(() => KINDS[this.kind()]);
  protected readonly text = computed(() => {
    const { kept, show } = this.way();
    const value = this.value();
    return value ? show(value.slice(0, kept), this.separator()) : this.placeholder();
  });

  /** What the calendar opens with: the value or, as far as it is allowed, today. */
  protected readonly start = computed(() =>
    this.isOpen() ? this.value() || this.from() || today(this.min(), this.max()) : undefined,
  );

  protected take(value: string | string[] | null | undefined) {
    if (typeof value === 'string') this.change(value.slice(0, this.way().kept));
  }

  protected closed() {
    this.isOpen.set(false);
    this.touched();
  }
}
