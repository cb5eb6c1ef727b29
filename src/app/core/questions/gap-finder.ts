import { afterNextRender, inject, Injector } from '@angular/core';
import { showFirstGap } from '../ui/first-gap';
import { AnswerForm } from './answer-form';

/**
 * Gives a function that leads to the first question which keeps a survey from being sent. It tells whether there is one
 * in view. To be called where `inject` may be.
 */
export function gapFinder() {
  const injector = inject(Injector);
  return (form: AnswerForm): Promise<boolean> => {
    form.markAllAsTouched();
    return new Promise((resolve) => afterNextRender(() => resolve(showFirstGap()), { injector }));
  };
}
