import { inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { ClassPupil } from './open-class.service';
import { inClass } from './records';
import { Place } from './sitting';

/**
 * What the list of pupils says in the query of the pages that it opens: whom it shows. It goes with the way back. Made in
 * a page's field.
 */
export function listQuery() {
  const route = inject(ActivatedRoute);
  return () => {
    const { start_date, end_date, SelectedClass, selectedSec } = route.snapshot.queryParams;
    return { start_date, end_date, SelectedClass, selectedSec };
  };
}

/** The list's address, for the way back. Made in a page's field. */
export function listAddress(list: string) {
  const router = inject(Router);
  const shown = listQuery();
  return () => router.createUrlTree([list, shown()]).toString();
}

/**
 * For a sitting on a page that the list of pupils opens. Its query says which pupils are recorded, and goes with the way
 * to the next pupil and back to the list. Made in a page's field.
 */
export function fromList(page: string, list: string) {
  const route = inject(ActivatedRoute);
  const shown = listQuery();
  const about = () => ({ ...shown(), assess_id: route.snapshot.queryParams['asses_id'] });
  return {
    among: (pupil: ClassPupil) => inClass(pupil, about()),
    page: (pupil: ClassPupil): Place => ({
      path: [page, pupil.user_id, { id: pupil.id }],
      query: route.snapshot.queryParams,
    }),
    list: (): Place => ({ path: [list, about()] }),
  };
}
