import type { ShelfAssignment, ShelfPupil } from '../../core/api/library';
import { Code, sameCode } from '../../core/http/envelope';
import { BookCopies, countOf, firstId, isId } from '../common/books';
import type { ShelfReading } from '../common/class-shelf.service';

/** A pupil in the issue list, with the book that is theirs. */
export interface IssueRow {
  IndxId: Code;
  /** The pupil. */
  id: Code;
  StuName: string;
  Gender: Code;
  /** Empty without a book. */
  BookId: Code;
  BookName: string;
  ClsId: Code;
  ClsSec: Code;
  SchlId: Code;
  ShuffleId: Code;
  TchrId: Code;
  ShelfId: Code;
  /** The server has the book in this row; any other was only picked on this visit. */
  isSaved: boolean;
}

export function issuedRows(issue: readonly ShelfAssignment[]): IssueRow[] {
  const shuffle = firstId(issue, 'ShuffleId');
  return issue.map((row) => {
    const holds = isId(row.BookId);
    const { IndxId, ClsId, ClsSec, SchlId, TchrId, ShelfId } = row;
    return {
      IndxId,
      ClsId,
      ClsSec,
      SchlId,
      TchrId,
      ShelfId,
      id: row.StudentId,
      StuName: row.StudentName,
      Gender: row.Gender,
      BookId: holds ? row.BookId : '',
      BookName: holds ? (row.BookName ?? '') : '',
      ShuffleId: isId(row.ShuffleId) ? row.ShuffleId : shuffle,
      isSaved: holds,
    };
  });
}

/** Before the first issue. */
export const pupilRows = (pupils: readonly ShelfPupil[]): IssueRow[] =>
  pupils.map(({ id, name, gender }) => ({
    IndxId: '',
    ClsId: '',
    ClsSec: '',
    SchlId: '',
    ShuffleId: '',
    TchrId: '',
    ShelfId: '',
    id,
    StuName: name,
    Gender: gender,
    BookId: '',
    BookName: '',
    isSaved: false,
  }));

/** Until every pupil has had every book. */
export const shufflesLeft = (rows: readonly IssueRow[]) => rows.length - countOf(rows[0]?.ShuffleId);

/** Each pupil gets the book of the next one in the list, the last one that of the first. */
export const passedOn = (rows: readonly IssueRow[]): IssueRow[] =>
  rows.map((row, place) => {
    const { BookId, BookName } = rows[(place + 1) % rows.length];
    return { ...row, BookId, BookName, isSaved: false };
  });

export const withoutCopy = (free: readonly BookCopies[], id: Code): BookCopies[] =>
  free
    .map((book) => (sameCode(book.BookId, id) ? { ...book, BookCopies: book.BookCopies - 1 } : book))
    .filter(({ BookCopies }) => BookCopies > 0);

/** A book of which the last copy had gone comes back at the head of the list. */
export function withCopy(free: readonly BookCopies[], { BookId, BookName }: IssueRow): BookCopies[] {
  if (!free.some((book) => sameCode(book.BookId, BookId))) return [{ BookId, BookName, BookCopies: 1 }, ...free];
  return free.map((book) => (sameCode(book.BookId, BookId) ? { ...book, BookCopies: book.BookCopies + 1 } : book));
}

/** What was picked before, for those who still have no book, as far as there are copies. */
export function pickedAgain(rows: readonly IssueRow[], free: readonly BookCopies[], picks: readonly IssueRow[]) {
  let left = free;
  const picked = rows.map((row): IssueRow => {
    const pick = !row.BookId && picks.find(({ id }) => sameCode(id, row.id));
    const book = pick && left.find(({ BookId }) => sameCode(BookId, pick.BookId));
    if (!book) return row;
    left = withoutCopy(left, book.BookId);
    return { ...row, BookId: book.BookId, BookName: book.BookName };
  });
  return { rows: picked, free: left };
}

/** What the server has once it has taken the row's book off the shelf. */
export const withoutBookOf = ({ shelf, issue }: ShelfReading, { id, BookId }: IssueRow): ShelfReading => {
  const place = shelf?.findIndex((row) => sameCode(row.BookId, BookId) && countOf(row.BookCopies));
  return {
    shelf: shelf?.map((row, index) => {
      return index === place ? { ...row, BookCopies: countOf(row.BookCopies) - 1 } : row;
    }),
    issue: issue?.map((row) => (sameCode(row.StudentId, id) ? { ...row, BookId: '0' } : row)),
  };
};

/** The day from which the class may shuffle again, a fortnight after the last time: "2024-06-15". */
export function unlockDay(lastAssigned: Code): string {
  const text = String(lastAssigned ?? '');
  const [, day] = /^(\d{4}-\d\d-\d\d)/.exec(text) ?? [];
  const date = new Date(day ?? text);
  if (Number.isNaN(date.getTime())) return '';
  if (!day) date.setMinutes(date.getMinutes() - date.getTimezoneOffset()); // read as local time
  date.setUTCDate(date.getUTCDate() + 14);
  return date.toISOString().slice(0, 10);
}
