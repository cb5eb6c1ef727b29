import { isClosed, isMealTime, markRecords, startingMarks, toggled } from './meal-marks';

it.each([
  ['11:59', false],
  ['12:00', true],
  ['14:59', true],
  ['15:00', false],
  ['00:30', false],
])('at %s the meal can be marked: %s', (time, expected) => {
  expect(isMealTime(new Date(`2026-03-05T${time}:00`))).toBe(expected);
});

it('keeps the marks that some pupils have already, and sends them with the ids of now', () => {
  const rows = [{ id: null, StudId: 1, status: null }, { id: 70, StudId: 2, status: '2' }, { StudId: 3 }];
  expect(isClosed(rows)).toBe(false);
  expect(isClosed(rows.toReversed().slice(1))).toBe(true);
  const [first, second, third] = startingMarks(rows);
  const now = [
    { id: 69, StudId: '1' },
    { id: 70, StudId: 2 },
  ];
  expect(markRecords([first, second, toggled(third)], now, '2026-03-05')).toEqual([
    { id: 69, student_id: 1, att_date: '2026-03-05', status: 1 },
    { id: 70, student_id: 2, att_date: '2026-03-05', status: 2 },
    { id: '', student_id: 3, att_date: '2026-03-05', status: 2 },
  ]);
});

it('shows each pupil of a closed day as stored, also without an id', () => {
  const rows = [
    { id: 70, StudId: 1, status: 1 },
    { id: null, StudId: 2, status: '2' },
    { StudId: 3, status: null },
  ];
  expect(startingMarks(rows).map(({ mark }) => mark)).toEqual([1, 2, 0]);
});
