import type { BatteryCount } from '../../core/api/sports';
import { rowsWithin, sameCode } from '../../core/http/envelope';
import { classLabel } from '../../core/school/class-label';

const EVENTS = ['50m run', '600/800m run', '6*10m Shuttle', '4Kg Shot Put', 'Long Jump'];

/** How many pupils of each section of classes 6 to 12 have a result, event by event. */
export const classCards = (sections: readonly BatteryCount[]) =>
  sections
    .filter((row) => Number(row.Class) >= 6 && Number(row.Class) <= 12)
    .map((row) => ({
      name: `${classLabel(row.Class)} - ${row.Section}`,
      strength: row.TotalStrength,
      events: EVENTS.map((name, index) => {
        const event = rowsWithin(row.Event).find((event) => sameCode(event.EventId, index + 1));
        return { name, total: event?.total ?? 0 };
      }),
    }));
