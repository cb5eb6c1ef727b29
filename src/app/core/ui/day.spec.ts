import { dayText } from './day';

it.each([
  ['2026-03-05', '05-03-2026'],
  ['2026-03-05 00:00:00', '05-03-2026'],
  [new Date(2026, 2, 5).toISOString(), '05-03-2026'], // midnight here is another day elsewhere
  ['05-03-2026', '05-03-2026'],
  ['0000-00-00', ''],
  [null, ''],
])('%j is shown as "%s"', (date, text) => {
  expect(dayText(date)).toBe(text);
});
