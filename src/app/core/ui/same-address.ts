import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * Gives a function for each entry of a page: whether it is entered at the address of the entry before. Then it lay under
 * another page, such as the settings, and is still about the same pupil, class or thing.
 */
export function sameAddress(): () => boolean {
  const router = inject(Router);
  let before = '';
  return () => {
    const isSame = router.url === before;
    before = router.url;
    return isSame;
  };
}
