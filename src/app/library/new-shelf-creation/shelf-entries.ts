import type { FreeCopies, ShelfBook, ShelfChoice } from '../../core/api/library';
import { Code } from '../../core/http/envelope';
import { countOf, gradeOf, oncePerBook } from '../common/books';

/** A book with the number of copies that the teacher takes for the shelf. */
export interface EntryRow extends ShelfChoice {
  IndxId: '';
  SelectedBook: number | '';
}

/** The books of the library's file that suit the class, with the free copies as they are now. */
export function booksForClass(file: readonly ShelfChoice[], classId: Code): ShelfChoice[] {
  const grade = gradeOf(classId);
  return oncePerBook(file, 'BookId').filter((book) => !grade || Number(book.BookGrade) === grade);
}

/** The file is made once a day; `recent` has what changed since. */
export function withRecentCopies<T extends FreeCopies>(books: readonly T[], recent: readonly FreeCopies[]): T[] {
  const copies = new Map(recent.map((row) => [Number(row.BookId), row.AvailBookCopies]));
  return books.map((book) => {
    const id = Number(book.BookId);
    return copies.has(id) ? { ...book, AvailBookCopies: copies.get(id) } : book;
  });
}

/** Of the library, or of a shelf: its books tell less. */
export const entryRow = (book: ShelfBook | ShelfChoice): EntryRow => ({
  NumBooks: '',
  BookGrade: '',
  ...book,
  BookName: String(book.BookName ?? ''), // "1984" may arrive as a number
  AvailBookCopies: ('AvailBookCopies' in book && book.AvailBookCopies) || '0',
  IndxId: '',
  SelectedBook: '',
});

/** What is wrong with a number of copies for a book, when the others already make `others`. */
export function refusalOf(
  copies: number,
  row: EntryRow,
  others: number,
  limit: number,
): 'students' | 'copies' | undefined {
  if (copies && others + copies > limit) return 'students';
  return copies > countOf(row.AvailBookCopies) ? 'copies' : undefined;
}

export function found<T extends { BookName: string }>(rows: readonly T[], term: string): T[] {
  return rows.filter(({ BookName }) => BookName.toLowerCase().includes(term.toLowerCase()));
}
