import { Capacitor } from '@capacitor/core';
import { Row } from '../http/envelope';

/** A statement and the values bound to its "?" marks, in order. */
export type Statement = readonly [sql: string, values: readonly unknown[]];

export interface StatementOutcome {
  rows: Row[];
  insertId?: number;
  rowsAffected: number;
}

/** One open SQLite database file. Statements run in the order in which they are given. */
export interface SqlEngine {
  open(file: string): Promise<void>;
  run(statement: Statement): Promise<StatementOutcome>;
  /** All of them or, when one fails, none. */
  batch(statements: readonly Statement[]): Promise<void>;
  close(): Promise<void>;
  /** Deletes the file, open or not. */
  delete(file: string): Promise<void>;
}

let engine: Promise<SqlEngine> | undefined;

/** The phone's own SQLite; in a browser the same library compiled for the web. There is one for the whole app. */
export function sqlEngine(): Promise<SqlEngine> {
  engine ??= Capacitor.isNativePlatform()
    ? import('./native-engine').then((native) => new native.NativeEngine())
    : import('./web-engine').then((web) => new web.WebEngine());
  return engine;
}
