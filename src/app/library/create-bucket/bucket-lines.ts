import type { BucketBookSave, ClassBook } from '../../core/api/library';
import { Code } from '../../core/http/envelope';
import { countOf } from '../common/books';

/** A book with the quantity that the class takes of it. */
export type BucketLine = BucketBookSave & { BkQty: string };

type Owner = Pick<BucketLine, 'SchlId' | 'TchId' | 'Cls' | 'Sec'>;

/** By title, in the order of the characters. */
export const byTitle = (books: readonly ClassBook[]) =>
  books.toSorted((a, b) => Number(a.BkName > b.BkName) - Number(a.BkName < b.BkName));

export const bucketLine = (book: ClassBook, { SchlId, TchId, Cls, Sec }: Owner): BucketLine => ({
  IndxId: '',
  SchlId,
  TchId,
  BkId: book.IndexId,
  BkNam: String(book.BkName ?? ''),
  BkCpy: book.BkCopies,
  BkQty: '',
  Cls,
  Sec,
});

export const isNumber = (text: string) => /^[0-9]*$/.test(text);

/** The quantities typed on this visit: those of the lines now in view take the place of older ones. */
export function withQuantities(typed: ReadonlyMap<string, number>, lines: readonly BucketLine[], changed: Code) {
  const quantities = new Map(typed);
  quantities.delete(String(changed));
  for (const { BkId, BkQty } of lines) if (BkQty) quantities.set(String(BkId), countOf(BkQty));
  return quantities;
}
