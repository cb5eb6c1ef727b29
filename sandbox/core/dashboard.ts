/*
 * Defines a room whose data holds film views, course reactions and questionnaires, and whose
 * routes answer from it. What one route saves, such as a reaction, another reads back from the
 * same arrays, so these have to be changed in place and not replaced.
 */
import type { CourseOpinion, FilmShowing } from '../../src/app/core/api/dashboard.ts';
import type { PeTeacherDetails } from '../../src/app/core/api/sports.ts';
import { academicYear } from '../department/dates.ts';
import { ok, room, save } from '../department/room.ts';

/** What the dashboard and the viewers ask and save. */
export const dashboard = room({
  data: () => ({
    filmViews: [] as FilmShowing[],
    courseReactions: [] as CourseOpinion[],
    /** Questionnaires of physical-education teachers by teacher id. */
    sportsProfiles: {} as Record<string, PeTeacherDetails>,
  }),
  open({ ulor }, data) {
    ulor.get('/GetAcYear', () => ok([academicYear]));

    ulor.get('/TknValList', ({ query, user }) =>
      ok([
        { teacher_id: query['teacher_id'], school_id: user['school_key_id'], school_type_id: user['school_type_id'] },
      ]),
    );

    // The answer is a list in either case: one profile if the teacher has one, otherwise none.
    ulor.get('/PetTchrDetailes', ({ query }) => {
      const profile = data.sportsProfiles[query['teacher_id']];
      return ok(profile ? [profile] : []);
    });

    ulor.post('/MovieScreenLog', ({ body }) => {
      data.filmViews.push(body.records);
      return ok();
    });

    // Numbers in a row are compared as text, so a stored grade 4 matches "4" in the query. Leaving
    // out one of the five fields gives an empty result.
    ulor.get('/TchCourseLkeGet', ({ query }) =>
      ok(
        data.courseReactions.filter((row) =>
          (['SchlId', 'TchId', 'Grade', 'Unit', 'Period'] as const).every(
            (field) => String(row[field]) === query[field],
          ),
        ),
      ),
    );

    ulor.post('/TchCourseLkeCUD', ({ body }) => {
      save(data.courseReactions, body.records);
      return ok([], { message: 'Saved Successfully' });
    });
  },
});
