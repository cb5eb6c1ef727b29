const OVERLAYS = 'ion-alert, ion-loading, ion-modal, ion-popover, ion-action-sheet, ion-picker-legacy';

/** The dialogs that are open over the page, toasts left aside. */
export const openOverlays = () => [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)];

export function closeOverlays() {
  for (const overlay of openOverlays()) void overlay.dismiss();
}

/** Until the login page is there, the one that goes takes no more taps. */
export function freezePages() {
  for (const page of document.querySelectorAll<HTMLElement>('ion-app > ion-router-outlet > :not(app-login)')) {
    page.inert = true;
  }
}
