import { computed, Signal } from '@angular/core';
import { inSteps } from '../core/ui/in-steps';

export interface Section<T> {
  heading: string;
  rows: readonly T[];
}

/** Lists under headings, drawn in steps as if they were one. */
export function sectionsInSteps<T>(sections: () => readonly Section<T>[], about?: () => unknown): Signal<Section<T>[]> {
  const drawn = inSteps(() => sections().flatMap(({ rows }) => rows), about);
  return computed(() => {
    let left = drawn().length;
    return sections().map(({ heading, rows }) => {
      const shown = rows.slice(0, left);
      left -= shown.length;
      return { heading, rows: shown };
    });
  });
}
