import type { ShelfBook } from '../../core/api/library';
import { Code } from '../../core/http/envelope';

/** The server hands out the school's books by the hundred. */
export const BOOKS_OF_A_PAGE = 100;

/** Counts arrive as numbers, as texts and as nothing at all. */
export const countOf = (value: Code): number => Number(value) || 0;

/** The sum of a field over rows, as numbers: `sumOf(shelf, 'BookCopies')`. */
export const sumOf = <T>(rows: readonly T[], field: keyof T): number =>
  rows.reduce((sum, row) => sum + countOf(row[field] as Code), 0);

/** The first id that is one: neither 0 nor empty. */
export const firstId = <T>(rows: readonly T[], field: keyof T): Code =>
  (rows.find((row) => isId(row[field] as Code))?.[field] as Code) ?? '';

export const isId = (id: Code): boolean => !['', '0'].includes(String(id ?? '').trim());

/** The id of a class shelf, of which some rows may lack it. */
export const shelfIdOf = (shelf: readonly Pick<ShelfBook, 'ShelfId'>[]): Code => firstId(shelf, 'ShelfId');

/** A book with its copies. */
export interface BookCopies {
  BookId: Code;
  BookName: string;
  BookCopies: number;
}

/** Each book that has copies, with all of them: a shelf may name it in several rows. */
export function copiesByBook(rows: readonly Pick<ShelfBook, keyof BookCopies>[]): BookCopies[] {
  const books = Map.groupBy(rows, (row) => String(row.BookId));
  return [...books.values()]
    .map((own) => ({
      BookId: own[0].BookId,
      BookName: own[0].BookName ?? '',
      BookCopies: sumOf(own, 'BookCopies'),
    }))
    .filter(({ BookCopies }) => BookCopies > 0);
}

/** A book that a list names twice is one row: in its first place, as it is told last. */
export const oncePerBook = <T>(rows: readonly T[], id: keyof T): T[] => [
  ...new Map(rows.map((row) => [String(row[id]), row])).values(),
];

/** A book of which the teacher takes copies for a shelf. */
export interface ChosenBook {
  BookName: string;
  AvailBookCopies?: Code;
  SelectedBook: Code;
}

/** More copies are chosen than the library has by now: another class was quicker. */
export const isGone = (book: ChosenBook): boolean =>
  countOf(book.SelectedBook) > Math.max(0, countOf(book.AvailBookCopies)); // a server may count below 0

/** The code of the grade band whose books suit a class. Nothing for the classes before the first: all books suit them. */
export function gradeOf(classId: Code): number | undefined {
  const cls = Number(classId);
  if (cls > 12) return undefined;
  return cls > 10 ? 4 : cls > 8 ? 3 : cls > 5 ? 2 : 1;
}
