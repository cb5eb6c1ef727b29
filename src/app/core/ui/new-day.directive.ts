import { Directive, ElementRef, inject, input, output } from '@angular/core';
import { today } from './day';
import { inView } from './in-view';

/**
 * For a page that holds for one day only: tells when it is used again on a later one. A tap into yesterday's page does
 * nothing else; the header works as ever.
 */
@Directive({
  selector: '[ofDay]',
  host: { '(document:visibilitychange)': 'isOver()' },
})
export class NewDayDirective {
  private readonly isInView = inView();
  /** The day that the page shows, as `today()` gave it. Nothing while what was entered keeps its day. */
  readonly ofDay = input.required<string | undefined>();
  readonly newDay = output();

  constructor() {
    // On the way down, before any button of the page hears of it.
    const element: HTMLElement = inject(ElementRef).nativeElement;
    element.addEventListener('click', (tap) => this.take(tap), { capture: true });
  }

  private take(tap: Event) {
    if ((tap.target as Element).closest('ion-header') || !this.isOver()) return;
    tap.preventDefault();
    tap.stopPropagation();
  }

  protected isOver(): boolean {
    const isOver = !!this.ofDay() && this.ofDay() !== today() && this.isInView(); // a hidden page starts anew when it is entered again
    if (isOver) this.newDay.emit();
    return isOver;
  }
}
