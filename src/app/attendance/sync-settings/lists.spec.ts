import type { AttendanceMark } from '../../core/api/attendance';
import { workerRows } from './staff-marks';

it("remembers of each kind of the local body's workers what was known last", () => {
  const marks = [
    { ATT_ESK: 'LOB#SAW#1', PRST_ABST: '2#8' },
    { ATT_ESK: 'LOB#SWE#1', PRST_ABST: '1#4' },
  ] as AttendanceMark[];
  const { rows, last } = workerRows(marks, { sweepers: ['', ''], sanitary: ['', ''] }, 5, '2026-03-05');
  expect(rows).toEqual([
    [null, 5, '', '', '8', '2', '2026-03-05', 3, 1],
    [null, 5, '4', '1', '8', '2', '2026-03-05', 3, 1],
  ]);
  expect(last).toEqual({ sweepers: ['4', '1'], sanitary: ['8', '2'] });
});
