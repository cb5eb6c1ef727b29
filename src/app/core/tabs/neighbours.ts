import { inject, Injectable } from '@angular/core';
import { PreloadingStrategy, Route, Router, Routes } from '@angular/router';
import { EMPTY, Observable } from 'rxjs';

/** Marks the pages of one subsystem as belonging together. */
export function neighbours(routes: Routes): Routes {
  const group = {};
  return routes.map((route) => ({ ...route, data: { ...route.data, group } }));
}

/** Once a page is open, its neighbours are fetched ahead: they open quickly, and also when the network is gone by then. */
@Injectable({ providedIn: 'root' })
export class FetchNeighbours implements PreloadingStrategy {
  private readonly router = inject(Router);

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    let open = this.router.routerState.snapshot.root;
    while (open.firstChild) open = open.firstChild;
    const group = route.data?.['group'];
    return group && group === open.data['group'] ? load() : EMPTY;
  }
}
