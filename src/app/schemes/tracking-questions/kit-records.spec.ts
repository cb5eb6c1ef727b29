import { besideStored, kitRecords, listed, toCount } from './kit-records';

const choice = { class_studying_id: '2', term: '1', sessionId: '1', school_id: 5 };
const book = (kit_id: number, more: object = {}) => ({ id: kit_id * 10, kit_id, kit_name: `Book ${kit_id}`, ...more });
const rows = [{ kit_details: [book(1, { school_medium_id: 16 }), book(2)] }, { kit_details: [book(1, { id: 99 })] }];

it('A book stands once, and one in another language is marked so', () => {
  const records = kitRecords(choice, listed(choice, rows));
  expect(records).toMatchObject([
    { id: 10, kit_id: 1, other_minorty: 2, class_id: '2', term_id: '1', school_id: 5 },
    { id: 20, kit_id: 2, other_minorty: 1 },
  ]);
});

it('What is sent has the ids of now; what else was entered here is told', () => {
  const beside = (own: string, stored: string | undefined, ...seen: string[]) => {
    const [record] = kitRecords(choice, listed(choice, [{ kit_details: [book(1, { id: '', recive_qty: own })] }]));
    const list = [book(2), ...(stored === undefined ? [] : [book(1, { recive_qty: stored })])];
    const outcome = besideStored([record], listed(choice, [{ kit_details: list }]), [seen]);
    return Object.entries(outcome).flatMap(([name, rows]) => rows.map(({ id, recive_qty }) => [name, id, recive_qty]));
  };
  expect(beside('12', '10', '10')).toEqual([['records', 10, '12']]);
  expect(beside('12', '10')).toEqual([['records', 10, '12']]); // it wasn't known
  expect(beside('12', '25', '10')).toEqual([['unsent', '', '12']]);
  expect(beside('0', '25', '')).toEqual([['unsent', '', '0']]);
  expect(beside('12', '0', '')).toEqual([['unsent', '', '12']]);
  expect(beside('12', undefined, '10')).toEqual([['unsent', '', '12']]);
  // Not touched.
  expect(beside('10', '10', '10')).toEqual([['records', 10, '10']]);
  expect(beside('10', '25', '10')).toEqual([]);
  expect(beside('10', undefined, '10')).toEqual([]);
  expect(beside('10', '', '10')).toEqual([['records', 10, '10']]); // the server has lost it
});

it('The kit is counted also while the server has none', () => {
  const kit = { ...choice, sessionId: '3' };
  const records = kitRecords(kit, toCount(kit, []));
  expect(records).toMatchObject([{ id: '', kit_id: '', term_id: '', other_minorty: '', recive_qty: '' }]);
  const own = toCount(kit, listed(kit, [{ id: 77, recive_qty: 0 }]));
  expect(own).toMatchObject([{ id: 77, recive_qty: '0', isUncounted: true }]);
  expect(listed(kit, [{ id: 77, recive_qty: '0' }])).toMatchObject([{ recive_qty: '0', isUncounted: false }]);
  expect(besideStored(records, own, [[]]).records).toMatchObject([{ id: 77 }]);
});
