import { inject, Injectable } from '@angular/core';
import { Row } from '../core/http/envelope';
import { OwnListsService } from '../core/storage/own-lists.service';
import type { Table } from '../core/storage/schema';
import { SqliteDbService } from '../core/storage/sqlite-db.service';

/** Lists of a server that stay in local tables until the next login. */
@Injectable({ providedIn: 'root' })
export class KeptTablesService {
  private readonly ownLists = inject(OwnListsService);
  private readonly database = inject(SqliteDbService);

  /**
   * `ask` gives null when the server refuses: then an older list goes on serving. Undefined when there is none and nobody
   * answered.
   */
  async rows(
    table: Table,
    columns: readonly string[],
    ask: () => Promise<readonly Row[] | null | undefined>,
  ): Promise<readonly Row[] | undefined> {
    let answer: readonly Row[] | null | undefined;
    const isKept = () => this.database.checkDataExists(table);
    await this.ownLists.have(table, isKept, async () => {
      answer = await ask();
      if (answer) await this.replace(table, columns, answer);
      return !!answer;
    });
    const kept = (await this.database.getDataLocalDB(`SELECT * FROM ${table}`))?.rows ?? [];
    return kept.length ? kept : answer === null ? [] : answer;
  }

  /** The page has them, even if the device has no room. */
  async replace(table: Table, columns: readonly string[], rows: readonly Row[]): Promise<void> {
    const values = rows.map((row) => [null, ...columns.map((column) => row[column])]);
    await this.database.replaceRows(table, values).catch((error: unknown) => console.error(table, error));
  }
}
