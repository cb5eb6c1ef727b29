const OVERLAYS = 'ion-alert, ion-loading, ion-modal, ion-popover, ion-action-sheet, ion-picker-legacy';

/** The dialogs that are open over the page, toasts left aside. */
export const openOverlays = () => [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)];

export function closeOverlays() {
  for (const overlay of openOverlays()) void overlay.dismiss();
}
