import type { ShelfBook, ShelfChoice } from '../../core/api/library';
import { candidate, dealt, picked, setAside } from './deal';

const books = (count: number, copies: number) =>
  Array.from({ length: count }, (_, index) =>
    candidate({ BookId: index + 1, AvailBookCopies: String(copies) } as ShelfChoice),
  );
const chosen = (rows: ReturnType<typeof picked>) => rows?.map(({ SelectedBook }) => Number(SelectedBook));

it('Every book gives its first copy before any gives a second', () => {
  expect(chosen(picked(books(30, 2), 25))).toEqual([...Array(25).fill(1), ...Array(5).fill(0)]);
  expect(chosen(picked(books(10, 3), 25))).toEqual([...Array(5).fill(3), ...Array(5).fill(2)]);
  expect(picked(books(10, 2), 25)).toBeUndefined();
});

it('Another choice leaves out what was offered', () => {
  const again = picked(setAside(picked(books(50, 1), 25)!), 25);
  expect(chosen(again)).toEqual([...Array(25).fill(0), ...Array(25).fill(1)]);
});

it("The shelf's first book goes to the first pupils, boys before girls", () => {
  const pupils = [
    { id: 1, name: 'Anitha', gender: '2' },
    { id: 2, name: 'Zubin', gender: '1' },
    { id: 3, name: 'Arun', gender: '1' },
  ];
  const shelf = [
    { BookId: 7, BookCopies: '0' },
    { BookId: 8, BookCopies: '2' },
    { BookId: 9, BookCopies: 1 },
  ] as ShelfBook[];
  const deal = dealt(pupils, shelf);
  expect(deal.rows.map(({ id, BookId }) => [id, BookId])).toEqual([
    [3, 8],
    [2, 8],
    [1, 9],
  ]);
  expect(deal.left).toBe(0);
  expect(dealt(pupils, shelf.slice(0, 2)).left).toBe(-1);
});
