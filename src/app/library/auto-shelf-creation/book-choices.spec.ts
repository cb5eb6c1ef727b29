import { BookChoice, canRefresh, PupilBook, pupilBook, replaced, replacements } from './book-choices';

const book = (BookId: number, SelectedBook: string, RemoveBookCopies = 1): BookChoice => {
  return { BookId, BookName: `Book ${BookId}`, SelectedBook, RemoveBookCopies, isActive: '1' } as BookChoice;
};

it('A book that comes in place of another one stands where that stood, with one copy', () => {
  const rows = [book(1, '2'), book(2, '1'), book(3, ''), book(4, '', 0)];
  expect(replacements(rows).map(({ BookId }) => BookId)).toEqual([3]);
  const changed = replaced(rows, rows[0], '3');
  expect(changed.map((row) => [row.BookId, row.SelectedBook])).toEqual([
    [3, '1'],
    [2, '1'],
    [1, ''],
    [4, ''],
  ]);
});

it('A new choice needs as many other books as there are pupils', () => {
  const rows = Array.from({ length: 59 }, (_, index) => book(index, ''));
  expect(canRefresh(rows, 30)).toBe(false);
  expect(canRefresh([...rows, book(60, '')], 30)).toBe(true);
});

it('A pupil without a book has an empty one, and only the known fields', () => {
  const row = pupilBook({ id: 5, StuName: 'Nila', BookId: '0', BookName: '', Phone: '5' } as PupilBook);
  expect(row).toMatchObject({ id: 5, BookId: '', ShelfId: '' });
  expect(row).not.toHaveProperty('Phone');
});
