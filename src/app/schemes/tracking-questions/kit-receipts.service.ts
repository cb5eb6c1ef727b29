import { inject, Injectable } from '@angular/core';
import type { KitListBook, KitRecord, KitTerm } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { OVERTAKEN } from '../../core/feedback/overtaken';
import { patiently } from '../../core/feedback/patiently';
import { NOT_FOUND } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, Row, rowsWithin, sameCode } from '../../core/http/envelope';
import { KeptSeenValues } from '../../core/http/kept-seen-values.service';
import { SaveTurns } from '../../core/http/save-turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import { Statement } from '../../core/storage/sql-engine';
import { replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import {
  besideStored,
  bookOf,
  hasId,
  isKit,
  KitBook,
  KitChoice,
  kitRecords,
  listed,
  ofBook,
  receiptName,
  receiptTitle,
  toCount,
  withOwn,
} from './kit-records';

const WAITING = 2;
const RECORDED = 1;
const OF_CHOICE = 'class_studying_id = ? AND term = ? AND sessionId = ?';

const valuesOf = ({ class_studying_id, term, sessionId }: KitChoice) => [class_studying_id, term, sessionId];
const inQueue = ({ class_studying_id, ...choice }: KitChoice) => ({ ...choice, class_id: class_studying_id });
const bookName = (choice: KitChoice, { kit_id }: { kit_id: Code }) => `${receiptName(choice)} ${kit_id}`;

type Count = Pick<KitRecord, 'kit_id' | 'recive_qty'>;
const countOf = ({ kit_id, recive_qty }: Count): Count => ({ kit_id, recive_qty });

/** What became of a receipt. But for "sent" and "stored" the user knows why by now; one that is "kept" goes out later. */
export type Submitted = 'sent' | 'stored' | 'kept' | 'overtaken' | 'failed';

/**
 * The books and kits that a school confirms. Each receipt is stored on the device first, and leaves it only once the server
 * has accepted it, or another phone was faster. Receipts of one class, term and kind take turns.
 */
@Injectable({ providedIn: 'root' })
export class KitReceiptsService {
  private readonly ulorService = inject(UlorService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly ownLists = inject(OwnListsService);
  private readonly seen = inject(KeptSeenValues);
  private readonly turns = inject(SaveTurns);
  /** What the device has of these was overtaken by a receipt that went out while it was full. */
  private readonly outdated = new Set<string>();

  school = (): Code => this.session.schoolKey();

  /** Whether each term of a class is recorded. Each login asks once; what waits to be sent is recorded, too. */
  async terms(kind: string, classId: Code): Promise<KitTerm[] | undefined> {
    // First: what is accepted meanwhile is recorded in the list.
    const own = { school_id: this.school(), class_id: classId, sessionId: kind };
    const waiting = (await this.rowsWhere('onsaveQVtrack', own)).map(({ term }) => term);
    const terms = await this.own<KitTerm>({
      name: `kitTerms/${kind}`,
      kept: () => this.rowsWhere('onclasstermtrack', { class_studying_id: classId, sessionId: kind }),
      ask: async () => {
        const answer = await this.ulorService.Getkitstatus({ records: { kit_typ: kind, school_id: this.school() } });
        return answer && rowsWithin(answer.result);
      },
      keep: (rows) =>
        replacementOf(
          'onclasstermtrack',
          rows.map(({ class_studying_id, term, status }) => [null, '', class_studying_id, term, kind, status]),
          { sessionId: kind },
        ),
    });
    return terms
      ?.filter(({ class_studying_id }) => sameCode(class_studying_id, classId))
      .map((row) => (waiting.some((term) => sameCode(term, row.term)) ? { ...row, status: RECORDED } : row));
  }

  /**
   * The books of a class and term, or its kit, with the numbers that wait to be sent. Books come from the device once this
   * login has asked for them and their ids are known; kits can be counted without network all the same.
   */
  async books(choice: KitChoice): Promise<KitBook[] | undefined> {
    // Who has left a page that still saves sees what came of it. On a dead line he sees what waits.
    await patiently(this.turns.ended(receiptName(choice)), undefined, 3000);
    const waiting = await this.waiting(choice); // first: what is accepted meanwhile may be missing in the list
    const books = await (isKit(choice) ? this.kit(choice, waiting) : this.ownBooks(choice));
    return books && withOwn(books, waiting);
  }

  private async kit(choice: KitChoice, waiting: readonly KitRecord[]): Promise<KitBook[] | undefined> {
    if (!this.network.isOnline()) return toCount(choice, listed(choice, waiting)); // with the id that the server knows
    const list = await this.list(choice);
    // The next number may be entered without network, which shows none.
    if (list && !waiting.length) await this.sqliteDB.bulkInsert(this.has(choice, list.result)).catch(unstored);
    return list && toCount(choice, list.result);
  }

  private ownBooks(choice: KitChoice): Promise<KitBook[] | undefined> {
    return this.own<KitBook>({
      name: receiptName(choice),
      kept: () => this.keptBooks(choice),
      isWhole: ([first]) => hasId(first.id) && !this.outdated.has(receiptName(choice)),
      ask: async () => (await this.list(choice))?.result,
      keep: (books) => keepBooks(choice, books),
    });
  }

  private async keptBooks(choice: KitChoice): Promise<KitBook[]> {
    return (await this.rowsWhere<KitListBook>('get_book', { ...choice })).map(bookOf);
  }

  /** A list of this login. The one before serves while the server doesn't give a new one. */
  private async own<T>(list: {
    name: string;
    kept: () => Promise<T[]>;
    isWhole?: (rows: T[]) => boolean;
    ask: () => Promise<T[] | undefined>;
    keep: (rows: T[]) => Statement[];
  }): Promise<T[] | undefined> {
    let latest: T[] | undefined;
    const isKept = async () => {
      const rows = await list.kept();
      return rows.length > 0 && (list.isWhole?.(rows) ?? true);
    };
    await this.ownLists.have(list.name, isKept, async () => {
      const before = JSON.stringify(await list.kept());
      latest = await list.ask();
      // A receipt that was accepted meanwhile is missing in a late answer.
      if (JSON.stringify(await list.kept()) !== before) latest = undefined;
      if (!latest?.length) return false;
      await this.sqliteDB.bulkInsert(list.keep(latest)).then(() => (latest = undefined), unstored);
      return !latest;
    });
    if (latest?.length) return latest; // the device is full: what it still has may be of last year
    const rows = await list.kept();
    return rows.length ? rows : latest;
  }

  /** As the server has it. */
  private async list(choice: KitChoice) {
    const { class_studying_id, term, sessionId, school_id } = choice;
    const records = { class: class_studying_id, term, kit_typ: sessionId, school_id };
    const answer = await this.ulorService.Getkitlist({ records });
    return answer && { ...answer, result: isRefusal(answer) ? [] : listed(choice, rowsWithin(answer.result)) };
  }

  /**
   * Stores a receipt in the place of what waits for the same class, term and kind, and sends it when there is network: on a
   * full device, too. What the server refuses while the user still sees it is his again, and doesn't wait.
   */
  async submit(choice: KitChoice, books: readonly KitBook[], isInView: () => boolean): Promise<Submitted> {
    const before = await this.waiting(choice);
    const own = kitRecords(choice, books);
    const known = books.flatMap(({ kit_id, known }) => (known === undefined ? [] : [{ kit_id, recive_qty: known }]));
    // Not only in its turn: the receipt before may hang on a dead line.
    const isStored = await this.store(choice, own, this.mayHave(choice, known)).then(() => true, unstored);
    const submitted = this.network.isOnline()
      ? await this.turns.take(receiptName(choice), () => this.send(choice, own, known))
      : 'stored';
    if (submitted === 'failed' && isInView()) await this.store(choice, before).catch(unstored);
    if (isStored && submitted === 'kept')
      this.alertService.warning(
        `${receiptTitle(choice)}: The receipt stays on this device until the server accepts it`,
        4000,
      );
    if (isStored || (submitted !== 'stored' && submitted !== 'kept')) return submitted;
    this.alertService.error('The receipt could not be stored on this device. Please free some space');
    return 'failed';
  }

  /** Sends what the server hasn't accepted yet. Nobody waits for it. */
  async sendWaiting() {
    if (!this.network.isOnline()) return;
    const choices = (await this.rowsWhere('onsaveQVtrack', { status: WAITING })).map(choiceOf);
    for (const [name, choice] of new Map(choices.map((choice) => [receiptName(choice), choice])))
      await this.turns.take(name, async () => {
        const waiting = await this.waiting(choice); // in its turn: a later receipt may have taken its place
        if (waiting.length) await this.send(choice, waiting);
      });
  }

  private async waiting(choice: KitChoice): Promise<KitRecord[]> {
    if (this.outdated.has(receiptName(choice))) return [];
    return (await this.rowsWhere('onsaveQVtrack', inQueue(choice))).map(recordOf);
  }

  private async send(choice: KitChoice, own: readonly KitRecord[], shown: readonly Count[] = []): Promise<Submitted> {
    const stored = await this.storedNow(choice, own);
    if (!stored) return 'kept';
    const seenOf = async (record: KitRecord) => [
      ...(await this.seen.of(bookName(choice, record)).catch(() => [])),
      ...shown.filter(({ kit_id }) => sameCode(kit_id, record.kit_id)).map(({ recive_qty }) => recive_qty),
    ];
    const { records, unsent } = besideStored(own, stored, await Promise.all(own.map(seenOf)));
    const answer = records.length ? await this.post(choice, records, stored) : null;
    // An empty answer accepts, too.
    if (answer === undefined || isRefusal(answer)) {
      this.tellRefused(choice, answer);
      return answer ? 'failed' : 'kept';
    }
    const books = [...stored, ...(await this.keptBooks(choice))];
    await this.settle(choice, own, records, stored);
    if (records.length && !unsent.length) return 'sent';
    const isGone = unsent.length > 0 && !unsent.some((record) => ofBook(stored, record));
    const why = isGone ? "Not in the server's list any more." : OVERTAKEN;
    const nameOf = (record: KitRecord) => ofBook(books, record)?.kit_name || receiptTitle(choice);
    const texts = unsent.map((record) => `${nameOf(record)}: ${record.recive_qty}`);
    this.alertService.warning(texts.length ? `${why} Not sent from here: ${texts.join(', ')}` : why, 8000);
    return 'overtaken';
  }

  /** Right before a save. Undefined where none of its books is named: the user knows why by then. */
  private async storedNow(choice: KitChoice, own: readonly KitRecord[]): Promise<KitBook[] | undefined> {
    let list = await this.list(choice);
    if (list && !list.result.length) list = await this.list(choice); // a busy server names nothing, either
    // Of a kit that was never counted the server has none, and refuses.
    const stored = (list && !own.some(({ id }) => hasId(id)) ? toCount(choice, list.result) : list?.result) ?? [];
    if (own.some((record) => ofBook(stored, record))) return stored;
    // If these are the books of another year, the next opening asks for them.
    if (stored.length) await this.sqliteDB.bulkInsert(keepBooks(choice, [])).catch(unstored);
    this.tellRefused(choice, list && !isRefusal(list) ? { message: NOT_FOUND } : list);
    return undefined;
  }

  private async post(choice: KitChoice, records: readonly KitRecord[], stored: readonly KitBook[]) {
    // It may arrive even if no answer comes.
    const replaced = stored.filter((book) => ofBook(records, book));
    await this.sqliteDB.bulkInsert(this.mayHave(choice, [...replaced, ...records])).catch(unstored);
    return this.ulorService.GetkitlCRUD({ records });
  }

  /** The receipt waits no more, and the next opening shows what the server has now. */
  private async settle(
    choice: KitChoice,
    own: readonly KitRecord[],
    accepted: readonly KitRecord[],
    stored: readonly KitBook[],
  ) {
    const settled = [
      // A later receipt may wait by now.
      ...own.flatMap((record) => replacementOf('onsaveQVtrack', [], { ...inQueue(choice), ...countOf(record) })),
      // Another phone's number counts as seen only once its form was.
      ...this.has(choice, accepted),
    ];
    // What waited may be of the school before.
    if (sameCode(choice.school_id, this.school()))
      settled.push([`UPDATE onclasstermtrack SET status = ? WHERE ${OF_CHOICE}`, [RECORDED, ...valuesOf(choice)]]);
    // Where a book is missing, the next opening asks anew.
    const isWhole = own.every((record) => ofBook(stored, record));
    if (!isKit(choice)) settled.push(...keepBooks(choice, isWhole ? withOwn(stored, accepted) : []));
    await this.sqliteDB.bulkInsert(settled).catch((error) => {
      unstored(error);
      this.outdated.add(receiptName(choice));
    });
  }

  /** The menus send what waits, whichever it is. */
  private tellRefused(choice: KitChoice, answer: { message?: string } | null | undefined) {
    const message = `${receiptTitle(choice)}: ${answer?.message || 'Not accepted'}`;
    this.alertService.refused(answer ? { message } : undefined);
  }

  /** The server has these numbers, and nothing of this phone is on its way. */
  private has(choice: KitChoice, books: readonly Count[]): Statement[] {
    return books.flatMap((book) => this.seen.show(bookName(choice, book), book.recive_qty));
  }

  /** The server may have these numbers, too, without any other phone. */
  private mayHave(choice: KitChoice, books: readonly Count[]): Statement[] {
    return books.flatMap((book) => this.seen.send(bookName(choice, book), book.recive_qty));
  }

  /** In one step: what waits from now on, and what else is known. */
  private async store(choice: KitChoice, waiting: readonly KitRecord[], known: readonly Statement[] = []) {
    await this.sqliteDB.bulkInsert([
      ...replacementOf(
        'onsaveQVtrack',
        waiting.map((row) => [
          ...[null, row.id, row.school_id, row.class_id, row.term_id, row.other_minorty, row.kit_typ, row.kit_id],
          ...[row.recive_qty, WAITING, choice.sessionId, choice.term],
        ]),
        inQueue(choice),
      ),
      ...known,
    ]);
    this.outdated.delete(receiptName(choice));
  }

  private async rowsWhere<T extends object = Row>(table: string, where: Record<string, Code>): Promise<T[]> {
    const condition = Object.keys(where).map((column) => `${column} = ?`);
    const sql = `SELECT * FROM ${table} WHERE ${condition.join(' AND ')} ORDER BY indexid`;
    return ((await this.sqliteDB.getDataLocalDB(sql, Object.values(where).map(String)))?.rows as T[]) ?? [];
  }
}

/** As the server has them, for the next opening. */
const keepBooks = (choice: KitChoice, books: readonly KitBook[]): Statement[] =>
  replacementOf(
    'get_book',
    books.map((book) => [
      ...[null, book.id, book.kit_id, book.kit_name, book.enable_status, book.recive_qty, book.school_medium_id],
      ...[1, choice.school_id, choice.class_studying_id, choice.sessionId, choice.term],
    ]),
    { ...choice },
  );

const unstored = (error: unknown) => console.error('The device could not store what is known of receipts', error);

const isRefusal = (answer: ResponseEnvelope | null) => answer?.dataStatus === false || answer?.dataStatus === 0;

const choiceOf = ({ school_id, class_id, term, sessionId }: Row): KitChoice => ({
  school_id,
  class_studying_id: String(class_id),
  term: String(term),
  sessionId: String(sessionId),
});

const recordOf = (row: Row): KitRecord => ({
  id: row['id'],
  school_id: row['school_id'],
  class_id: row['class_id'],
  term_id: row['term_id'],
  other_minorty: row['other_minorty'],
  kit_typ: row['kit_typ'],
  kit_id: row['kit_id'],
  recive_qty: row['recive_qty'],
});
