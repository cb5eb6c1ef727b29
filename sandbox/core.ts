/*
 * Answers the dashboard's and viewers' requests from lists kept in the store. `coreData` makes
 * them empty, and the routes of `core` then read and fill them.
 */
import { academicYear } from './dates.ts';
import { ok, save, type Department, type Row } from './department.ts';

/** What the dashboard and the viewers save. */
export const coreData = () => ({
  filmViews: [] as Row[],
  courseReactions: [] as Row[],
  /** Questionnaires of physical-education teachers by teacher id. */
  sportsProfiles: {} as Record<string, Row>,
});

/** What the dashboard and the viewers ask. */
export function core({ ulor, store }: Department) {
  ulor.get('/GetAcYear', () => ok([academicYear]));

  ulor.get('/TknValList', ({ query, user }) =>
    ok([{ teacher_id: query['teacher_id'], school_id: user['school_key_id'], school_type_id: user['school_type_id'] }]),
  );

  // A teacher without a questionnaire gets an empty list, not a refusal.
  ulor.get('/PetTchrDetailes', ({ query }) => {
    const profile = store.sportsProfiles[query['teacher_id']];
    return ok(profile ? [profile] : []);
  });

  // Each call adds a row, so repeated views are all kept.
  ulor.post('/MovieScreenLog', ({ body }) => {
    store.filmViews.push(body.records);
    return ok();
  });

  // All five fields must match. Stored values are turned into text to compare with the query, and
  // a field left out of the query matches no row.
  ulor.get('/TchCourseLkeGet', ({ query }) =>
    ok(
      store.courseReactions.filter((row) =>
        ['SchlId', 'TchId', 'Grade', 'Unit', 'Period'].every((field) => String(row[field]) === query[field]),
      ),
    ),
  );

  ulor.post('/TchCourseLkeCUD', ({ body }) => {
    save(store.courseReactions, body.records);
    return ok([], { message: 'Saved Successfully' });
  });
}
