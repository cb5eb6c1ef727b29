import { inject, Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { NavigationStart, PreloadingStrategy, Route, Router, Routes } from '@angular/router';
import { debounceTime, EMPTY, filter, Observable, switchMap, take, takeUntil } from 'rxjs';
import { PendingRequests } from '../http/pending-requests';

/** Marks the pages of one subsystem as belonging together. */
export function neighbours(routes: Routes): Routes {
  const group = {};
  return routes.map((route) => ({ ...route, data: { ...route.data, group } }));
}

/**
 * Once a page is open, its neighbours are fetched ahead: they open quickly, and also when the network is gone by then. What
 * most users open next, by `data: { after: 'dashboard' }`, comes as soon as that page has nothing to wait for itself.
 */
@Injectable({ providedIn: 'root' })
export class FetchNeighbours implements PreloadingStrategy {
  private readonly router = inject(Router);
  private readonly leaves = this.router.events.pipe(filter((event) => event instanceof NavigationStart));
  /** Ends without a word when the user goes on before: what is fetched for the next page comes first. */
  private readonly rests = toObservable(inject(PendingRequests).any).pipe(
    debounceTime(500),
    filter((busy) => !busy),
    take(1),
    takeUntil(this.leaves),
  );

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    let open = this.router.routerState.snapshot.root;
    while (open.firstChild) open = open.firstChild;
    const { group, after } = route.data ?? {};
    if (after && after === open.routeConfig?.path) return this.rests.pipe(switchMap(load));
    return group && group === open.data['group'] ? load() : EMPTY;
  }
}
