import { day } from '../department/dates.ts';
import { ok, refuse, room, type Row } from '../department/room.ts';

const strengths = ['Every pupil had a turn at the board', 'The lesson began with what the class knew already'];

/** What head masters have noted about lessons. */
export const observations = room({
  data: () =>
    [
      ['Selvam M', 6, 'A', `${day()} 10:15:00`],
      ['Meenakshi T', 7, 'B', `${day()} 14:40:00`],
    ].map(([RprtTchr, classId, section, inspection_date]): Row => ({
      RprtTchr,
      class_observed: `${classId} - ${section}`,
      inspection_date,
      school_id: 4101,
      class: classId,
      section,
    })),
  open({ web }, rows) {
    web.get('/hmobsreg', ({ query }) => {
      if (query['date']) {
        const row = rows.find((row) => row['inspection_date'] === query['date']);
        return row
          ? ok([{ strength: strengths, improvement: ['Leave more time for questions'] }])
          : refuse('No Data Found');
      }
      const found = rows.filter((row) => row['inspection_date'].startsWith(`${query['year']}-${query['month']}`));
      return found.length ? ok(found) : refuse('No Data Found');
    });
  },
});
