import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Row, rowsWithin } from '../../core/http/envelope';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { columnsOf, Table } from '../../core/storage/schema';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { Section } from './sections';

/** The tables that this login has filled. What an earlier one left there is only shown when no answer comes. */
const FRESH = 'profile_fresh';

/** Fetches a section of the service record once, and then keeps it on the device. */
@Injectable({ providedIn: 'root' })
export class ProfileService {
  private readonly ulorService = inject(UlorService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly store = inject(KeyValueStoreService);
  private readonly alertService = inject(AlertService);

  /** From now on each section is asked for at its next opening. What is stored stays until its answer is there. */
  askAnew(): Promise<void> {
    return this.store.removeKey(FRESH);
  }

  /** Undefined when no answer came and nothing is stored. */
  async contentOf({ table, method, list }: Section): Promise<Row[] | undefined> {
    const fresh = (await this.store.getData<Table[]>(FRESH)) ?? [];
    const stored = (await this.sqliteDB.getDataLocalDB(`SELECT * FROM ${table} ORDER BY Id`))?.rows ?? [];
    if (stored.length && fresh.includes(table)) return stored;

    const answer = await this.ulorService[method](true);
    if (!answer) {
      if (!stored.length) return undefined;
      this.alertService.refused(undefined);
      return stored;
    }
    const rows = rowsWithin(answer[list]);
    for (const row of rows) row['Grup'] = row['group']; // "group" can't name a column
    this.keep(table, rows).catch((error: unknown) => console.error(`${table} could not be stored`, error));
    return rows;
  }

  private async keep(table: Table, rows: readonly Row[]) {
    const columns = columnsOf(table);
    await this.sqliteDB.replaceRows(
      table,
      rows.map((row) => [null, ...columns.map((column) => row[column] ?? null)]),
    );
    await this.store.update<Table[]>(FRESH, (tables) => [...(tables ?? []), table]);
  }
}
