import { afterEveryRender, ElementRef, inject } from '@angular/core';
import { inView } from './in-view';
import { drawn, focusControl } from './row-focus';

/** What goes on after one of its controls has gone. */
const PLACES = 'li, tr, app-photo, app-field';

/**
 * After a step within a page or dialog what was tapped has gone, and the focus with it. It goes to what took its place in
 * a row or field, else to the heading. `step` names what is shown: it may change without a tap on anything that takes the
 * focus. To be called in the constructor of the frame.
 */
export function keepFocus(heading: () => HTMLElement, step: () => string) {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const isInView = inView();
  let shown = '';
  let focused: Element | undefined;
  let place: Element | null = null;
  element.addEventListener('focusin', ({ target }) => {
    focused = target as Element;
    place = focused.closest(PLACES);
  });
  afterEveryRender(() => {
    const isLost = step() !== shown || focused?.isConnected === false;
    shown = step();
    if (!isLost) return;
    focused = undefined;
    if (element.closest('.ion-page-invisible')) return; // it is only coming
    drawn(() => {
      // A frame that comes later than its page finds the focus on the page as a whole.
      const isFree = [document.body, element.closest('.ion-page')].includes(document.activeElement as HTMLElement);
      if (!isFree || !isInView()) return;
      if (!place?.isConnected || !focusControl(place)) heading().focus({ preventScroll: true });
    });
  });
}
