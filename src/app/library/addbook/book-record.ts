import type { LibraryBookRow, LibraryBookSave } from '../../core/api/library';
import { Code } from '../../core/http/envelope';
import { countOf, isId } from '../common/books';

/** The genre that is told in words. */
export const OTHER_GENRE = 11;

/** By grade code, from 1. */
export const GRADES = ['4 to 5', '6 to 8', '9 to 10', '11 to 12'].map((label, index) => ({ label, code: index + 1 }));

/** What the user says of a book, in the server's names. */
export type BookEntry = Pick<LibraryBookSave, 'BkNam' | 'Bkcps' | 'BkGenre' | 'ReMarks' | 'BkGrd'>;

/** A book as the school's list has it, or as the address tells of it. */
export type ListedBook = Partial<LibraryBookRow>;

/** A zero, or blanks alone. */
const isZero = (text: Code) => Number(text) === 0;

/** Why a complete form can't be saved. `least` is the number of copies that a book on a shelf must keep. */
export function problemOf({ BkNam, Bkcps }: BookEntry, least?: Code): string {
  if (isZero(Bkcps) || isZero(BkNam)) return 'Invalid value not allowed 0';
  return Number(Bkcps) < Number(least) ? `Minimum ${least} allowed` : '';
}

export const isOnShelf = (book: ListedBook | undefined) => isId(book?.InShelf);

/** A row of the school's list in the names in which a book is entered. */
export const entryOf = (book: ListedBook): Record<keyof BookEntry, Code> => ({
  BkNam: book.book_name,
  Bkcps: book.book_copies,
  BkGenre: book.book_genre,
  ReMarks: book.book_remarks,
  BkGrd: book.book_grade,
});

/** What is said of a book, as text: two entries that say the same have the same. */
export const contentOf = ({ BkNam, Bkcps, BkGenre, ReMarks, BkGrd }: Record<keyof BookEntry, Code>) =>
  JSON.stringify([BkNam, countOf(Bkcps), BkGenre, ReMarks, BkGrd].map((value) => String(value ?? '').trim()));

/** What another phone may have changed of a book: a class takes it on its shelf, or somebody says else of it. */
export const valueOf = (book: ListedBook, entry = entryOf(book)) => [isOnShelf(book), contentOf(entry)];
