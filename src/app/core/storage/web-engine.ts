import { SqlEngine, Statement, StatementOutcome } from './sql-engine';

/** SQLite in a worker: the page never waits for the file. */
export class WebEngine implements SqlEngine {
  private readonly worker = new Worker(new URL('./sqlite.worker', import.meta.url), { type: 'module' });
  private readonly waiting = new Map<number, { resolve: (value: never) => void; reject: (error: Error) => void }>();
  private last = 0;
  private broken?: Error;

  constructor() {
    this.worker.onmessage = ({ data: { id, result, error } }) => {
      const call = this.waiting.get(id);
      this.waiting.delete(id);
      if (error === undefined) call?.resolve(result as never);
      else call?.reject(new Error(error));
    };
    this.worker.onerror = (event) => {
      this.broken = new Error(event.message || 'The database did not start');
      for (const call of this.waiting.values()) call.reject(this.broken);
      this.waiting.clear();
    };
  }

  open = (file: string) => this.ask<void>('open', file);
  run = (statement: Statement) => this.ask<StatementOutcome>('run', statement);
  batch = (statements: readonly Statement[]) => this.ask<void>('batch', statements);
  close = () => this.ask<void>('close');
  delete = (file: string) => this.ask<void>('delete', file);

  private ask<T>(operation: string, argument?: unknown): Promise<T> {
    return new Promise<T>((resolve, reject) => {
      if (this.broken) return reject(this.broken);
      const id = ++this.last;
      this.waiting.set(id, { resolve, reject });
      this.worker.postMessage({ id, operation, argument });
    });
  }
}
