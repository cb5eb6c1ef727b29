/*
 * Checks dayRows with unsorted counts, two photos of one day and a photo of a day that wasn't
 * counted.
 */
import { dayRows } from './centre-days';

it('shows the days with counts, newest first, with the last photo of each', () => {
  const photo = (HvbDate: string, ContentNameS3: string) => ({ HvbDate, ContentNameS3 });
  const photos = [photo('2024-01-02', 'early'), photo('2024-01-02', 'late'), photo('2024-01-05', 'uncounted')];
  // The index serves as the count, so 1, 2, 0 is the order by day.
  const counts = ['2024-01-02', '2024-01-04', '2024-01-03'].map((Date, index) => ({ Date, TotPresent: index }));
  expect(dayRows(photos, counts)).toEqual([
    { Date: '2024-01-04', TotPresent: 1 },
    { Date: '2024-01-03', TotPresent: 2 },
    { Date: '2024-01-02', TotPresent: 0, HvbDate: '2024-01-02', ContentNameS3: 'late' },
  ]);
});
