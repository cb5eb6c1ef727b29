import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { inView } from './in-view';

/**
 * Gives a function that ends a save by leading back. Who has gone to another page meanwhile stays there. A page's field.
 */
export function leadBack(): NavController['navigateBack'] {
  const nav = inject(NavController);
  const isInView = inView();
  return async (...address) => isInView() && nav.navigateBack(...address);
}
