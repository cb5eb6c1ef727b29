import { DestroyRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { shownOverlays } from '../feedback/overlays';
import { inView } from './in-view';

/** Above a page's own rule, below the menu's and that of open dialogs. */
const HELD = 25;

/** While the page is in view, the phone's own back button does nothing there. It still closes what lies over the page. */
export function noBackButton() {
  const isInView = inView();
  const backButton = inject(Platform).backButton.subscribeWithPriority(HELD, (next) => {
    if (shownOverlays().length || !isInView()) next();
  });
  inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
}
