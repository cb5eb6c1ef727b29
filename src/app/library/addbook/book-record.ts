import type { LibraryBookRow, LibraryBookSave } from '../../core/api/library';
import { Code, sameCode } from '../../core/http/envelope';
import { isId } from '../common/books';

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

const FIELDS = [
  ['BkNam', 'book_name'],
  ['Bkcps', 'book_copies'],
  ['BkGenre', 'book_genre'],
  ['BkGrd', 'book_grade'],
  ['ReMarks', 'book_remarks'],
] as const;

/** Whether a row of the school's list is the book that was sent. */
export const isBook = (row: ListedBook, sent: BookEntry) =>
  FIELDS.every(([own, listed]) => sameCode(sent[own], row[listed]));

export const isSameBook = (one: ListedBook, other: ListedBook) =>
  FIELDS.every(([, listed]) => sameCode(one[listed], other[listed]));

export const isOnShelf = (book: ListedBook | undefined) => isId(book?.InShelf);

export const isSameEntry = (one: BookEntry, other: BookEntry) =>
  FIELDS.every(([field]) => sameCode(one[field], other[field]));
