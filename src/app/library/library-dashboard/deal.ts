import type { ShelfBook, ShelfChoice, ShelfPupil } from '../../core/api/library';
import { BookChoice, PupilBook } from '../auto-shelf-creation/book-choices';
import { boysThenGirls } from '../../core/school/boys-first';
import { countOf } from '../common/books';

export const candidate = (book: ShelfChoice): BookChoice => ({
  IndxId: '',
  SchlId: book.SchlId,
  BookId: book.BookId,
  BookName: book.BookName,
  NumBooks: book.NumBooks,
  BookCopies: book.BookCopies,
  BookGrade: book.BookGrade,
  AvailBookCopies: book.AvailBookCopies,
  RemoveBookCopies: countOf(book.AvailBookCopies),
  ShelfId: book.ShelfId,
  isActive: '1',
  SelectedBook: '',
});

/**
 * One copy for each pupil: of every active book the first one, before any book gives a second. Undefined when the active
 * books have too few.
 */
export function picked(books: readonly BookChoice[], pupils: number): BookChoice[] | undefined {
  const rows = books.map((book) => ({ ...book }));
  for (let left = pupils; left > 0;) {
    const giving = rows.filter((row) => row.isActive && row.RemoveBookCopies > 0).slice(0, left);
    if (!giving.length) return undefined;
    for (const row of giving) {
      row.SelectedBook = countOf(row.SelectedBook) + 1;
      row.RemoveBookCopies -= 1;
    }
    left -= giving.length;
  }
  return rows;
}

/** For another choice: the books offered now are set aside. */
export const setAside = (books: readonly BookChoice[]): BookChoice[] =>
  books.map((book) => {
    if (!book.SelectedBook) return book;
    return { ...book, SelectedBook: '', RemoveBookCopies: book.RemoveBookCopies + 1, isActive: '' };
  });

export interface Deal {
  rows: PupilBook[];
  /** Copies that nobody got; below 0 the pupils without one. */
  left: number;
}

/** The first pupils get the copies of the shelf's first book, the next ones those of its second. */
export function dealt(pupils: readonly ShelfPupil[], shelf: readonly ShelfBook[]): Deal {
  const copies = shelf.flatMap(({ BookId, BookName, BookCopies }) =>
    Array.from({ length: countOf(BookCopies) }, () => ({ BookId, BookName })),
  );
  const rows = boysThenGirls(pupils).map(({ id, name, gender, phone_number, group_code_id, unique_id_no }, place) => ({
    id,
    StuName: name,
    Gender: gender,
    Phone: phone_number,
    GrpId: group_code_id,
    UnqId: unique_id_no,
    BookId: copies[place]?.BookId ?? '',
    BookName: copies[place]?.BookName ?? '',
  }));
  return { rows, left: copies.length - rows.length };
}
