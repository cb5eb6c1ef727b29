import { effect, inject, untracked } from '@angular/core';
import { HeldPages } from '../feedback/held-pages';
import { inView } from './in-view';

/**
 * For a page to which others lead back: a save whose page was left ends after this one has read its list. `read` runs then,
 * to show what was saved.
 */
export function onLateSave(read: () => unknown) {
  const { late } = inject(HeldPages);
  const isInView = inView();
  let seen = late();
  effect(() => {
    if (late() === seen) return;
    seen = late();
    if (isInView()) untracked(read);
  });
}
