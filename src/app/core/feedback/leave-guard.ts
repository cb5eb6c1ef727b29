import { inject } from '@angular/core';
import { CanActivateFn, CanDeactivateFn, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

interface Asking {
  mayLeave(): Promise<boolean>;
}

/** Pages that others, such as the settings, were opened over. The element is gone once the page is closed. */
const covered = new Map<Asking, { address: string; element: Element | null }>();

/** For a page with much that isn't saved yet: "Home" is next to its buttons, and closes every page. */
export const asksBeforeHome: CanDeactivateFn<Asking> = (page, _route, { url: address }, next) => {
  covered.delete(page);
  if (next.url.startsWith('/tabs/dashboard')) return page.mayLeave();
  covered.set(page, { address, element: document.querySelector('app-tabs .ion-page:not(.ion-page-hidden)') });
  return true;
};

/** On the way home: asks for what lies under other pages. Who wants to keep it is led back to it. */
export const asksForCovered: CanActivateFn = async () => {
  const [router, nav] = [inject(Router), inject(NavController)];
  for (const [page, { address, element }] of covered) {
    if (element?.isConnected && !(await page.mayLeave())) {
      nav.setDirection('back', false);
      return router.parseUrl(address);
    }
    covered.delete(page);
  }
  return true;
};
