import type { BookReceipt, BookReceiptChange, BookReceiptSave, DeliveredBook } from '../../core/api/library';
import { RowRules } from '../../core/http/edited-record';
import { Code } from '../../core/http/envelope';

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
  /** By the user. */
  isChanged?: true;
}

export const savedReceipt = ({ IndxId, BookId, BookTittle, SchoolId, ...row }: BookReceipt): Receipt => ({
  IndxId,
  BookId,
  BookTittle,
  SchoolId,
  Stocks: Number(row.StckRcvdYN),
  Defectives: Number(row.DfctvBksPrsnce),
});

/** A book that nothing was said of yet counts as received and sound. */
export const newReceipt = ({ IndxId, BookTittle, SchoolId }: DeliveredBook): Receipt => ({
  BookId: IndxId,
  BookTittle,
  SchoolId,
  Stocks: YES,
  Defectives: NO,
});

const other = (answer: number) => (answer === YES ? NO : YES);

/** What didn't arrive can't be damaged. */
export const withStocks = (line: Receipt): Receipt => {
  return { ...line, Stocks: other(line.Stocks), Defectives: NO, isChanged: true };
};
export const withDefectives = (line: Receipt): Receipt =>
  line.Stocks === NO ? line : { ...line, Defectives: other(line.Defectives), isChanged: true };

export const isAnswered = ({ Stocks, Defectives }: Receipt) => !!Stocks && !!Defectives;

export const RECEIPT_RULES: RowRules<Receipt> = {
  id: ({ BookId }) => BookId,
  value: ({ Stocks, Defectives }) => [Stocks, Defectives],
  isChanged: ({ isChanged }) => !!isChanged,
  over: (own, { IndxId }) => ({ ...own, IndxId }),
};

export const changedReceipt = ({ IndxId, Stocks, Defectives }: Receipt): BookReceiptChange => {
  return { IndxId, StckRcvdYN: Stocks, DfctvBksPrsnce: Defectives };
};

export const firstReceipt = (line: Receipt): BookReceiptSave => {
  return { ...changedReceipt(line), IndxId: '', SchoolId: line.SchoolId, BookId: line.BookId };
};
