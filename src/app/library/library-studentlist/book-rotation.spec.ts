import type { BucketBookRow, SavedAssignmentRow } from '../../core/api/library';
import { assignmentRecord, bucketOf, firstRows, savedRows, shuffledRows } from './book-rotation';

const book = (BkId: string, BkQty: string) => ({ BkId, BkQty }) as BucketBookRow;
const pupils = (...names: string[]) => names.map((name, id) => ({ id, name, gender: 'Male' }));
const saved = (...histories: string[]) =>
  histories.map((BkId, index) => {
    return { IndexId: index + 1, StuName: `P${index}`, Gender: '1', BkId, CurBkId: 'A' } as SavedAssignmentRow;
  });

it('The bucket is dealt copy by copy; who comes last gets none', () => {
  const bucket = bucketOf([book('B', '1'), book('C', '1'), book('A', '10'), book('C ', '1')]);
  expect(bucket.map(({ BkId, BkQty }) => BkId + BkQty)).toEqual(['A10', 'C2', 'B1']);
  const rows = firstRows(pupils('a', 'b', 'c', 'd', 'e'), [book('A', '2'), book('B', '1'), book('C', '1')], '1003');
  expect(rows.map(({ BookId }) => BookId)).toEqual(['A', 'A', 'B', 'C', '']);
});

it('What the teacher gave out stays; the others get the copies that are left', () => {
  const chosen = new Map([['1', 'C']]);
  const rows = firstRows(pupils('a', 'b', 'c'), [book('A', '1'), book('C', '1'), book('D', '1')], '1003', chosen);
  expect(rows.map(({ BookId }) => BookId)).toEqual(['A', 'C', 'D']);
});

it('A shuffle gives a book not had before, and no copy twice', () => {
  const bucket = [book('A', '2'), book('B', '1'), book('C', '1')];
  const rows = shuffledRows(saved('A,B', 'C', 'A', 'A,B,C'), bucket, '1003');
  expect(rows.map(({ BookId }) => BookId)).toEqual(['C', 'A', 'B', '']);
  expect(rows.map(({ booklist }) => booklist.map(({ BkId }) => BkId).join(''))).toEqual(['ABC', 'AB', 'B', '']);
});

it('The new book joins the history, and whoever has had them all is done', () => {
  const [first, second] = savedRows(saved('A,B,C', 'A,B'), [], '1003');
  expect(assignmentRecord({ ...first, BookId: 'D' }, 3)).toMatchObject({ BkId: 'A,B,C,D', Sts: 1 });
  expect(assignmentRecord({ ...second, BookId: 'C' }, 3)).toMatchObject({ BkId: 'A,B,C', Sts: 0 });
  expect(assignmentRecord({ ...second, BkId: '', BookId: 'A' }, 3)).toMatchObject({ BkId: 'A', Sts: 0 });
});
