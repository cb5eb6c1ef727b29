import { Route } from '@angular/router';

/** A row of a route table whose page does not exist yet. */
export const comingSoon = (path: string, back?: string): Route => ({
  path,
  loadComponent: () => import('./coming-soon.page'),
  data: { back },
});
