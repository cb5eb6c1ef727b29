import { DestroyRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { openOverlays } from '../feedback/close-overlays';
import { inView } from './in-view';

/** While the page is in view, the phone's own back button does nothing there. It still closes what lies over the page. */
export function noBackButton() {
  const isInView = inView();
  const backButton = inject(Platform).backButton.subscribeWithPriority(9999, (next) => {
    if (openOverlays().length || !isInView()) next();
  });
  inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
}
