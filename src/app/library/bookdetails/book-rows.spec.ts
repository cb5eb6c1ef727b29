import type { LibraryBookRow } from '../../core/api/library';
import { bandOf, booksIn, found } from './book-rows';

const rows = [
  { book_name: 'Harbour', book_copies: '3', book_grade: '2' },
  { book_name: 'Numbers', book_copies: '12', book_grade: 3 },
  { book_name: 'SHARP', book_copies: 1, book_grade: '4' },
  { book_name: '6 to 8 and more', book_copies: null, book_grade: '1' },
] as LibraryBookRow[];

it.each([
  ['', [0, 1, 2, 3]],
  [' 6 to 8 ', [0]],
  ['6 TO 8', [3]],
  ['har', [0, 2]],
  ['2', [0, 1]],
])('"%s" finds %j', (text, places) => {
  expect(found(rows, text)).toEqual(places.map((place) => rows[place]));
});

it('Each list has its own rows; unknown ones show all books', () => {
  const result = { BooksFrmShelfDetails: [1], NoOfBooksAddedInShelf: [2], NoOfBooksAvailableLibrary: [3] };
  expect([undefined, '1', '2', 3, '7'].map((list) => booksIn(result as any, list))).toEqual([[1], [1], [2], [3], [1]]);
  expect(booksIn({}, 2)).toBeUndefined();
  expect(['1', 2, '3', 4, ''].map(bandOf)).toEqual(['1 to 5', '6 to 8', '9 to 10', '11 to 12', '11 to 12']);
});
