import { Code, Row, sameCode } from '../../core/http/envelope';

export const QV_KIT = 3;

/** For which class, term and kind of kit something was received. */
export interface KitChoice {
  class_studying_id: string;
  term: string;
  /** 1 student work books, 2 teacher hand books, 3 the kit. */
  sessionId: string;
}

export const isKit = ({ sessionId }: KitChoice) => sameCode(sessionId, QV_KIT);

export interface KitBook {
  id: Code;
  kit_id: Code;
  kit_name: string;
  enable_status?: Code;
  school_medium_id: Code;
  recive_qty: string;
}

/** Books in other languages than Tamil and English. */
export const isMinority = ({ school_medium_id }: Pick<KitBook, 'school_medium_id'>) =>
  ![16, 19].some((id) => sameCode(id, school_medium_id));

export const bookOf = ({ id, kit_id, kit_name, enable_status, school_medium_id, recive_qty }: Row): KitBook => ({
  ...{ id, kit_id, kit_name, enable_status, school_medium_id },
  recive_qty: String(recive_qty ?? ''),
});

/** Each book once, as it is listed first. */
export function booksIn(rows: readonly Row[]): KitBook[] {
  const books = rows.flatMap((row): Row[] => row['kit_details'] ?? []).map(bookOf);
  return books.filter((book, i) => books.findIndex((other) => other.kit_id === book.kit_id) === i);
}

export const hasId = (id: Code) => id !== null && id !== undefined && id !== '';

/** As the server takes what was received. */
export interface KitRecord {
  id: Code;
  school_id: Code;
  class_id: Code;
  term_id: Code;
  other_minorty: Code;
  kit_typ: Code;
  kit_id: Code;
  recive_qty: string;
}

export const bookRecords = (choice: KitChoice, school_id: Code, books: readonly KitBook[]): KitRecord[] =>
  books.map((book) => ({
    id: book.id,
    school_id,
    class_id: choice.class_studying_id,
    term_id: choice.term,
    other_minorty: isMinority(book) ? 1 : 2,
    kit_typ: choice.sessionId,
    kit_id: book.kit_id,
    recive_qty: book.recive_qty,
  }));

export const kitRecord = (choice: KitChoice, school_id: Code, id: Code, recive_qty: string): KitRecord => ({
  id,
  school_id,
  class_id: choice.class_studying_id,
  term_id: '',
  other_minorty: '',
  kit_typ: choice.sessionId,
  kit_id: '',
  recive_qty,
});

/** Ids that were not known without network, from the server's list; what it lacks stays empty. */
export function withIds(records: readonly KitRecord[], listed: readonly Row[]): KitRecord[] {
  const books = booksIn(listed);
  const idFor = (record: KitRecord): Code =>
    sameCode(record.kit_typ, QV_KIT)
      ? listed[0]?.['id']
      : books.find((book) => sameCode(book.kit_id, record.kit_id))?.id;
  return records.map((record) => (hasId(record.id) ? record : { ...record, id: idFor(record) ?? '' }));
}
