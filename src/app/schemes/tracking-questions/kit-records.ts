import type { KitListBook, KitListRow, KitRecord } from '../../core/api/schemes';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';

export const QV_KIT = 3;

/** For which class, term and kind of kit something was received. */
export interface KitChoice {
  class_studying_id: string;
  term: string;
  /** 1 student work books, 2 teacher hand books, 3 the kit. */
  sessionId: string;
  school_id: Code;
}

/** As the menu calls them. */
export const KINDS: Record<string, string> = { 1: 'SWB', 2: 'THB', 3: 'QV kit' };

export const isKit = ({ sessionId }: Pick<KitChoice, 'sessionId'>) => sameCode(sessionId, QV_KIT);

export const receiptName = ({ school_id, class_studying_id, term, sessionId }: KitChoice) =>
  ['kit', school_id, class_studying_id, term, sessionId].join(' ');

/** Where it is told of elsewhere than on its page. */
export const receiptTitle = (choice: KitChoice) =>
  `Class ${choice.class_studying_id}, ${isKit(choice) ? '' : `Term ${choice.term}, `}${KINDS[choice.sessionId]}`;

/** What is counted: a book or, alone in its list and without a name, the kit. */
export interface KitBook {
  id: Code;
  kit_id: Code;
  kit_name: string;
  enable_status?: Code;
  school_medium_id: Code;
  recive_qty: string;
  /** What the server had when the page was opened. Nothing where a number waits to be sent. */
  known?: string;
  /** The user was in its field. */
  isTouched?: boolean;
  /** The kit's number is a 0 that may only say that nobody has counted yet. */
  isUncounted?: boolean;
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
  id,
  kit_id,
  kit_name,
  enable_status,
  school_medium_id,
  recive_qty: String(recive_qty ?? ''),
  known: String(recive_qty ?? ''),
});

const NO_KIT: KitBook = { id: '', kit_id: '', kit_name: '', school_medium_id: 16, recive_qty: '', known: '' };

/** No 0 is known to be somebody's. As a number it may not even be a count. */
const kitOf = ({ id, recive_qty }: KitListRow): KitBook => {
  const count = String(recive_qty ?? '');
  return { ...NO_KIT, id, recive_qty: count, known: Number(count) ? count : '', isUncounted: recive_qty === 0 };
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
export const toCount = (choice: KitChoice, listed: KitBook[]): KitBook[] =>
  isKit(choice) && !listed.length ? [NO_KIT] : listed;

export const hasId = (id: Code) => !sameCode(id, '');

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

export const ofBook = <T extends Pick<KitBook, 'kit_id'>>(rows: readonly T[], { kit_id }: Pick<KitBook, 'kit_id'>) =>
  rows.find((row) => sameCode(row.kit_id, kit_id));

/** With the numbers that were entered here. */
export const withOwn = (books: readonly KitBook[], own: readonly KitRecord[]): KitBook[] =>
  books.map((book) => {
    const record = ofBook(own, book);
    return record ? { ...book, recive_qty: record.recive_qty, known: undefined, isUncounted: false } : book;
  });

/**
 * What of a receipt goes out, with the ids that the server's list has by now. `seen` are the numbers that each book may have
 * there without any other phone. Where it has another one, that stays, and where the list doesn't name a book any more,
 * nothing can be sent: what the user has entered himself is "unsent" then.
 */
export function besideStored(
  waiting: readonly KitRecord[],
  stored: readonly KitBook[],
  seen: readonly (readonly string[])[],
) {
  const [records, unsent]: KitRecord[][] = [[], []];
  waiting.forEach((own, i) => {
    const book = ofBook(stored, own);
    const isKnown = seen[i].length > 0;
    // "05" comes back as 5, and an empty number is nobody's.
    const isSeen = [own.recive_qty, ...seen[i].filter(Boolean)].map(Number).includes(Number(book?.recive_qty));
    const isEntered = !isKnown || seen[i].some((count) => count !== own.recive_qty);
    if (book && (!isKnown || !book.known || isSeen)) records.push({ ...own, id: book.id });
    else if (isEntered) unsent.push(own);
  });
  return { records, unsent };
}
