import { periodPair } from '../common/groups';
import { courseWeek, dayName, withStatus } from './art-session';

it('gives each group the latest state that the server names', () => {
  const statuses = [
    { group_id: '12', StartStatus: 1, EndStatus: 0, id: 7 },
    { group_id: 12, StartStatus: 1, EndStatus: 1, id: 8 },
    { group_id: 99, StartStatus: 1, EndStatus: 1, id: 9 },
  ];
  expect(withStatus([{ id: 12 }, { id: 13 }], statuses)).toEqual([
    { id: 12, StartStatus: 1, EndStatus: 1, IndexId: 8 },
    { id: 13, StartStatus: 0, EndStatus: 0, IndexId: '' },
  ]);
});

it('begins a week of the course on the 7th', () => {
  const weeks = [6, 7, 27, 28, 31].map((day) => courseWeek(new Date(2026, 2, day)));
  expect(weeks).toEqual([1, 2, 4, 5, 5].map((Week) => ({ Mont: 3, Week })));
});

it('names days and periods, whatever the code', () => {
  expect(['1', 5, 6].map(dayName)).toEqual(['Monday', 'Friday', 'Friday']);
  expect(['1', 4, 5].map(periodPair)).toEqual(['1 - 2', '7 - 8', '7 - 8']);
});
