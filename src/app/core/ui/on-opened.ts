import { effect, signal, untracked } from '@angular/core';

/** A page's `ionViewWillEnter`: runs `open` also when the page is opened for something else while it is there. */
export function onOpened<T>(what: () => T, open: (what: T) => unknown): () => void {
  const entered = signal(0);
  effect(() => {
    const opened = what();
    if (entered()) untracked(() => void open(opened));
  });
  return () => entered.update((times) => times + 1);
}
