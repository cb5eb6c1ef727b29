import type { ShelfBook, ShelfOwner, ShelfRemoval, TaggedBook } from '../../core/api/library';
import { Code, sameCode } from '../../core/http/envelope';
import { countOf, isId, shelfIdOf } from '../common/books';

const sameBook = (a: { BookId: Code }, b: { BookId: Code }) => Number(a.BookId) === Number(b.BookId);
const holds = (row: TaggedBook) => isId(row.BookId);

/** The shelf with its copies as numbers, for counting off. */
const counted = (shelf: readonly ShelfBook[]) => shelf.map((row) => ({ ...row, BookCopies: countOf(row.BookCopies) }));

/** More copies than pupils: each copy that no pupil holds goes off the shelf. */
export function surplusOf(shelf: readonly ShelfBook[], issue: readonly TaggedBook[]): ShelfRemoval[] {
  const left = counted(shelf);
  for (const held of issue.filter(holds)) {
    const row = left.find((row) => sameBook(row, held) && row.BookCopies > 0);
    if (row) row.BookCopies--;
  }
  return left
    .filter((row) => row.BookCopies > 0)
    .map(({ SchlId, TchrId, ClsId, ClsSec, BookId, BookCopies, ShelfId }) => {
      return { SchlId, TchrId, ClsId, ClsSec, BookId, BookCopies, ShelfId };
    });
}

/**
 * The books of pupils whom only one of the server's two lists knows: one copy goes off the shelf for each, as long as there
 * are copies that nobody else holds.
 */
export function mismatchOf(
  shelf: readonly ShelfBook[],
  issue: readonly TaggedBook[],
  tagging: readonly TaggedBook[],
  section: Pick<ShelfOwner, 'ClsId' | 'ClsSec'>,
): ShelfRemoval[] {
  const left = counted(shelf);
  for (const row of left) {
    row.BookCopies = Math.max(0, row.BookCopies - issue.filter((held) => sameBook(row, held)).length);
  }
  const missingIn = (others: readonly TaggedBook[]) => (row: TaggedBook) =>
    !others.some((other) => sameCode(other.StudentId, row.StudentId));
  const strangers = [...issue.filter(missingIn(tagging)), ...tagging.filter(missingIn(issue))];
  return strangers.filter(holds).flatMap((stranger) => {
    const row = left.find((row) => sameBook(row, stranger) && row.BookCopies > 0);
    if (!row) return [];
    row.BookCopies--;
    const { SchlId, TchrId, BookId, StudentId } = stranger;
    return [{ SchlId, TchrId, ...section, BookId, BookCopies: '1', ShelfId: shelfIdOf(shelf), StudentId }];
  });
}
