import { inject, Injectable } from '@angular/core';
import type { KitListBook, KitRecord, KitTerm } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { OVERTAKEN } from '../../core/feedback/overtaken';
import { Code, ResponseEnvelope, Row, rowsWithin, sameCode } from '../../core/http/envelope';
import { KeptSeenValues } from '../../core/http/kept-seen-values.service';
import { SaveTurns } from '../../core/http/save-turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import { Statement } from '../../core/storage/sql-engine';
import { replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import {
  bookOf,
  countOf,
  hasId,
  isKit,
  KitBook,
  KitChoice,
  KitList,
  kitRecords,
  listed,
  receiptName,
  toCount,
  withIds,
} from './kit-records';

const WAITING = 2;
const RECORDED = 1;
const OF_CHOICE = 'class_studying_id = ? AND term = ? AND sessionId = ?';

const valuesOf = ({ class_studying_id, term, sessionId }: KitChoice) => [class_studying_id, term, sessionId];
const inQueue = ({ class_studying_id, ...choice }: KitChoice) => ({ ...choice, class_id: class_studying_id });
const bookName = (choice: KitChoice, { kit_id }: { kit_id: Code }) => `${receiptName(choice)} ${kit_id}`;

/** What became of a receipt. But for "sent" and "stored" the user knows why by now; one that is "kept" goes out later. */
export type Submitted = 'sent' | 'stored' | 'kept' | 'overtaken' | 'failed';

/**
 * The books and kits that a school confirms, also without network. What was stored leaves the device only once the
 * server has accepted it, or another phone was faster. Receipts of one class, term and kind take turns.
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

  school = (): Code => this.session.schoolKey();

  /** Whether each term of a class is recorded. Each login asks once; what waits to be sent is recorded, too. */
  async terms(kind: string, classId: Code): Promise<KitTerm[] | undefined> {
    const terms = await this.own<KitTerm>({
      name: `kitTerms/${kind}`,
      kept: () => this.rowsWhere('onclasstermtrack', { class_studying_id: classId, sessionId: kind }),
      ask: async () => {
        const answer = await this.ulorService.Getkitstatus({ records: { kit_typ: kind, school_id: this.school() } });
        return answer && rowsWithin(answer.result);
      },
      keep: (rows) => [
        ...replacementOf(
          'onclasstermtrack',
          rows.map(({ class_studying_id, term, status }) => [null, '', class_studying_id, term, kind, status]),
          { sessionId: kind },
        ),
        [
          `UPDATE onclasstermtrack SET status = ? WHERE EXISTS (SELECT 1 FROM onsaveQVtrack AS own WHERE own.school_id = ?
           AND own.class_id = class_studying_id AND own.term = onclasstermtrack.term AND own.sessionId = onclasstermtrack.sessionId)`,
          [RECORDED, this.school()],
        ],
      ],
    });
    return terms?.filter(({ class_studying_id }) => sameCode(class_studying_id, classId));
  }

  /**
   * The books of a class and term, or its kit, with the numbers that wait to be sent. Books come from the device once this
   * login has asked for them and their ids are known; kits can be counted without network all the same.
   */
  async books(choice: KitChoice): Promise<KitList | undefined> {
    const list = await (isKit(choice) ? this.kit(choice) : this.ownBooks(choice));
    const waiting = await this.waiting(choice);
    if (!list || !waiting.length) return list;
    const result = toCount(choice, list).map((book) => {
      const own = waiting.find(({ kit_id }) => sameCode(kit_id, book.kit_id));
      return own ? { ...book, recive_qty: own.recive_qty } : book;
    });
    return { ...list, result };
  }

  private async kit(choice: KitChoice): Promise<KitList | undefined> {
    return this.network.isOnline() ? this.list(choice) : { dataStatus: false };
  }

  private async ownBooks(choice: KitChoice): Promise<KitList | undefined> {
    const result = await this.own<KitBook>({
      name: receiptName(choice),
      kept: async () => (await this.rowsWhere<KitListBook>('get_book', { ...choice })).map(bookOf),
      isWhole: ([first]) => hasId(first.id),
      ask: async () => (await this.list(choice))?.result,
      keep: (books) =>
        replacementOf(
          'get_book',
          books.map((book) => [
            ...[null, book.id, book.kit_id, book.kit_name, book.enable_status, book.recive_qty, book.school_medium_id],
            ...[1, choice.school_id, choice.class_studying_id, choice.sessionId, choice.term],
          ]),
          { ...choice },
        ),
    });
    return result && { dataStatus: true, result };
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
      latest = await list.ask();
      if (!latest?.length) return false;
      await this.sqliteDB.bulkInsert(list.keep(latest)).then(() => (latest = undefined), unstored);
      return !latest;
    });
    if (latest?.length) return latest; // the device is full: what it still has may be of last year
    const rows = await list.kept();
    return rows.length ? rows : latest;
  }

  /** As the server has it. */
  async list(choice: KitChoice): Promise<KitList | undefined> {
    const { class_studying_id, term, sessionId, school_id } = choice;
    const records = { class: class_studying_id, term, kit_typ: sessionId, school_id };
    const answer = await this.ulorService.Getkitlist({ records });
    return answer && { ...answer, result: isRefusal(answer) ? [] : listed(choice, rowsWithin(answer.result)) };
  }

  /** Whether a receipt has to wait on the device: without network, or behind an older one. */
  async isQueued(choice: KitChoice): Promise<boolean> {
    return !this.network.isOnline() || (await this.waiting(choice)).length > 0;
  }

  /** Stores a receipt in the place of what waits for the same class, term and kind, and sends it when there is network. */
  submit(choice: KitChoice, books: readonly KitBook[]): Promise<Submitted> {
    return this.turns.take(receiptName(choice), async () => {
      if (!(await this.keep(choice, books))) return 'failed';
      if (!this.network.isOnline()) return 'stored';
      return this.sendStored(choice);
    });
  }

  private async keep(choice: KitChoice, books: readonly KitBook[]): Promise<boolean> {
    const isFirst = !(await this.waiting(choice)).length;
    const known = books.flatMap(({ kit_id, known }) => (known === undefined ? [] : [{ kit_id, recive_qty: known }]));
    try {
      const records = kitRecords(choice, books);
      await this.settle(choice, records, records, isFirst ? this.mayHave(choice, known) : []);
      return true;
    } catch (error) {
      unstored(error);
      this.alertService.error('The receipt could not be stored on this device. Please free some space');
      return false;
    }
  }

  /** Sends what was stored without network. Nobody waits for it. */
  async sendWaiting() {
    if (!this.network.isOnline()) return;
    const choices = (await this.rowsWhere('onsaveQVtrack', { status: WAITING })).map(choiceOf);
    for (const [name, choice] of new Map(choices.map((choice) => [receiptName(choice), choice])))
      await this.turns.take(name, () => this.sendStored(choice));
  }

  private async waiting(choice: KitChoice): Promise<KitRecord[]> {
    return (await this.rowsWhere('onsaveQVtrack', inQueue(choice))).map(recordOf);
  }

  private async sendStored(choice: KitChoice): Promise<Submitted> {
    const waiting = await this.waiting(choice); // in its turn: a later receipt may have taken its place
    if (!waiting.length) return 'sent';
    const list = await this.list(choice);
    // Of a kit that was never counted the server has none, and refuses.
    const mayBeNone = isKit(choice) && !waiting.some(({ id }) => hasId(id));
    if (!list || (isRefusal(list) && !mayBeNone)) {
      this.alertService.refused(list);
      return 'kept';
    }
    const records = await this.giveWay(choice, waiting, list.result ?? []);
    if (records.length && !(await this.send(choice, records, list))) return 'kept';
    return records.length < waiting.length ? 'overtaken' : 'sent';
  }

  /** What another phone has saved since a number was entered here stays. Gives the others. */
  private async giveWay(choice: KitChoice, waiting: readonly KitRecord[], stored: readonly KitBook[]) {
    const [others, late]: KitRecord[][] = [[], []];
    const faster: KitBook[] = [];
    for (const own of waiting) {
      const book = stored.find(({ kit_id }) => sameCode(kit_id, own.kit_id));
      const seen = (await this.seen.of(bookName(choice, own))).map(Number);
      if (!book || !seen.length || [...seen, countOf(own)].includes(countOf(book))) {
        others.push(own);
      } else {
        late.push(own);
        faster.push(book);
      }
    }
    if (!late.length) return others;
    await this.settle(choice, kitRecords(choice, faster), others);
    const texts = late.map(({ recive_qty }, i) => `${faster[i].kit_name || 'QV kit'}: ${recive_qty}`);
    this.alertService.warning(`${OVERTAKEN} Not sent from here: ${texts.join(', ')}`, 8000);
    return others;
  }

  /** `list` is what the server has right before. */
  async send(choice: KitChoice, own: readonly KitRecord[], list: KitList): Promise<boolean> {
    const stored = toCount(choice, list);
    const records = withIds(own, stored);
    // It may arrive even if no answer comes.
    await this.sqliteDB.bulkInsert(this.mayHave(choice, [...stored, ...records])).catch(unstored);
    const answer = await this.ulorService.GetkitlCRUD({ records });
    const isAccepted = answer !== undefined && !isRefusal(answer); // an empty answer accepts, too
    if (isAccepted) await this.settle(choice, own, []).catch(unstored);
    else this.alertService.refused(answer);
    return isAccepted;
  }

  /** The server may have these numbers without any other phone. */
  private mayHave(choice: KitChoice, books: readonly Pick<KitRecord, 'kit_id' | 'recive_qty'>[]): Statement[] {
    return books.flatMap((book) => this.seen.send(bookName(choice, book), book.recive_qty));
  }

  /** In one step: the numbers for the next opening, what still waits, and the term as recorded. */
  private settle(
    choice: KitChoice,
    told: readonly KitRecord[],
    waiting: readonly KitRecord[],
    more: readonly Statement[] = [],
  ): Promise<void> {
    // What waits may be of the school before.
    const recorded: Statement[] = sameCode(choice.school_id, this.school())
      ? [[`UPDATE onclasstermtrack SET status = ? WHERE ${OF_CHOICE}`, [RECORDED, ...valuesOf(choice)]]]
      : [];
    const isWaiting = ({ kit_id }: KitRecord) => waiting.some((own) => sameCode(own.kit_id, kit_id));
    return this.sqliteDB.bulkInsert([
      ...replacementOf(
        'onsaveQVtrack',
        waiting.map((row) => [
          ...[null, row.id, row.school_id, row.class_id, row.term_id, row.other_minorty, row.kit_typ, row.kit_id],
          ...[row.recive_qty, WAITING, choice.sessionId, choice.term],
        ]),
        inQueue(choice),
      ),
      ...told.map(({ recive_qty, kit_id }): Statement => [
        `UPDATE get_book SET recive_qty = ? WHERE school_id = ? AND ${OF_CHOICE} AND kit_id = ?`,
        [recive_qty, choice.school_id, ...valuesOf(choice), kit_id],
      ]),
      ...told.filter((row) => !isWaiting(row)).flatMap((row) => this.seen.forget(bookName(choice, row))),
      ...recorded,
      ...more,
    ]);
  }

  private async rowsWhere<T extends object = Row>(table: string, where: Record<string, Code>): Promise<T[]> {
    const condition = Object.keys(where).map((column) => `${column} = ?`);
    const sql = `SELECT * FROM ${table} WHERE ${condition.join(' AND ')} ORDER BY indexid`;
    return ((await this.sqliteDB.getDataLocalDB(sql, Object.values(where).map(String)))?.rows as T[]) ?? [];
  }
}

const unstored = (error: unknown) => console.error('The device could not store what is known of receipts', error);

const isRefusal = (answer: ResponseEnvelope | null) => answer?.dataStatus === false || answer?.dataStatus === 0;

const choiceOf = ({ school_id, class_id, term, sessionId }: Row): KitChoice => ({
  school_id,
  class_studying_id: String(class_id),
  term: String(term),
  sessionId: String(sessionId),
});

const recordOf = (row: Row): KitRecord => ({
  ...{ id: row['id'], school_id: row['school_id'], class_id: row['class_id'], term_id: row['term_id'] },
  ...{ other_minorty: row['other_minorty'], kit_typ: row['kit_typ'], kit_id: row['kit_id'] },
  recive_qty: row['recive_qty'],
});
