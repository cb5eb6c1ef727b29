import type { AbstractControl } from '@angular/forms';
import type { AlertService } from '../feedback/alert.service';
import { shownOverlays } from '../feedback/overlays';

const CAN_FOCUS = 'ion-input, ion-textarea, button, input, textarea, select, ion-radio, ion-checkbox, [tabindex]';

const pageInView = (): Element =>
  shownOverlays().at(-1) ??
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
  // What the page marks at this very moment isn't drawn yet.
  setTimeout(() => {
    const gap = firstGap(within);
    if (gap) showGap(gap);
  });
  return !!firstGap(within);
}

/** Whether a form can be sent. If not, says so and leads to what is missing. */
export function isComplete(
  form: AbstractControl,
  alertService: AlertService,
  text = 'Please Fill all the Required Fields',
): boolean {
  if (!form.invalid) return true;
  form.markAllAsTouched();
  alertService.error(text);
  showFirstGap();
  return false;
}

export function showGap(gap: HTMLElement) {
  const field = gap.closest<HTMLElement>('app-field') ?? gap; // with its label
  const framed = (gap.matches('app-field') && gap.querySelector<HTMLElement>('.label + *')) || gap;
  framed.classList.add('app-gap');
  const settled = () => framed.classList.remove('app-gap');
  for (const event of ['ionChange', 'ionInput', 'input', 'click']) {
    framed.addEventListener(event, settled, { once: true });
  }

  // Room below the last one, too: a message covers the end of the page.
  field.closest('ion-content')?.style.setProperty('--padding-bottom', '80px');
  field.scrollIntoView({ block: field.offsetHeight < innerHeight / 3 ? 'center' : 'start', behavior: 'smooth' });
  const control = gap.matches(CAN_FOCUS) ? gap : gap.querySelector<HTMLElement>(CAN_FOCUS);
  if (control) void focusInPlace(control);
}

/** Without a jump there, which would end the way of the page. */
async function focusInPlace(control: HTMLElement) {
  const isIonic = control.matches('ion-input, ion-textarea');
  const native = isIonic ? await (control as HTMLIonInputElement).getInputElement() : control;
  native.focus({ preventScroll: true });
}
