import { Code, Row } from '../../core/http/envelope';

/** Counts arrive as numbers, as texts and as nothing at all. */
export const countOf = (value: Code): number => Number(value) || 0;

/** The sum of a field over rows, as numbers: `sumOf(shelf, 'BookCopies')`. */
export const sumOf = (rows: readonly Row[], field: string): number =>
  rows.reduce((sum, row) => sum + countOf(row[field]), 0);

/** The first id that is one: neither 0 nor empty. */
export const firstId = (rows: readonly Row[], field: string): Code =>
  rows.find((row) => isId(row[field]))?.[field] ?? '';

export const isId = (id: Code): boolean => !['', '0'].includes(String(id ?? '').trim());

/** The id of a class shelf, of which some rows may lack it. */
export const shelfIdOf = (shelf: readonly Row[]): Code => firstId(shelf, 'ShelfId');

/** Each book that has copies, with all of them: a shelf may name it in several rows. */
export function copiesByBook(rows: readonly Row[]): { BookId: Code; BookName: string; BookCopies: number }[] {
  const books = Map.groupBy(rows, (row) => String(row['BookId']));
  return [...books.values()]
    .map((own) => ({
      BookId: own[0]['BookId'],
      BookName: own[0]['BookName'],
      BookCopies: sumOf(own, 'BookCopies'),
    }))
    .filter(({ BookCopies }) => BookCopies > 0);
}

/** A book that a list names twice is one row: in its first place, as it is told last. */
export const oncePerBook = <T extends Row>(rows: readonly T[], id = 'BookId'): T[] => [
  ...new Map(rows.map((row) => [String(row[id]), row])).values(),
];

/** More copies are chosen than the library has by now: another class was quicker. */
export const isGone = (book: Row): boolean =>
  countOf(book['SelectedBook']) > Math.max(0, countOf(book['AvailBookCopies'])); // a server may count below 0

/** The code of the grade band whose books suit a class. Nothing for the classes before the first: all books suit them. */
export function gradeOf(classId: Code): number | undefined {
  const cls = Number(classId);
  if (cls > 12) return undefined;
  return cls > 10 ? 4 : cls > 8 ? 3 : cls > 5 ? 2 : 1;
}
