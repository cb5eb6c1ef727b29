import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/** Ionic's parts draw themselves in the frame after they have come; only then they take the focus. */
export const drawn = (then: () => void) => requestAnimationFrame(() => requestAnimationFrame(then));

/** The first one within that takes taps; false when there is none. */
export function focusControl(within: Element | undefined): boolean {
  const control = within?.querySelector<HTMLElement>(':is(ion-button, button):not([disabled])');
  (control?.shadowRoot?.querySelector('button') ?? control)?.focus({ preventScroll: true });
  return !!control;
}

/**
 * For a list (`li`) in which an action removes its own button: gives a function that puts the focus on the next control of
 * that row, once it is drawn.
 */
export function rowFocus(): (place: number) => void {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const injector = inject(Injector);
  const focus = (place: number) => focusControl(element.querySelectorAll('li')[place]);
  return (place) => void afterNextRender(() => drawn(() => focus(place)), { injector });
}
