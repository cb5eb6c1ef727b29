import type { ShelfChoice } from '../../core/api/library';
import { Code, sameCode } from '../../core/http/envelope';
import { countOf, isId } from '../common/books';

/** A book that may stand on the shelf, with the copies chosen of it. */
export interface BookChoice extends ShelfChoice {
  IndxId: '';
  /** Free ones that are not chosen yet. */
  RemoveBookCopies: number;
  /** "1" until a refresh has set it aside. */
  isActive: '1' | '';
  SelectedBook: Code;
  isChange?: boolean;
}

/** Those that can take another one's place. */
export const replacements = (rows: readonly BookChoice[]) =>
  rows.filter((row) => countOf(row.RemoveBookCopies) > 0 && !row.SelectedBook);

/** The chosen book comes, with one copy, where the other one stood. */
export function replaced(rows: readonly BookChoice[], old: BookChoice, chosen: Code): BookChoice[] {
  const place = rows.indexOf(old);
  const other = rows.findIndex((row) => sameCode(row.BookId, chosen));
  return rows.map((row, index) => {
    if (index === place) return { ...rows[other], SelectedBook: '1', isChange: false };
    return index === other ? { ...old, SelectedBook: '', isChange: false } : row;
  });
}

/** Whether as many books as there are pupils are left besides those offered now. */
export const canRefresh = (rows: readonly BookChoice[], pupils: number) =>
  pupils <= rows.filter(({ isActive }) => isActive === '1').length - pupils;

/** A pupil with the book that is meant for them. */
export interface PupilBook {
  id: Code;
  StuName: string;
  BookId: Code;
  BookName: string;
  IndxId?: Code;
  ClsId?: Code;
  ClsSec?: Code;
  SchlId?: Code;
  ShuffleId?: Code;
  TchrId?: Code;
  Gender?: Code;
  ShelfId?: Code;
}

const FIELDS = [
  'IndxId',
  'id',
  'BookId',
  'BookName',
  'ClsId',
  'ClsSec',
  'SchlId',
  'ShuffleId',
  'TchrId',
  'StuName',
  'Gender',
  'ShelfId',
] as const satisfies (keyof PupilBook)[];

export const pupilBook = (row: PupilBook): PupilBook => {
  const book = Object.fromEntries(FIELDS.map((field) => [field, row[field] ?? ''])) as Partial<PupilBook> as PupilBook;
  return isId(book.BookId) ? book : { ...book, BookId: '' };
};
