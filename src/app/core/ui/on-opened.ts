import { effect, ElementRef, inject, signal, untracked } from '@angular/core';
import { UnsavedWork } from '../feedback/unsaved-work';

/**
 * A page's `ionViewWillEnter`. `what` tells what the page is about; `today()` belongs to it where the page holds for one
 * day. `open` runs at each entry, and when the page is opened for something else while it is there. But what isn't saved
 * stays when only another page, such as the settings, lay over it.
 */
export function onOpened<T>(what: () => T, open: (what: T) => unknown): () => void {
  const entered = signal(0);
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const work = inject(UnsavedWork);
  let last: string | undefined;
  /** What it is about may change on the way to it, too: its entry follows. */
  let isAway = true;
  element.addEventListener('ionViewWillLeave', () => (isAway = true));
  effect(() => {
    const opened = what();
    entered();
    if (isAway) return;
    untracked(() => {
      const now = JSON.stringify(opened);
      const isKept = work.enter(element) && now === last;
      last = now;
      if (!isKept) void open(opened);
    });
  });
  return () => {
    isAway = false;
    entered.update((times) => times + 1);
  };
}
