import type { LibraryBookRow, LibraryBooks } from '../../core/api/library';
import { Code, sameCode } from '../../core/http/envelope';

/** By grade code, from 1. */
const BANDS = ['1 to 5', '6 to 8', '9 to 10', '11 to 12'];

export const bandOf = (grade: Code) => BANDS[Number(grade) - 1] ?? '11 to 12';

/** The rows of the list that the user came for: 2 the books on shelves, 3 those in the library, else all. */
export function booksIn(result: LibraryBooks | undefined, list: Code): LibraryBookRow[] | undefined {
  if (sameCode(list, 2)) return result?.NoOfBooksAddedInShelf;
  if (sameCode(list, 3)) return result?.NoOfBooksAvailableLibrary;
  return result?.BooksFrmShelfDetails;
}

/** A grade band finds its books; any other text what contains it. */
export function found(rows: readonly LibraryBookRow[], search: string): readonly LibraryBookRow[] {
  const text = search.trim();
  const band = BANDS.indexOf(text) + 1;
  if (band) return rows.filter(({ book_grade }) => sameCode(book_grade, band));
  const fields = ['book_name', 'book_copies', 'book_grade'] as const;
  const holds = (value: unknown) =>
    String(value ?? '')
      .toLowerCase()
      .includes(text.toLowerCase());
  return rows.filter((row) => fields.some((field) => holds(row[field])));
}
