import type { AttendanceMark } from '../../core/api/attendance';
import { Position } from '../../core/device/position.service';
import { Code } from '../../core/http/envelope';
import { partsOf } from '../../core/school/attendance-store.service';

/** The rows of `teacherstatus`, from the store's marks of staff. */
export const staffMarks = (
  marks: readonly AttendanceMark[],
  username: Code,
  position: Position | undefined,
  day: string,
) =>
  marks.map((mark) => {
    const value = String(mark.PRST_ABST);
    return [
      null,
      partsOf(mark).person,
      username,
      value.split('#')[0],
      position?.latitude,
      position?.longitude,
      day,
      value,
      1,
    ];
  });

/** Presence and hours of the local body's workers; sweepers first, then sanitary workers. */
export interface Workers {
  sweepers: readonly Code[];
  sanitary: readonly Code[];
}

/** The rows of `Localbody`. Each mark is about one kind; of the other the row repeats what was known last. */
export function workerRows(marks: readonly AttendanceMark[], known: Workers, school: Code, day: string) {
  let last = known;
  const rows = marks.map((mark) => {
    const [present, hours] = String(mark.PRST_ABST).split('#');
    last = { ...last, [partsOf(mark).kind === 'SAW' ? 'sanitary' : 'sweepers']: [hours, present] };
    return [null, school, ...last.sweepers, ...last.sanitary, day, 3, 1];
  });
  return { rows, last };
}
