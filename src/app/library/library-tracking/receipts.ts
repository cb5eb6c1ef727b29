import type { BookReceipt, BookReceiptChange, BookReceiptSave, DeliveredBook } from '../../core/api/library';
import { Code, sameCode } from '../../core/http/envelope';

export const YES = 1;
export const NO = 2;

/** What the school says of a book that the department sent. */
export interface Receipt {
  /** Of the answer saved earlier. */
  IndxId?: Code;
  BookId: Code;
  BookTittle: Code;
  SchoolId: Code;
  Stocks: number;
  Defectives: number;
}

export const savedReceipt = ({ IndxId, BookId, BookTittle, SchoolId, ...row }: BookReceipt): Receipt => ({
  ...{ IndxId, BookId, BookTittle, SchoolId },
  Stocks: Number(row.StckRcvdYN),
  Defectives: Number(row.DfctvBksPrsnce),
});

/** A book that nothing was said of yet counts as received and sound. */
export const newReceipt = ({ IndxId, BookTittle, SchoolId }: DeliveredBook): Receipt => ({
  ...{ BookId: IndxId, BookTittle, SchoolId },
  Stocks: YES,
  Defectives: NO,
});

const other = (answer: number) => (answer === YES ? NO : YES);

/** What didn't arrive can't be damaged. */
export const withStocks = (line: Receipt): Receipt => ({ ...line, Stocks: other(line.Stocks), Defectives: NO });
export const withDefectives = (line: Receipt): Receipt =>
  line.Stocks === NO ? line : { ...line, Defectives: other(line.Defectives) };

export const isAnswered = ({ Stocks, Defectives }: Receipt) => !!Stocks && !!Defectives;

/** What was sent without an answer may have got its id meanwhile. */
export const withIdOf = (line: Receipt, told: readonly Receipt[]): Receipt => ({
  ...line,
  IndxId: told.find(({ BookId }) => sameCode(BookId, line.BookId))?.IndxId ?? line.IndxId,
});

export const changedReceipt = ({ IndxId, Stocks, Defectives }: Receipt): BookReceiptChange => {
  return { IndxId, StckRcvdYN: Stocks, DfctvBksPrsnce: Defectives };
};

export const firstReceipt = (line: Receipt): BookReceiptSave => {
  return { ...changedReceipt(line), IndxId: '', SchoolId: line.SchoolId, BookId: line.BookId };
};

/** Whether both say the same of every book. */
export const isSameAnswer = (some: readonly Receipt[], others: readonly Receipt[]) =>
  some.length === others.length &&
  some.every((line) =>
    others.some(
      ({ BookId, Stocks, Defectives }) =>
        sameCode(BookId, line.BookId) && Stocks === line.Stocks && Defectives === line.Defectives,
    ),
  );
