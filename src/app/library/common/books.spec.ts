/*
 * Pins down how counts, ids, grade bands and typing rules cope with values that arrive as numbers,
 * texts or nothing.
 */
import { copiesByBook, gradeOf, shelfIdOf, sumOf } from './books';
import { brokenRule } from './count-rules';

it('Counts add up as numbers, whatever they arrive as', () => {
  expect(sumOf([{ n: '1' }, { n: 1 }, { n: '' }, { n: null }, {}, { n: '12' }], 'n')).toBe(14);
});

// Ids are grouped as texts, so 7 and '7' meet and 1 + 2 gives 3. The id keeps the form of its
// first row, and Boats drops out with 0 copies.
it('A book that a shelf names in two rows is one book with the copies of both', () => {
  const rows = [
    { BookId: 7, BookName: 'Crow', BookCopies: '1' },
    { BookId: 8, BookName: 'Boats', BookCopies: '0' },
    { BookId: '7', BookName: 'Crow', BookCopies: 2 },
  ];
  expect(copiesByBook(rows)).toEqual([{ BookId: 7, BookName: 'Crow', BookCopies: 3 }]);
});

it('A shelf has the first id that is one', () => {
  expect(
    shelfIdOf([{ ShelfId: 0 }, { ShelfId: '0' }, { ShelfId: '' }, { ShelfId: null }, { ShelfId: 31 }, { ShelfId: 7 }]),
  ).toBe(31);
  expect(shelfIdOf([])).toBe('');
});

// The classes sit on both sides of each limit: 5 and 6, 8 and 9, 10 and 11, 12 and 13.
it('Each class has its grade band; those before the first have none', () => {
  const classes = ['1', 5, 6, '8', 9, 10, 11, '12', 13, 15];
  expect(classes.map(gradeOf)).toEqual([1, 1, 2, 2, 3, 3, 4, 4, undefined, undefined]);
});

// '1x' fails because the pattern must cover the whole text; '[0-9' can't be compiled and is
// ignored.
it('A count keeps to the rules that it has; a broken pattern is none', () => {
  expect(brokenRule('', { required: true, pattern: '[0-9]+' })).toBe('required');
  expect(brokenRule('', { minLength: 1, pattern: '[0-9]+' })).toBeUndefined();
  expect(brokenRule('123', { maxLength: '2' })).toBe('maxLength');
  expect(brokenRule('1x', { pattern: '[0-9]*' })).toBe('pattern');
  expect(brokenRule('1x', { pattern: '[0-9' })).toBeUndefined();
});
