import { eventOf, eventRows, slotsOf } from './slots';

const FREE = { date: '2026-03-05', holiday: 0, session1: null, session2: null, planning_date: null };
const SECOND = { ...FREE, session2: '2', Session2_program_type: 'Science', Ses2UserName: 'Anbu K', Ses2UserId: 1003 };

it.each([
  ['a free day', FREE, undefined],
  ['a planned day', { ...FREE, Ses2PlanningDate: '2026-02-01' }, 'No Event'],
  ['a booked day', SECOND, '2026-03-05'],
  ['a holiday', { ...SECOND, holiday: '1' }, 'Holiday'],
])('%s stands in the calendar as: %s', (_, row, title) => {
  expect(eventRows([row]).map((row) => eventOf(row).title)).toEqual(title ? [title] : []);
});

it('tells of each slot whether it is booked, for what and by whom', () => {
  const free = { booked: false, title: 'No Event', user: undefined };
  expect(slotsOf()).toEqual([free, free]);
  expect(slotsOf(SECOND)).toEqual([free, { booked: true, title: 'Science', user: { id: '1003', name: 'Anbu K' } }]);
  expect(slotsOf({ ...SECOND, Ses1UserName: 'Kavitha', user_id: 1002 })[0].user?.name).toBe('Kavitha');
  expect(slotsOf({ ...FREE, Ses1UserName: 'Kavitha' })).toEqual([free, free]);
  expect(slotsOf({ ...SECOND, holiday: 1 })).toEqual([]);
});
