import type { CalendarDay } from '../../src/app/core/api/attendance.ts';
import { day } from '../department/dates.ts';
import { ok, room } from '../department/room.ts';

const FREE = {
  holiday: 0,
  session1: null,
  session2: null,
  planning_date: null,
  Ses2PlanningDate: null,
  Session1_program_type: null,
  Session2_program_type: null,
  Ses1UserName: null,
  user_id: null,
  Ses2UserName: null,
  Ses2UserId: null,
};

const first = (programme: string) => ({
  session1: 1,
  planning_date: day(-20),
  Session1_program_type: programme,
  Ses1UserName: 'Kavitha R',
  user_id: 1002,
});
const second = (programme: string) => ({
  session2: '2',
  Ses2PlanningDate: day(-20),
  Session2_program_type: programme,
  Ses2UserName: 'Anbu K',
  Ses2UserId: '1003',
});

/** What the schools have planned around today, by the number of days from it. */
const plans: Record<number, Partial<CalendarDay>> = {
  [-9]: first('Reading Day'),
  [-3]: { holiday: 1 },
  0: second('Science Exhibition'),
  1: { planning_date: day(-2) },
  4: { ...first('STEM Workshop'), ...second('வானவில் மன்றம்') },
  8: { holiday: 1 },
  12: { ...first('Sports Meet'), Ses1UserName: null },
};

/** The two slots of each day, a month back and ahead. Sundays without a plan are free of school. */
export const calendar = room({
  data: (): CalendarDay[] =>
    Array.from({ length: 61 }, (_, i) => {
      const date = day(i - 30);
      const isSunday = new Date(date).getUTCDay() === 0;
      return { date, ...FREE, ...(plans[i - 30] ?? (isSunday && { holiday: 1 })) };
    }),
  open({ ulor }, days) {
    ulor.get('/SchedulingCalendarHM', () => ok(days));
  },
});
