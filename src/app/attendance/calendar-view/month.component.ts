import { afterNextRender, Component, computed, ElementRef, input, OnDestroy, output, viewChild } from '@angular/core';
import { formatDate } from '@angular/common';
import { IONIC } from '../../core/ui/ionic';

/** A calendar to swipe through, month by month. Whoever comes to another month comes to the same day there. */
@Component({
  selector: 'app-month',
  imports: [IONIC],
  template: `
    <ion-datetime
      #calendar
      presentation="date"
      size="cover"
      locale="en"
      [value]="day()"
      [highlightedDates]="highlighted()"
      (ionChange)="dayChanged.emit(dayIn($event.detail.value))"
    />
  `,
  styles: `
    ion-datetime {
      --background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    ion-datetime::part(month-year-button) {
      font-size: min(1.125rem, 5vw);
      font-weight: 600;
      color: var(--ion-text-color);
    }
    /* On a small phone the days beside each other would overlap. */
    @media (width <= 350px) {
      ion-datetime::part(calendar-day) {
        width: 38px;
        min-width: 38px;
        height: 38px;
      }
    }
  `,
})
export class MonthComponent implements OnDestroy {
  /** As "2026-03-05". */
  readonly day = input.required<string>();
  readonly marked = input.required<readonly string[]>();
  readonly dayChanged = output<string>();

  private readonly calendar = viewChild.required('calendar', { read: ElementRef });
  protected readonly highlighted = computed(() =>
    this.marked().map((date) => ({ date, backgroundColor: '#cdeefb', textColor: '#1d2733' })),
  );

  /** Ionic doesn't tell of another month, but its title shows it: a part that pages may style, and so find. */
  private readonly observer = new MutationObserver(() => {
    const shadow = (this.calendar().nativeElement as HTMLElement).shadowRoot!;
    const month = shadow.querySelector('[part~="month-year-button"]')?.textContent?.trim();
    if (month && month !== formatDate(this.day(), 'MMMM y', 'en')) this.comeTo(month);
  });

  constructor() {
    afterNextRender(() => {
      const { shadowRoot } = this.calendar().nativeElement as HTMLElement;
      this.observer.observe(shadowRoot!, { characterData: true, childList: true, subtree: true });
    });
  }

  ngOnDestroy() {
    this.observer.disconnect();
  }

  protected readonly dayIn = (value: unknown) => String(value).slice(0, 10);

  /** A month as in "March 2026". */
  private comeTo(month: string) {
    const first = new Date(`1 ${month}`);
    const length = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate();
    first.setDate(Math.min(Number(this.day().slice(8)), length));
    this.dayChanged.emit(formatDate(first, 'yyyy-MM-dd', 'en'));
  }
}
