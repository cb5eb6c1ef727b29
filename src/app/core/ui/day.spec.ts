import { dayText } from './day';

it.each([
  ['2026-03-05', '05-03-2026'],
  ['2026-03-05 00:00:00', '05-03-2026'],
  [new Date(2026, 2, 5).toISOString(), '05-03-2026'], // midnight here is another day elsewhere
  [new Date(2026, 2, 5).toUTCString(), '05-03-2026'],
  [new Date(2026, 2, 5).getTime(), '05-03-2026'],
  ['05/03/2026 10:30', '05-03-2026'],
  ['12-31-2026', '12-31-2026'],
  ['0000-00-00', ''],
  ['00-00-0000', ''],
  [6000000101, '6000000101'], // a phone number
  [null, ''],
])('%j is shown as "%s"', (date, text) => {
  expect(dayText(date)).toBe(text);
});

it('a day that comes first is read so', () => expect(dayText('05-03-2026', 'yyyy-MM-dd')).toBe('2026-03-05'));
