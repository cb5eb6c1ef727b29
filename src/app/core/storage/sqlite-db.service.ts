import { inject, Injectable } from '@angular/core';
import { Code, Row } from '../http/envelope';
import { ofSession } from '../session/of-session';
import { UserSessionService } from '../session/user-session.service';
import type { Table } from './schema';
import { SqlEngine, sqlEngine, Statement, StatementOutcome } from './sql-engine';

/**
 * The app's local database, one file for each login name. Values always travel bound to "?" marks; table and column
 * names are fixed in the calling code. What is under way at a logout never settles.
 */
@Injectable({ providedIn: 'root' })
export class SqliteDbService {
  private readonly session = inject(UserSessionService);
  /** The open database. Opening, closing and deleting take turns, and statements wait for them. */
  private database: Promise<SqlEngine | undefined> = Promise.resolve(undefined);

  /** Opens the file and creates the tables that it lacks. Gives nothing when it can't be opened. */
  initDatabase(): Promise<SqlEngine | undefined> {
    const file = this.file();
    return this.takeTurn(async (engine) => {
      const { TABLES } = await import('./schema');
      await engine.open(file);
      await engine.batch(
        Object.entries(TABLES).map(([table, columns]) => [`create table IF NOT EXISTS ${table} (${columns})`, []]),
      );
      return engine;
    }).catch((error: unknown) => {
      console.error('The local database could not be opened', error);
      return undefined;
    });
  }

  async removeDatabase(): Promise<void> {
    const file = this.file();
    await this.takeTurn((engine) => engine.delete(file));
  }

  async closeDatabase(): Promise<void> {
    await this.takeTurn((engine) => engine.close());
  }

  /** Runs one statement. A failure goes to the console and gives no result. */
  async getDataLocalDB(sql: string, values: readonly unknown[] = []): Promise<StatementOutcome | undefined> {
    try {
      return await this.use((engine) => engine.run([sql, values]));
    } catch (error) {
      console.error('A statement on the local database failed:', sql, error);
      return undefined;
    }
  }

  getwithParam(sql: string, values: readonly unknown[]) {
    return this.getDataLocalDB(sql, values);
  }

  insert(sql: string, values: readonly unknown[]) {
    return this.getDataLocalDB(sql, values);
  }

  update(sql: string, values?: readonly unknown[]) {
    return this.getDataLocalDB(sql, values);
  }

  /** All statements in one transaction; rejects when one fails, and then none has taken effect. */
  async bulkInsert(statements: readonly Statement[]): Promise<void> {
    await this.use((engine) => engine.batch(statements));
  }

  /**
   * Puts new rows in the place of a table's rows, or of those that `where` names, in one transaction: the old ones stay
   * until the new ones are there. A row is a list of values in column order, null for the key.
   */
  async replaceRows(
    table: Table,
    rows: readonly (readonly unknown[])[],
    where: Record<string, Code> = {},
  ): Promise<void> {
    await this.bulkInsert(replacementOf(table, rows, where));
  }

  async checkDataExists(table: Table): Promise<boolean> {
    return this.exists(table, {});
  }

  async checkDataExistsWithCondition(table: Table, column: string, value: Code): Promise<boolean> {
    return this.exists(table, { [column]: value });
  }

  async checkDataExistsWithConditions(
    table: Table,
    first: string,
    second: string,
    firstValue: Code,
    secondValue: Code,
  ) {
    return this.exists(table, { [first]: firstValue, [second]: secondValue });
  }

  async getExistData<T = Row>(table: Table, value: Code, column: string): Promise<T[]> {
    const select: Statement = [`SELECT * FROM ${table}${condition({ [column]: value })}`, [value]];
    const { rows } = await this.use((engine) => engine.run(select));
    return rows as T[];
  }

  /** For diagnosis: names the table and how many rows it has, never their content. */
  async onLocalList(table: Table): Promise<void> {
    const outcome = await this.getDataLocalDB(`SELECT count(*) AS count FROM ${table}`);
    if (outcome?.rows[0]['count']) console.info(`${table}: ${outcome.rows[0]['count']} rows`);
  }

  private async exists(table: Table, where: Record<string, Code>): Promise<boolean> {
    const outcome = await this.getDataLocalDB(
      `SELECT 1 FROM ${table}${condition(where)} LIMIT 1`,
      Object.values(where),
    );
    return !!outcome?.rows.length;
  }

  private use<T>(operate: (engine: SqlEngine) => Promise<T>): Promise<T> {
    return ofSession(
      this.database.then((engine) => {
        if (!engine) throw new Error('The local database is not open');
        return operate(engine);
      }),
    );
  }

  private takeTurn(step: (engine: SqlEngine) => Promise<SqlEngine | void>): Promise<SqlEngine | undefined> {
    const done = this.database.then(async () => (await step(await sqlEngine())) ?? undefined);
    this.database = done.catch(() => undefined);
    return done;
  }

  private file(): string {
    return `QZ_ULOR_SCHOOL-${encodeURIComponent(String(this.session.ulor_username()))}.db`;
  }
}

const condition = (where: Record<string, Code>) => {
  const columns = Object.keys(where);
  return columns.length ? ` WHERE ${columns.map((column) => `[${column}] = ?`).join(' AND ')}` : '';
};

/** One insert for each row of values; the table's columns are not named. */
export const insertsInto = (table: Table, rows: readonly (readonly unknown[])[]): Statement[] =>
  rows.map((values) => [`INSERT INTO ${table} VALUES (${values.map(() => '?').join(', ')})`, values]);

/** What `replaceRows` runs, for those who replace the rows of several tables in one transaction. */
export const replacementOf = (
  table: Table,
  rows: readonly (readonly unknown[])[],
  where: Record<string, Code> = {},
): Statement[] => [[`DELETE FROM ${table}${condition(where)}`, Object.values(where)], ...insertsInto(table, rows)];
