import { computed, Signal } from '@angular/core';
import { Row } from '../core/http/envelope';
import { inSteps } from '../core/ui/in-steps';

export interface Section {
  heading: string;
  rows: readonly Row[];
}

/** Lists under headings, drawn in steps as if they were one. */
export function sectionsInSteps(sections: () => readonly Section[], about?: () => unknown): Signal<Section[]> {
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
