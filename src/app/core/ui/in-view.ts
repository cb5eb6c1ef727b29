import { ElementRef, inject } from '@angular/core';
import { Router } from '@angular/router';

/** On a page from the moment it is being left: it stays visible until the transition has ended. */
const LEFT = 'app-left';

const mark = (isLeft: boolean) => (event: Event) => (event.target as Element).classList.toggle(LEFT, isLeft);
// Ionic's events don't bubble.
addEventListener('ionViewWillLeave', mark(true), { capture: true });
addEventListener('ionViewWillEnter', mark(false), { capture: true });

/** The others are left as soon as it is known which page comes: it may take a while until it is drawn. */
export function leaveFor(entering: Element) {
  for (const page of document.querySelectorAll('app-tabs ion-router-outlet > .ion-page'))
    page.classList.toggle(LEFT, page !== entering);
}

export const isInView = (element: Element) =>
  !element.closest(`.${LEFT}`) && !!element.closest('.ion-page')?.checkVisibility();

/**
 * Gives a function that tells whether the user sees the component's page and isn't on the way to another. Pages that were
 * left forwards live on, hidden, and what they waited for must not lead away from another one.
 */
export function inView(): () => boolean {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const router = inject(Router);
  return () => !router.currentNavigation() && isInView(element);
}
