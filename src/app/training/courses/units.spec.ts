import { distinct, periodsOf } from './units';

it('keeps terms and units in the order of the list, and counts the periods', () => {
  const rows = [
    { term: 2, Unit: '2', Period: '10' },
    { term: '2', Unit: 2, Period: '2' },
    { term: 1, Unit: 2, Period: 1 },
    { term: 2, Unit: 1, Period: 3 },
  ];
  expect(distinct(rows, 'term')).toEqual([2, 1]);
  expect(distinct(rows, 'Unit')).toEqual(['2', 1]);
  expect(periodsOf(rows, 2, 2).map(({ Period }) => Period)).toEqual(['2', '10']);
});
