import { inject, Injectable } from '@angular/core';
import type { KitListBook, KitListRow, KitRecord, KitTerm } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { Code, ResponseEnvelope, Row, rowsWithin, sameCode } from '../../core/http/envelope';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { Statement } from '../../core/storage/sql-engine';
import { replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import { bookOf, hasId, isKit, KitBook, KitChoice, listed, withIds } from './kit-records';

/** Others wait for their turn meanwhile. */
const PATIENCE = 30_000;
const WAITING = 2;
const RECORDED = 1;
const OF_CHOICE = 'class_studying_id = ? AND term = ? AND sessionId = ?';

const keyOf = ({ class_studying_id, term, sessionId }: KitChoice) => [class_studying_id, term, sessionId].join('|');
const valuesOf = ({ class_studying_id, term, sessionId }: KitChoice) => [class_studying_id, term, sessionId];

/** What became of a receipt: stored on the device counts as saved. */
export type Submitted = 'sent' | 'stored' | 'failed';

/**
 * The books and kits that a school confirms, also without network. What was stored leaves the device only once the
 * server has accepted it; of one class, term and kind one receipt at a time is under way.
 */
@Injectable({ providedIn: 'root' })
export class KitReceiptsService {
  private readonly ulorService = inject(UlorService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly turns = new Turns<string>();

  school = (): Code => this.session.schoolKey();

  /** Whether each term of a class is recorded. Asked for once; what was recorded here stays so. */
  terms(kind: string, classId: Code): Promise<KitTerm[] | undefined> {
    // One answer has the terms of all classes.
    return this.turns.take(kind, () => this.termsOf(kind, classId));
  }

  private async termsOf(kind: string, classId: Code): Promise<KitTerm[] | undefined> {
    const known = await this.rowsWhere<KitTerm>('onclasstermtrack', 'class_studying_id = ? AND sessionId = ?', [
      classId,
      kind,
    ]);
    if (known.length) return known;
    const answer = await this.ulorService.Getkitstatus({ records: { kit_typ: kind, school_id: this.school() } });
    if (answer === undefined) return undefined;
    const stored = await this.rowsWhere<KitTerm>('onclasstermtrack', 'sessionId = ?', [kind]);
    const isNew = (row: KitTerm) =>
      !stored.some((own) => String(own.class_studying_id) === String(row.class_studying_id));
    const rows = rowsWithin(answer?.result);
    await this.sqliteDB
      .bulkInsert(
        rows
          .filter(isNew)
          .map(({ class_studying_id, term, status }) => [
            'INSERT INTO onclasstermtrack VALUES (?, ?, ?, ?, ?, ?)',
            [null, '', class_studying_id, term, kind, status],
          ]),
      )
      .catch((error: unknown) => console.error('The terms could not be stored', error));
    return rows.filter((row) => String(row.class_studying_id) === String(classId));
  }

  /**
   * The books of a class and term, or its kit. Books come from the device when their ids are known there or the server can't
   * be asked; kits can be counted without network all the same.
   */
  async books(choice: KitChoice): Promise<KitBook[] | undefined> {
    const kept = (await this.rowsWhere<KitListBook>('get_book', OF_CHOICE, valuesOf(choice))).map(bookOf);
    if (kept.length && hasId(kept[0].id)) return kept;
    const waiting = await this.waiting(choice);
    const answer: KitList | undefined =
      isKit(choice) && !this.network.isOnline() ? { dataStatus: false } : await this.list(choice);
    if (!answer) return kept.length ? kept : undefined;
    const books = listed(choice, rowsIn(answer)).map((book) => {
      const own = waiting.find(({ kit_id }) => sameCode(kit_id, book.kit_id));
      return own ? { ...book, recive_qty: own.recive_qty } : book;
    });
    if (books.length && !isKit(choice)) await this.keepBooks(choice, books);
    return books;
  }

  /** What the server has right before a save. Nothing without network, or while something older waits to be sent. */
  async stored(choice: KitChoice): Promise<KitBook[] | undefined> {
    if (!this.network.isOnline() || (await this.waiting(choice)).length) return [];
    const answer = await patiently(this.list(choice), undefined, PATIENCE);
    return answer && listed(choice, rowsIn(answer));
  }

  private list({ class_studying_id, term, sessionId }: KitChoice): Promise<KitList | undefined> {
    const records = { class: class_studying_id, term, kit_typ: sessionId, school_id: this.school() };
    return this.ulorService.Getkitlist({ records });
  }

  /** Sends a receipt or, without network, stores it in the place of what waits for the same class, term and kind. */
  submit(choice: KitChoice, records: readonly KitRecord[]): Promise<Submitted> {
    return this.turns.take(keyOf(choice), async () => {
      if (!this.network.isOnline()) return this.keepReceipt(choice, records);
      // What waits is older: it must not go out after this one.
      if ((await this.waiting(choice)).length) await this.keepReceipt(choice, records);
      if (!(await this.send(choice, records))) return 'failed';
      await this.settle(choice, records, []);
      return 'sent';
    });
  }

  /** Sends what was stored without network. Nobody waits for it. */
  async sendWaiting() {
    if (!this.network.isOnline()) return;
    const waiting = await this.rowsWhere('onsaveQVtrack', 'status = ?', [WAITING]);
    const choices = new Map(waiting.map((row) => [keyOf(choiceOf(row)), choiceOf(row)]));
    for (const [key, choice] of choices) await this.turns.take(key, () => this.sendStored(choice));
  }

  /** What was stored without network and the server has not accepted yet. */
  async waiting(choice: KitChoice): Promise<KitRecord[]> {
    const rows = await this.rowsWhere('onsaveQVtrack', 'class_id = ? AND term = ? AND sessionId = ?', valuesOf(choice));
    return rows.map(recordOf);
  }

  private async sendStored(choice: KitChoice) {
    const records = await this.waiting(choice); // in its turn: a later receipt may have taken its place
    if (records.length && (await this.send(choice, records))) await this.settle(choice, records, []);
  }

  private async send(choice: KitChoice, records: readonly KitRecord[]): Promise<boolean> {
    let known = records;
    if (!records.every(({ id }) => hasId(id))) {
      const answer = await patiently(this.list(choice), undefined, PATIENCE);
      if (!answer || (isRefusal(answer) && !isKit(choice))) return this.refused(answer);
      known = withIds(records, listed(choice, rowsIn(answer)));
    }
    const answer = await patiently(this.ulorService.GetkitlCRUD({ records: known }), undefined, PATIENCE);
    return answer === undefined || isRefusal(answer) ? this.refused(answer) : true; // an empty answer accepts, too
  }

  private refused(answer: ResponseEnvelope | undefined): false {
    this.alertService.refused(answer);
    return false;
  }

  private async keepReceipt(choice: KitChoice, records: readonly KitRecord[]): Promise<Submitted> {
    try {
      await this.settle(
        choice,
        records,
        records.map((row) => [
          null,
          ...[row.id, row.school_id, row.class_id, row.term_id, row.other_minorty, row.kit_typ, row.kit_id],
          ...[row.recive_qty, WAITING, choice.sessionId, choice.term],
        ]),
      );
      return 'stored';
    } catch (error) {
      console.error('The receipt could not be stored', error);
      this.alertService.error('The receipt could not be stored on this device. Please free some space');
      return 'failed';
    }
  }

  /** In one step: what waits, the quantities for the next opening, and the term as recorded. */
  private settle(choice: KitChoice, records: readonly KitRecord[], waiting: readonly unknown[][]): Promise<void> {
    const { class_studying_id: class_id, term, sessionId } = choice;
    const quantities = isKit(choice)
      ? []
      : records.map(({ recive_qty, kit_id }): Statement => [
          `UPDATE get_book SET recive_qty = ? WHERE ${OF_CHOICE} AND kit_id = ?`,
          [recive_qty, ...valuesOf(choice), kit_id],
        ]);
    return this.sqliteDB.bulkInsert([
      ...replacementOf('onsaveQVtrack', waiting, { class_id, term, sessionId }),
      ...quantities,
      [`UPDATE onclasstermtrack SET status = ? WHERE ${OF_CHOICE}`, [RECORDED, ...valuesOf(choice)]],
    ]);
  }

  private async keepBooks(choice: KitChoice, books: readonly KitBook[]) {
    const { class_studying_id, term, sessionId } = choice;
    const rows = books.map((book) => [
      null,
      ...[book.id, book.kit_id, book.kit_name, book.enable_status, book.recive_qty, book.school_medium_id, 1],
      ...[this.school(), class_studying_id, sessionId, term],
    ]);
    await this.sqliteDB
      .replaceRows('get_book', rows, { class_studying_id, term, sessionId })
      .catch((error: unknown) => console.error('The books could not be stored', error));
  }

  private async rowsWhere<T extends object = Row>(
    table: string,
    condition: string,
    values: readonly unknown[],
  ): Promise<T[]> {
    const sql = `SELECT * FROM ${table} WHERE ${condition} ORDER BY indexid`;
    return ((await this.sqliteDB.getDataLocalDB(sql, values.map(String)))?.rows as T[]) ?? [];
  }
}

const isRefusal = (answer: ResponseEnvelope | null) => answer?.dataStatus === false || answer?.dataStatus === 0;

type KitList = ResponseEnvelope<KitListRow[]>;

const rowsIn = (answer: KitList) => (isRefusal(answer) ? [] : rowsWithin(answer.result));

const choiceOf = (row: Row): KitChoice => ({
  class_studying_id: String(row['class_id']),
  term: String(row['term']),
  sessionId: String(row['sessionId']),
});

const recordOf = (row: Row): KitRecord => ({
  ...{ id: row['id'], school_id: row['school_id'], class_id: row['class_id'], term_id: row['term_id'] },
  ...{ other_minorty: row['other_minorty'], kit_typ: row['kit_typ'], kit_id: row['kit_id'] },
  recive_qty: row['recive_qty'],
});
