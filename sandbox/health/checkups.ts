/*
 * Takes in a health checkup and keeps it whole in `arrived`, where a test can look it up.
 */
import type { HealthCheckup } from '../../src/app/core/api/health.ts';
import { ok, refuse, room } from '../department/room.ts';

const PARTS = ['Eyescreen', 'EyescreenDetails', 'BMICheck', 'HealthCheckUp'] as const;

/** The checkups in three parts, as they arrived. */
export const checkups = room({
  data: () => ({ arrived: [] as HealthCheckup[] }),
  open({ ulor }, data) {
    ulor.post('/StudentCheckUp', ({ body }: { body: HealthCheckup }) => {
      // A part that is missing or an empty list refuses the whole checkup, and nothing is kept.
      if (!PARTS.every((part) => body[part]?.[0])) return refuse('The checkup is not complete');
      data.arrived.push(body);
      return ok([], { message: 'Saved' });
    });
  },
});
