const OVERLAYS = 'ion-alert, ion-loading, ion-modal, ion-popover, ion-action-sheet, ion-picker-legacy';

/** The dialogs that are open over the page, toasts left aside. */
export const shownOverlays = () => [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)];

export async function closeOverlays() {
  // One that was never presented can't be dismissed, and would count as open for good.
  await Promise.all(shownOverlays().map(async (overlay) => (await overlay.dismiss()) || overlay.remove()));
  if (shownOverlays().length) return;
  // When several close at once, Ionic leaves the page below hidden from screen readers.
  document.querySelector('ion-app > ion-router-outlet')?.removeAttribute('aria-hidden');
  document.body.classList.remove('backdrop-no-scroll');
}

/** Until the login page is there, the one that goes takes no more taps. */
export function freezePages() {
  for (const page of document.querySelectorAll<HTMLElement>('ion-app > ion-router-outlet > :not(app-login)')) {
    page.inert = true;
  }
}
