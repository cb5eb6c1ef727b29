/** Taps so near each other (pixels) are meant for one place, and so soon after each other (ms) they are one. */
const NEAR = 30;
const SOON = 200;
/** Nobody can mean what has stood there for less than this (ms). */
const NEW = 250;

/**
 * Buttons such as "Next": the next thing has its own in the same place, which a second tap would press. So they take another
 * tap only after a while (ms). `data-once="140"` sets another one: shorter for marks, which people enter quickly, or longer for
 * what must not be pressed when it comes.
 */
const ONCE = 'app-action, [data-once]';
const AGAIN = 500;

/** Of an `app-action`. */
export const ACTION_ENDED = 'appActionEnded';
const CONTROL = 'button, a, ion-button, [role]';
const LAYER = 'ion-alert, ion-modal, ion-popover, ion-action-sheet, ion-loading, .ion-page';
/** A layer comes, or gives way to the one below; an action has ended. */
const CHANGES = ['ionViewWillEnter', 'willPresent', 'willDismiss', ACTION_ENDED];

type Tap = PointerEvent & { target: Element };
const isTouch = (event: Event): event is Tap =>
  (event as PointerEvent).pointerType === 'touch' && event.target instanceof Element;

/**
 * Who taps twice means one thing. When the first tap has closed a dialog or brought other buttons, on a slow phone long after
 * it, the second would press what lies in their place now, such as "Sanction" below a dialog's "Save": it is dropped. So is
 * the second on an action: "Next" would lead two pages on, a mark would count for the next question, too.
 */
export function dropStrayTaps() {
  let first: { tap: Tap; control: Element; layer: Element | null; isGone?: boolean } | undefined;
  /** The time of the latest tap that counted, or of what has come in its place. */
  let latest = 0;
  let tapped = 0;

  const isStray = ({ target, timeStamp, clientX, clientY }: Tap) => {
    if (!first || Math.hypot(clientX - first.tap.clientX, clientY - first.tap.clientY) > NEAR) return false;
    const isNew = !first.control.isConnected || first.layer !== target.closest(LAYER);
    const once = target.closest<HTMLElement>(ONCE);
    if (!isNew && !once) return false;
    const own = Number(once?.dataset['once']) || 0;
    // It may have come over what was tapped first, too.
    const isSame = !isNew && once!.contains(first.control);
    const pause = isSame ? own || NEW : Math.max(NEW, own);
    if (timeStamp - tapped < Math.min(SOON, pause) || timeStamp - latest < pause) return true;
    return !isNew && !own && timeStamp - first.tap.timeStamp < AGAIN;
  };

  const take = (tap: Event) => {
    if (!isTouch(tap)) return;
    if (isStray(tap)) {
      tap.preventDefault();
      tap.stopImmediatePropagation();
    } else {
      first = { tap, control: tap.target.closest(CONTROL) ?? tap.target, layer: tap.target.closest(LAYER) };
      latest = tap.timeStamp;
    }
    tapped = tap.timeStamp; // nor does a third one count
  };
  addEventListener('click', take, { capture: true });
  // Before the click the finger would open the keyboard for a text field.
  addEventListener('pointerdown', (tap) => isTouch(tap) && isStray(tap) && tap.preventDefault(), { capture: true });

  const note = ({ target, timeStamp }: Event) => {
    if (!(target as Element).matches('ion-toast')) latest = timeStamp;
  };
  for (const change of CHANGES) addEventListener(change, note, { capture: true });
  new MutationObserver(() => {
    if (!first || first.isGone || first.control.isConnected) return;
    first.isGone = true;
    if (first.layer?.isConnected) latest = performance.now(); // else it has told so itself, before its animation
  }).observe(document, { childList: true, subtree: true });
}
