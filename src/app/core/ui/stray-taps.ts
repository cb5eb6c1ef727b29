/** Between the taps of a double tap: milliseconds and pixels. */
const SOON = 300;
const NEAR = 30;

const CONTROL = 'button, a, ion-button, [role]';
const LAYER = 'ion-alert, ion-modal, ion-popover, ion-action-sheet, .ion-page';

/**
 * Who taps twice means one thing. When the first tap has closed a dialog or brought other buttons, the second would press
 * what lies in their place now, such as "Sanction" below a dialog's "Save": it is dropped. So is the second on an action:
 * "Next" would lead two pages on.
 */
export function dropStrayTaps() {
  let first: { tap: PointerEvent; control: Element; layer: Element | null } | undefined;

  const isSecond = (tap: PointerEvent) =>
    !!first &&
    tap.timeStamp - first.tap.timeStamp < SOON &&
    Math.hypot(tap.clientX - first.tap.clientX, tap.clientY - first.tap.clientY) < NEAR;

  const take = (tap: PointerEvent) => {
    if (tap.pointerType !== 'touch' || !(tap.target instanceof Element)) return;
    const layer = tap.target.closest(LAYER);
    const isAction = !!tap.target.closest('app-action');
    if (isSecond(tap) && (isAction || !first!.control.isConnected || first!.layer !== layer)) {
      tap.preventDefault();
      tap.stopImmediatePropagation();
      first!.tap = tap; // nor does a third one count
    } else {
      first = { tap, control: tap.target.closest(CONTROL) ?? tap.target, layer };
    }
  };
  addEventListener('click', take, { capture: true });
}
