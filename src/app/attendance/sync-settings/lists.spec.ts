import type { AttendanceMark } from '../../core/api/attendance';
import { peSections } from './pe-lists';
import { workerRows } from './staff-marks';

it("names a physical-education teacher's sections and their strengths", () => {
  const schools = [
    { AssiSchlId: 1, MapedClsSec: '6-A-40, 13-B-1-35' },
    { AssiSchlId: 2, MapedClsSec: '8-A-30' },
    { AssiSchlId: 3, MapedClsSec: null },
  ];
  expect(peSections(schools, 'pet', '05-03-2026')).toEqual([
    [null, 1, 'pet', '6', 'A', '40', 'VI', '', '05-03-2026', ''],
    [null, 1, 'pet', '13', 'B-1', '35', 'LKG', '', '05-03-2026', ''],
    [null, 2, 'pet', '8', 'A', '30', 'VIII', '', '05-03-2026', ''],
  ]);
});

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
