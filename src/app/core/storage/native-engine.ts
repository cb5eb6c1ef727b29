import { CapacitorSQLite, SQLiteConnection, SQLiteDBConnection } from '@capacitor-community/sqlite';
import { SqlEngine, Statement, StatementOutcome } from './sql-engine';

/** Before a DELETE the plugin reads the columns of all tables, in search of marks that only it makes. It goes by the first word. */
const unsearched = (sql: string) => sql.replace(/^\s*(?=delete\b)/i, '/**/ ');

/** The phone's own SQLite. */
export class NativeEngine implements SqlEngine {
  private readonly sqlite = new SQLiteConnection(CapacitorSQLite);
  private db?: SQLiteDBConnection;
  private file = '';

  async open(file: string) {
    await this.close();
    this.db = await this.connect(file);
    this.file = file;
  }

  async run([sql, values]: Statement): Promise<StatementOutcome> {
    if (/^\s*(select|pragma|with)\b/i.test(sql)) {
      return { rows: (await this.opened().query(sql, [...values])).values ?? [], rowsAffected: 0 };
    }
    const { changes } = await this.opened().run(unsearched(sql), [...values], false);
    return { rows: [], insertId: changes?.lastId, rowsAffected: changes?.changes ?? 0 };
  }

  async batch(statements: readonly Statement[]) {
    // The plugin refuses an empty set.
    if (!statements.length) return;
    const set = statements.map(([statement, values]) => ({ statement: unsearched(statement), values: [...values] }));
    await this.opened().executeSet(set, true);
  }

  async close() {
    if (!this.db) return;
    this.db = undefined;
    await this.sqlite.closeConnection(this.file, false);
  }

  async delete(file: string) {
    await this.close();
    await (await this.connect(file)).delete();
    await this.sqlite.closeConnection(file, false);
  }

  private async connect(file: string) {
    // A reloaded page may find the connection of the page before still there.
    await this.sqlite.checkConnectionsConsistency();
    const known = (await this.sqlite.isConnection(file, false)).result;
    const db = known
      ? await this.sqlite.retrieveConnection(file, false)
      : await this.sqlite.createConnection(file, false, 'no-encryption', 1, false);
    await db.open();
    return db;
  }

  private opened(): SQLiteDBConnection {
    if (!this.db) throw new Error('The database is not open');
    return this.db;
  }
}
