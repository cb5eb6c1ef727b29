import { openOverlays } from '../feedback/close-overlays';

const CAN_FOCUS = 'ion-input, ion-textarea, button, input, textarea, select, ion-radio, ion-checkbox, [tabindex]';

const pageInView = (): Element =>
  openOverlays().at(-1) ??
  [...document.querySelectorAll('.ion-page')].findLast((page) => page.checkVisibility()) ??
  document.body;

/** An invalid control, or whatever a page marks with the attribute `data-gap`. */
function firstGap(within: Element): HTMLElement | undefined {
  const gaps = within.querySelectorAll<HTMLElement>('[data-gap], .ng-invalid');
  return [...gaps].find((gap) => gap.checkVisibility() && !gap.querySelector('[data-gap], .ng-invalid'));
}

/**
 * Leads to the first thing that is still missing: scrolls there, frames it and puts the focus in it. For a form that was
 * refused, after `markAllAsTouched()`, and for a test with unanswered questions. False when nothing is missing.
 */
export function showFirstGap(within: Element = pageInView()): boolean {
  const gap = firstGap(within);
  if (gap) showGap(gap);
  return !!gap;
}

export function showGap(gap: HTMLElement) {
  gap.scrollIntoView({ block: gap.offsetHeight < innerHeight / 2 ? 'center' : 'start', behavior: 'smooth' });
  gap.classList.add('app-gap');
  const settled = () => gap.classList.remove('app-gap');
  for (const event of ['ionChange', 'ionInput', 'input', 'click']) gap.addEventListener(event, settled, { once: true });

  const control = gap.matches(CAN_FOCUS) ? gap : gap.querySelector<HTMLElement>(CAN_FOCUS);
  if (control?.matches('ion-input, ion-textarea')) void (control as HTMLIonInputElement).setFocus();
  else control?.focus({ preventScroll: true });
}
