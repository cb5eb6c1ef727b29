import { ElementRef, inject } from '@angular/core';

/**
 * Gives a function that tells whether the user sees the component's page: pages that were left forwards live on, hidden,
 * and what they waited for must not lead away from another one.
 */
export function inView(): () => boolean {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  return () => !!element.closest('.ion-page')?.checkVisibility();
}
