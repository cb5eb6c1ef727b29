import { bookRecords, booksIn, kitRecord, withIds } from './kit-records';

const choice = { class_studying_id: '2', term: '1', sessionId: '1' };
const book = (kit_id: number, more: object = {}) => ({ id: kit_id * 10, kit_id, kit_name: `Book ${kit_id}`, ...more });
const listed = [{ kit_details: [book(1, { school_medium_id: 16 }), book(2)] }, { kit_details: [book(1, { id: 99 })] }];

it('A book stands once, and one in another language is marked so', () => {
  const records = bookRecords(choice, 5, booksIn(listed));
  expect(records).toMatchObject([
    { id: 10, kit_id: 1, other_minorty: 2, class_id: '2', term_id: '1', school_id: 5 },
    { id: 20, kit_id: 2, other_minorty: 1 },
  ]);
});

it('Ids that were missing without network come from the list', () => {
  const [first, second] = bookRecords(choice, 5, booksIn(listed));
  const records = withIds([{ ...first, id: '', kit_id: '1' }, second, { ...second, id: null, kit_id: 7 }], listed);
  expect(records.map(({ id }) => id)).toEqual([10, 20, '']);
  const kit = kitRecord({ ...choice, sessionId: '3' }, 5, undefined, '4');
  expect(withIds([kit], [{ id: 77 }])[0].id).toBe(77);
});
