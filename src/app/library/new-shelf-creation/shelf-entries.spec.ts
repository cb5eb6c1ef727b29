import type { ShelfChoice } from '../../core/api/library';
import { booksForClass, entryRow, refusalOf, withRecentCopies } from './shelf-entries';

const books = [
  { BookId: 1, BookName: 'Crow', BookGrade: 1, AvailBookCopies: '3' },
  { BookId: 2, BookName: 'Rivers', BookGrade: '2', AvailBookCopies: 4 },
  { BookId: 3, BookName: 'Boats', BookGrade: 2 },
  { BookId: '2', BookName: 'Rivers', BookGrade: '2', AvailBookCopies: 4 },
] as ShelfChoice[];

it('A class is offered the books of its grade, each once, and a class before the first all of them', () => {
  expect(booksForClass(books, '7').map(({ BookName }) => BookName)).toEqual(['Rivers', 'Boats']);
  expect(booksForClass(books, '14')).toHaveLength(3);
});

it('What changed since the file was made counts, the last answer for a book most', () => {
  const recent = [
    { BookId: '2', AvailBookCopies: 1 },
    { BookId: 2, AvailBookCopies: '0' },
  ];
  expect(withRecentCopies(books.slice(0, 3), recent).map((book) => book.AvailBookCopies)).toEqual([
    '3',
    '0',
    undefined,
  ]);
});

it.each([
  [2, 28, 30, undefined],
  [3, 28, 30, 'students'],
  [5, 0, 30, 'copies'],
  [0, 31, 30, undefined],
  [1, 0, 0, 'students'], // no pupils
  [1, 0, -2, 'students'], // more copies on the shelf than pupils
])('%i copies beside %i others, of %i: %s', (copies, others, limit, refusal) => {
  expect(refusalOf(copies, entryRow(books[0]), others, limit)).toBe(refusal);
});
