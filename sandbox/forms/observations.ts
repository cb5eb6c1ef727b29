/*
 * Serves two fixed lessons of today: without a date the call lists a month's lessons, with one it
 * gives the notes on a single lesson.
 */
import type { Observation, ObservedLesson } from '../../src/app/core/api/forms.ts';
import { day } from '../department/dates.ts';
import { ok, refuse, room } from '../department/room.ts';

const notes: Observation = {
  strength: ['Every pupil had a turn at the board', 'The lesson began with what the class knew already'],
  improvement: ['Leave more time for questions'],
};

const lesson = (RprtTchr: string, classId: number, section: string, inspection_date: string): ObservedLesson => ({
  RprtTchr,
  class_observed: `${classId} - ${section}`,
  inspection_date,
  school_id: 4101,
  class: classId,
  section,
});

/** What head masters have noted about lessons. */
export const observations = room({
  data: () => [lesson('Selvam M', 6, 'A', `${day()} 10:15:00`), lesson('Meenakshi T', 7, 'B', `${day()} 14:40:00`)],
  open({ web }, rows) {
    web.get('/hmobsreg', ({ query }) => {
      // The date must equal the whole `inspection_date`, time included. The row only proves that
      // the lesson exists; both lessons get the same notes.
      if (query['date']) {
        const row = rows.find((row) => row.inspection_date === query['date']);
        return row ? ok([notes]) : refuse('No Data Found');
      }
      // Compared as text, so year and month must be written as `day` writes them.
      const found = rows.filter((row) => row.inspection_date.startsWith(`${query['year']}-${query['month']}`));
      return found.length ? ok(found) : refuse('No Data Found');
    });
  },
});
