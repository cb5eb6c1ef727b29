import sqlite3InitModule, { Database, PreparedStatement, SAHPoolUtil } from '@sqlite.org/sqlite-wasm';
import { Row } from '../http/envelope';
import { Statement, StatementOutcome } from './sql-engine';

/** A file that is opened needs room for itself, its journal and what SQLite sorts outside the memory. */
const ROOM = 6;

let pool: Promise<SAHPoolUtil> | undefined;
let db: Database | undefined;

async function openPool(): Promise<SAHPoolUtil> {
  const locate = { locateFile: (file: string) => new URL(`/assets/sqlite/${file}`, self.location.origin).href };
  const sqlite3 = await (sqlite3InitModule as (options: typeof locate) => ReturnType<typeof sqlite3InitModule>)(locate);
  // Right after a reload the page before may still hold the files for a moment.
  for (let tries = 20; ; tries--) {
    try {
      return await sqlite3.installOpfsSAHPoolVfs({ name: `field-app`, initialCapacity: ROOM });
    } catch (error) {
      if (!tries) throw error;
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
  }
}

function filePool(): Promise<SAHPoolUtil> {
  pool ??= openPool().catch((error) => {
    pool = undefined; // the next try starts anew
    throw error;
  });
  return pool;
}

function run(prepared: PreparedStatement, values: readonly unknown[]): Row[] {
  const rows: Row[] = [];
  try {
    if (values.length) prepared.bind(values.map((value) => value ?? null) as never);
    while (prepared.step()) rows.push(prepared.get({}) as Row);
  } finally {
    prepared.reset().clearBindings();
  }
  return rows;
}

const operations = {
  async open(file: string) {
    db?.close();
    const files = await filePool();
    await files.reserveMinimumCapacity(Number(files.getFileCount()) + ROOM); // other login names' files stay
    db = new files.OpfsSAHPoolDb(`/${file}`);
    // Counts for a new file. Replacing a long list writes less often than with the usual 8 KB.
    db.exec('PRAGMA page_size = 16384');
  },

  run([sql, values]: Statement): StatementOutcome {
    const open = opened();
    const changes = open.changes(true);
    const prepared = open.prepare(sql);
    try {
      const rows = run(prepared, values);
      const [{ insertId }] = open.exec('SELECT last_insert_rowid() AS insertId', {
        rowMode: 'object',
        returnValue: 'resultRows',
      });
      return { rows, insertId: Number(insertId), rowsAffected: open.changes(true) - changes };
    } finally {
      prepared.finalize();
    }
  },

  batch(statements: readonly Statement[]) {
    const open = opened();
    // Lists repeat one insert thousands of times: it is prepared once.
    const prepared = new Map<string, PreparedStatement>();
    try {
      open.transaction(() => {
        for (const [sql, values] of statements) {
          if (!prepared.has(sql)) prepared.set(sql, open.prepare(sql));
          run(prepared.get(sql)!, values);
        }
      });
    } finally {
      for (const statement of prepared.values()) statement.finalize();
    }
  },

  close() {
    db?.close();
    db = undefined;
  },

  async delete(file: string) {
    operations.close();
    (await filePool()).unlink(`/${file}`);
  },
};

function opened(): Database {
  if (!db) throw new Error('The database is not open');
  return db;
}

// One after the other: opening and deleting take their time, and what follows waits for them.
let queue = Promise.resolve();
self.onmessage = ({ data: { id, operation, argument } }: MessageEvent) => {
  queue = queue.then(async () => {
    try {
      const result = await (operations[operation as keyof typeof operations] as (argument: unknown) => unknown)(
        argument,
      );
      self.postMessage({ id, result });
    } catch (error) {
      self.postMessage({ id, error: error instanceof Error ? error.message : String(error) });
    }
  });
};
