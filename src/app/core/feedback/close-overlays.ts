const OVERLAYS = 'ion-alert, ion-loading, ion-modal, ion-popover, ion-action-sheet, ion-picker-legacy';

/** The dialogs that are open over the page, toasts left aside. */
export const openOverlays = () =>
  [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)].filter((o) => o.isConnected);

export function closeOverlays() {
  for (const overlay of openOverlays()) void overlay.dismiss();
}
