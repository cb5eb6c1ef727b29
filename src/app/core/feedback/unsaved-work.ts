import { inject, Injectable } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { HeldPages } from './held-pages';

/** The frame of an open page. */
interface OpenPage {
  readonly element: HTMLElement;
  address: string;
  isUnsaved(): boolean;
}

/** The open pages, also those that lie under others. */
@Injectable({ providedIn: 'root' })
export class UnsavedWork {
  private readonly router = inject(Router);
  private readonly held = inject(HeldPages);
  readonly pages = new Set<OpenPage>();

  /** Tells whether the page that is entered has any, or is still saving it. */
  enter(page: Element): boolean {
    const frames = [...this.pages].filter(({ element }) => page.contains(element));
    for (const frame of frames) frame.address = this.router.url;
    return frames.some((frame) => frame.isUnsaved() || this.held.isHeld(frame.element));
  }

  /** On whatever page. */
  exists(): boolean {
    return [...this.pages].some((page) => page.isUnsaved());
  }
}

/**
 * "Home" closes every page. Who wants to keep one is led back to it. A page that saves isn't asked for: it leads home itself,
 * or its user has agreed.
 */
export const asksBeforeHome: CanActivateFn = async () => {
  const [{ pages }, held] = [inject(UnsavedWork), inject(HeldPages)];
  const [router, nav] = [inject(Router), inject(NavController)];
  for (const page of [...pages].reverse()) {
    if (held.isHeld(page.element) || (await held.mayDrop(page))) continue;
    nav.setDirection('back', false);
    return page.address === router.url ? false : router.parseUrl(page.address);
  }
  return true;
};
