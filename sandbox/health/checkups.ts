import { ok, refuse, room, type Row } from '../department/room.ts';

const PARTS = ['Eyescreen', 'EyescreenDetails', 'BMICheck', 'HealthCheckUp'];

/** The checkups in three parts, as they arrived. */
export const checkups = room({
  data: () => ({ arrived: [] as Row[] }),
  open({ ulor }, data) {
    ulor.post('/StudentCheckUp', ({ body }) => {
      if (!PARTS.every((part) => body[part]?.[0])) return refuse('The checkup is not complete');
      data.arrived.push(body);
      return ok([], { message: 'Saved' });
    });
  },
});
