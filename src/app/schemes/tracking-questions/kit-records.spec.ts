import { kitRecords, listed, withIds } from './kit-records';

const choice = { class_studying_id: '2', term: '1', sessionId: '1' };
const book = (kit_id: number, more: object = {}) => ({ id: kit_id * 10, kit_id, kit_name: `Book ${kit_id}`, ...more });
const rows = [{ kit_details: [book(1, { school_medium_id: 16 }), book(2)] }, { kit_details: [book(1, { id: 99 })] }];

it('A book stands once, and one in another language is marked so', () => {
  const records = kitRecords(choice, 5, listed(choice, rows));
  expect(records).toMatchObject([
    { id: 10, kit_id: 1, other_minorty: 2, class_id: '2', term_id: '1', school_id: 5 },
    { id: 20, kit_id: 2, other_minorty: 1 },
  ]);
});

it('Ids that were missing without network go out as the list has them by now', () => {
  const books = listed(choice, rows);
  const [first, second] = kitRecords(choice, 5, books);
  const records = withIds([{ ...first, id: '', kit_id: '1' }, second, { ...second, id: null, kit_id: 7 }], books);
  expect(records.map(({ id }) => id)).toEqual([10, 20, null]);

  const kit = { ...choice, sessionId: '3' };
  const unknown = kitRecords(kit, 5, listed(kit, []));
  expect(unknown).toMatchObject([{ id: '', kit_id: '', term_id: '', other_minorty: '', recive_qty: '' }]);
  const idIn = (row: object) => withIds(unknown, listed(kit, [row]))[0].id;
  expect([idIn({ id: 77 }), idIn({ id: null })]).toEqual([77, null]);
});
