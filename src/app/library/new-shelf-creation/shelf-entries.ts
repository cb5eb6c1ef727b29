import { Code, Row } from '../../core/http/envelope';
import { countOf, gradeOf, oncePerBook } from '../common/books';

/** A book with the number of copies that the teacher takes for the shelf. */
export interface EntryRow extends Row {
  IndxId: '';
  BookId: Code;
  BookName: string;
  AvailBookCopies: Code;
  BookCopies: Code;
  SelectedBook: number | '';
}

/** The books of the library's file that suit the class, with the free copies as they are now. */
export function booksForClass(file: readonly Row[], classId: Code): Row[] {
  const grade = gradeOf(classId);
  return oncePerBook(file).filter((book) => !grade || Number(book['BookGrade']) === grade);
}

/** The file is made once a day; `recent` has what changed since. */
export function withRecentCopies<T extends Row>(books: readonly T[], recent: readonly Row[]): T[] {
  const copies = new Map(recent.map((row) => [Number(row['BookId']), row['AvailBookCopies'] as Code]));
  return books.map((book) => {
    const id = Number(book['BookId']);
    return copies.has(id) ? { ...book, AvailBookCopies: copies.get(id) } : book;
  });
}

export const entryRow = (book: Row): EntryRow => ({
  IndxId: '',
  SchlId: book['SchlId'],
  BookId: book['BookId'],
  BookName: String(book['BookName'] ?? ''),
  NumBooks: book['NumBooks'],
  BookCopies: book['BookCopies'],
  BookGrade: book['BookGrade'],
  AvailBookCopies: book['AvailBookCopies'] ?? '0',
  ShelfId: book['ShelfId'],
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
