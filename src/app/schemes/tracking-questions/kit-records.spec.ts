import { kitRecords, listed, toCount, withIds } from './kit-records';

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

it('What is sent has the ids of now; books that the list has lost since are not sent', () => {
  const books = listed(choice, rows);
  const [first, second] = kitRecords(choice, books);
  const records = withIds(
    [
      { ...first, id: '', kit_id: '1' },
      { ...second, id: 19 },
      { ...second, kit_id: 7 },
    ],
    books,
  );
  expect(records.map(({ id }) => id)).toEqual([10, 20]);
});

it('The kit is counted also while the server has none', () => {
  const kit = { ...choice, sessionId: '3' };
  const records = kitRecords(kit, toCount(kit, { dataStatus: false }));
  expect(records).toMatchObject([{ id: '', kit_id: '', term_id: '', other_minorty: '', recive_qty: '' }]);
  const [own] = toCount(kit, { dataStatus: true, result: listed(kit, [{ id: 77, recive_qty: 0 }]) });
  expect(own).toMatchObject({ id: 77, recive_qty: '' });
  expect(withIds(records, [own])).toMatchObject([{ id: 77 }]);
});
