import { computed, effect, linkedSignal, Signal, untracked } from '@angular/core';

/**
 * A long list, drawn in steps: a slow phone shows the first rows at once, and draws the others between the taps. It begins
 * anew when `about` changes, as with a search; a page's field. `first` is for a list that has to show more at once.
 */
export function inSteps<T>(
  list: () => readonly T[],
  about: () => unknown = () => 0,
  step = 20,
  first = () => step,
): Signal<readonly T[]> {
  const count = linkedSignal({ source: about, computation: () => untracked(first) });
  effect((onCleanup) => {
    if (count() >= list().length) return;
    const next = setTimeout(() => count.update((drawn) => drawn + step), 30);
    onCleanup(() => clearTimeout(next));
  });
  return computed(() => list().slice(0, count()));
}
