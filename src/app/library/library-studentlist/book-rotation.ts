import type { AssignmentRow, AssignmentSave, BucketBookRow, SavedAssignmentRow } from '../../core/api/library';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { boysThenGirls } from '../../core/school/boys-first';
import { countOf, isId, sumOf } from '../common/books';

/** The book of which there are most copies comes first. Copies that were added later stand in a row of their own. */
export const bucketOf = (rows: readonly BucketBookRow[]) =>
  [...Map.groupBy(rows, ({ BkId }) => String(BkId).trim()).values()]
    .map((same) => ({ ...same[0], BkQty: String(sumOf(same, 'BkQty')) }))
    .toSorted((a, b) => countOf(b.BkQty) - countOf(a.BkQty));

const historyOf = (row: SavedAssignmentRow) => String(row.BkId ?? '');

const savedRow = (row: SavedAssignmentRow, TchId: Code) => ({
  IndxId: row.IndexId,
  TchId,
  StuId: row.StuId,
  BkId: historyOf(row),
  gender: row.Gender,
  name: String(row.StuName ?? ''),
  checkbox: '' as const,
});

const ordered = (saved: readonly SavedAssignmentRow[]) => boysThenGirls(saved, 'Gender', 'StuName');

export const savedRows = (
  saved: readonly SavedAssignmentRow[],
  bucket: BucketBookRow[],
  TchId: Code,
): AssignmentRow[] =>
  ordered(saved).map((row) => ({
    ...savedRow(row, TchId),
    BookId: isId(row.CurBkId) ? row.CurBkId : '',
    booklist: bucket,
    readonly: 1,
  }));

/** One copy for each pupil, as far as they reach. By pupil, `chosen` has the books that the teacher gave out. */
export function firstRows(
  pupils: readonly Row[],
  bucket: BucketBookRow[],
  TchId: Code,
  chosen: ReadonlyMap<string, Code> = new Map(),
): AssignmentRow[] {
  const copies = bucket.flatMap(({ BkId, BkQty }) => Array.from({ length: countOf(BkQty) }, (): Code => BkId));
  for (const book of chosen.values()) {
    const place = copies.findIndex((id) => sameCode(id, book));
    if (place >= 0) copies.splice(place, 1);
  }
  return boysThenGirls(pupils).map(({ id, gender, name }) => ({
    IndxId: '',
    TchId,
    StuId: id,
    BookId: chosen.get(String(id)) ?? copies.shift() ?? '',
    BkId: '',
    gender,
    name: String(name ?? ''),
    booklist: bucket,
    readonly: 2,
    checkbox: '',
  }));
}

/** Everybody gets a book that they have not had, as long as there are copies. */
export function shuffledRows(
  saved: readonly SavedAssignmentRow[],
  bucket: readonly BucketBookRow[],
  TchId: Code,
): AssignmentRow[] {
  const left = bucket.map((book) => ({ ...book, BkQty: countOf(book.BkQty) }));
  return ordered(saved).map((row) => {
    const history = historyOf(row);
    const available = left.filter((book) => book.BkQty).map((book) => ({ ...book }));
    const book = left.find((book) => book.BkQty && !history.split(',').some((id) => sameCode(id, book.BkId)));
    if (book) book.BkQty -= 1;
    return {
      ...savedRow(row, TchId),
      BookId: book?.BkId ?? '',
      booklist: book ? available.filter(({ BkId }) => !sameCode(BkId, history)) : [],
      readonly: '1',
    };
  });
}

/** Who holds and had what, in whatever order and form it arrives. */
export const printOf = (rows: readonly Pick<SavedAssignmentRow, 'StuId' | 'CurBkId' | 'BkId'>[] = []) =>
  rows
    .map(({ StuId, CurBkId, BkId }) => `${StuId}:${CurBkId}:${BkId ?? ''}`)
    .sort()
    .join();

/** `Sts` is 1 for a pupil who has had all of the bucket's books. */
export const assignmentRecord = (row: AssignmentRow, books: number): AssignmentSave => ({
  ...row,
  BkId: row.BkId ? `${row.BkId},${row.BookId}` : String(row.BookId),
  Sts: row.BkId.split(',').length === books ? 1 : 0,
});
