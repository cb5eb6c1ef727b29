import type { ShelfBook, TaggedBook } from '../../core/api/library';
import { mismatchOf, surplusOf } from './reconciliation';

const place = { SchlId: 41, TchrId: 3, ClsId: '7', ClsSec: 'B' };
const shelf = (...books: [string, string][]) =>
  books.map(([BookId, BookCopies], index) => ({ ...place, BookId, BookCopies, ShelfId: index ? 70 : 0 }) as ShelfBook);
const held = (BookId: number, count: number, firstPupil = 1): TaggedBook[] =>
  Array.from({ length: count }, (_, index) => ({ SchlId: 41, TchrId: 3, StudentId: firstPupil + index, BookId }));

it('Every copy that no pupil holds goes off a shelf that has too many', () => {
  const issue = [...held(1, 19), ...held(2, 11, 20), ...held(9, 1, 31), ...held(0, 1, 32)];
  const records = surplusOf(shelf(['1', '20'], ['2', '12']), issue);
  expect(records).toEqual([
    { ...place, BookId: '1', BookCopies: 1, ShelfId: 0 },
    { ...place, BookId: '2', BookCopies: 1, ShelfId: 70 },
  ]);
});

it('The book of a pupil whom one list lacks goes, unless all its copies are with others', () => {
  const section = { ClsId: '7', ClsSec: 'B' };
  const present = held(1, 2);
  const tagging = [...present, ...held(1, 2, 50), ...held(2, 1, 60)];
  const record = { ...place, BookId: 1, BookCopies: '1', ShelfId: 70, StudentId: 50 };
  expect(mismatchOf(shelf(['2', '0'], ['1', '3']), present, tagging, section)).toEqual([record]);
  expect(mismatchOf(shelf(['2', '0'], ['1', '2']), present, tagging, section)).toEqual([]);
  expect(mismatchOf(shelf(['1', '9']), present, present, section)).toEqual([]);
});
