import { afterEveryRender, ElementRef, inject } from '@angular/core';
import { inView } from './in-view';

/** What goes on after one of its controls has gone. */
const PLACES = 'li, tr, app-photo, app-field';

/**
 * After a step within a page or dialog what was tapped has gone, or takes no more taps, and the focus with it. It goes to
 * what took its place in a row or field or, after a row that has gone, to the next one; else to the heading. `step` names
 * what is shown: it may change without a tap on anything that takes the focus. To be called in the constructor of the
 * frame.
 */
export function keepFocus(heading: () => HTMLElement, step: () => string) {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const isInView = inView();
  let shown = '';
  let focused: (Element & { disabled?: boolean }) | undefined;
  let successors = () => [] as (Element | undefined)[];
  element.addEventListener('focusin', ({ target }) => {
    focused = target as Element;
    successors = successorsOf(focused);
  });
  afterEveryRender(() => {
    const isLost = step() !== shown || focused?.isConnected === false || focused?.disabled;
    shown = step();
    if (!isLost) return;
    focused = undefined;
    if (element.closest('.ion-page-invisible')) return; // it is only coming
    drawn(() => {
      // A frame that comes later than its page finds the focus on the page as a whole.
      const isFree = [document.body, element.closest('.ion-page')].includes(document.activeElement as HTMLElement);
      if (!isFree || !isInView()) return;
      if (!successors().some(focusControl)) heading().focus({ preventScroll: true });
    });
  });
}

/** Ionic's parts draw themselves in the frame after they have come; only then they take the focus. */
export const drawn = (then: () => void) => requestAnimationFrame(() => requestAnimationFrame(then));

/** The first one within that takes taps; false when there is none. */
function focusControl(within: Element | undefined): boolean {
  const control = within?.querySelector<HTMLElement>(':is(ion-button, button):not([disabled])');
  (control?.shadowRoot?.querySelector('button') ?? control)?.focus({ preventScroll: true });
  return !!control;
}

/** Once the control has gone: the places around it that are still there, from the inside out, and the next row. */
function successorsOf(control: Element): () => (Element | undefined)[] {
  const places: Element[] = [];
  for (let at = control.closest(PLACES); at; at = at.parentElement!.closest(PLACES)) places.push(at);
  const row = control.closest('li, tr');
  const rows = row?.parentElement;
  const number = rows ? [...rows.children].indexOf(row!) : 0;
  return () => [...places, rows?.children[number]].filter((place) => place?.isConnected);
}
