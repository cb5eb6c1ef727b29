import type { KitListBook, KitListRow, KitRecord } from '../../core/api/schemes';
import { RowRules } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, rowsWithin, sameCode } from '../../core/http/envelope';

export const QV_KIT = 3;

/** For which class, term and kind of kit something was received. */
export interface KitChoice {
  class_studying_id: string;
  term: string;
  /** 1 student work books, 2 teacher hand books, 3 the kit. */
  sessionId: string;
  school_id: Code;
}

export const isKit = ({ sessionId }: Pick<KitChoice, 'sessionId'>) => sameCode(sessionId, QV_KIT);

export const receiptName = ({ school_id, class_studying_id, term, sessionId }: KitChoice) =>
  ['kit', school_id, class_studying_id, term, sessionId].join(' ');

/** What is counted: a book or, alone in its list and without a name, the kit. */
export interface KitBook {
  id: Code;
  kit_id: Code;
  kit_name: string;
  enable_status?: Code;
  school_medium_id: Code;
  recive_qty: string;
  /** What the server had when the page was opened. Nothing where it couldn't be asked. */
  known?: string;
  /** By the user, since the page was opened. */
  isChanged?: boolean;
}

export type KitList = ResponseEnvelope<KitBook[]>;

/** "05" comes back as 5, and no kit as 0. */
export const countOf = ({ recive_qty }: { recive_qty: string }) => Number(recive_qty);

export const BOOK_RULES: RowRules<KitBook> = {
  id: ({ kit_id }) => kit_id,
  value: countOf,
  isChanged: ({ isChanged }) => !!isChanged,
  over: (own, { id }) => ({ ...own, id }),
};

/** Books in other languages than Tamil and English. */
export const isMinority = ({ school_medium_id }: Pick<KitBook, 'school_medium_id'>) =>
  ![16, 19].some((id) => sameCode(id, school_medium_id));

export const bookOf = ({
  id,
  kit_id,
  kit_name,
  enable_status,
  school_medium_id,
  recive_qty,
}: KitListBook): KitBook => ({
  ...{ id, kit_id, kit_name, enable_status, school_medium_id },
  ...{ recive_qty: String(recive_qty ?? ''), known: String(recive_qty ?? '') },
});

const NO_KIT: KitBook = { id: '', kit_id: '', kit_name: '', school_medium_id: 16, recive_qty: '' };

const kitOf = ({ id, recive_qty }: KitListRow): KitBook => {
  const count = Number(recive_qty) ? String(recive_qty) : '';
  return { ...NO_KIT, id, recive_qty: count, known: count };
};

/** Each book once, as it is listed first. */
function booksIn(rows: readonly KitListRow[]): KitBook[] {
  const books = rows.flatMap((row) => rowsWithin(row.kit_details)).map(bookOf);
  return books.filter((book, i) => books.findIndex((other) => other.kit_id === book.kit_id) === i);
}

/** What a server's list has of a choice. */
export const listed = (choice: KitChoice, rows: readonly KitListRow[]): KitBook[] =>
  isKit(choice) ? rows.slice(0, 1).map(kitOf) : booksIn(rows);

/** What is to be counted: the kit also while the server has none. */
export const toCount = (choice: KitChoice, { result = [] }: KitList): KitBook[] =>
  isKit(choice) && !result.length ? [NO_KIT] : result;

export const hasId = (id: Code) => id !== null && id !== undefined && id !== '';

export const kitRecords = (choice: KitChoice, books: readonly KitBook[]): KitRecord[] =>
  books.map((book) => ({
    id: book.id,
    school_id: choice.school_id,
    class_id: choice.class_studying_id,
    term_id: isKit(choice) ? '' : choice.term,
    other_minorty: isKit(choice) ? '' : isMinority(book) ? 1 : 2,
    kit_typ: choice.sessionId,
    kit_id: book.kit_id,
    recive_qty: book.recive_qty,
  }));

/** With the ids that the server's list has by now. A book that it doesn't name any more isn't sent. */
export const withIds = (records: readonly KitRecord[], books: readonly KitBook[]): KitRecord[] =>
  records.flatMap((record) => {
    const book = books.find(({ kit_id }) => sameCode(kit_id, record.kit_id));
    return book ? [{ ...record, id: book.id }] : [];
  });
