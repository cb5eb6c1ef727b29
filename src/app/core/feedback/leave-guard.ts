import { CanDeactivateFn } from '@angular/router';

/** For a page with much that isn't saved yet: "Home" is next to its buttons, and closes every page. */
export const asksBeforeHome: CanDeactivateFn<{ mayLeave(): Promise<boolean> }> = (page, _route, _state, next) =>
  !next.url.startsWith('/tabs/dashboard') || page.mayLeave();
