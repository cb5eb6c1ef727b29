import type { KitListBook, KitListRow, KitRecord } from '../../core/api/schemes';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { SeenAnswers } from '../../core/http/seen-answers';

export const QV_KIT = 3;

/** For which class, term and kind of kit something was received. */
export interface KitChoice {
  class_studying_id: string;
  term: string;
  /** 1 student work books, 2 teacher hand books, 3 the kit. */
  sessionId: string;
}

export const isKit = ({ sessionId }: KitChoice) => sameCode(sessionId, QV_KIT);

/** What is counted: a book or, alone in its list and without a name, the kit. */
export interface KitBook {
  id: Code;
  kit_id: Code;
  kit_name: string;
  enable_status?: Code;
  school_medium_id: Code;
  recive_qty: string;
  /** By the user, since the page was opened. */
  isChanged?: boolean;
}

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
  recive_qty: String(recive_qty ?? ''),
});

const kitOf = ({ id = '', recive_qty }: KitListRow = {}): KitBook => ({
  ...{ id, kit_id: '', kit_name: '', school_medium_id: 16 },
  recive_qty: Number(recive_qty) ? String(recive_qty) : '',
});

/** Each book once, as it is listed first. */
export function booksIn(rows: readonly KitListRow[]): KitBook[] {
  const books = rows.flatMap((row) => rowsWithin(row.kit_details)).map(bookOf);
  return books.filter((book, i) => books.findIndex((other) => other.kit_id === book.kit_id) === i);
}

/** What a server's list has of a choice. */
export const listed = (choice: KitChoice, rows: readonly KitListRow[]): KitBook[] =>
  isKit(choice) ? [kitOf(rows[0])] : booksIn(rows);

export const hasId = (id: Code) => id !== null && id !== undefined && id !== '';

export const kitRecords = (choice: KitChoice, school_id: Code, books: readonly KitBook[]): KitRecord[] =>
  books.map((book) => ({
    id: book.id,
    school_id,
    class_id: choice.class_studying_id,
    term_id: isKit(choice) ? '' : choice.term,
    other_minorty: isKit(choice) ? '' : isMinority(book) ? 1 : 2,
    kit_typ: choice.sessionId,
    kit_id: book.kit_id,
    recive_qty: book.recive_qty,
  }));

/** Ids that were not known without network, as the server's list has them by now. */
export const withIds = (records: readonly KitRecord[], books: readonly KitBook[]): KitRecord[] =>
  records.map((record) => {
    const book = books.find(({ kit_id }) => sameCode(kit_id, record.kit_id));
    return hasId(record.id) || !book ? record : { ...record, id: book.id };
  });

/** For the numbers that several phones may save. */
export const seenBooks = () =>
  new SeenAnswers<KitBook>({
    id: ({ kit_id }) => kit_id,
    value: ({ recive_qty }) => recive_qty,
    isChanged: ({ isChanged }) => !!isChanged,
    over: (own, { id }) => ({ ...own, id }),
  });
