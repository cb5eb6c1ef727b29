import { inject, Injectable } from '@angular/core';
import { createStore, delMany, get, promisifyRequest, set, update } from 'idb-keyval';
import { UserSessionService } from '../session/user-session.service';

/** Records of results that wait to be sent. Each belongs to the login name that recorded them. */
export const QUEUE_KEYS = [
  'remainguser',
  'remainguserformative',
  'remainguserformative_A',
  'remaingusercolastic',
  'remaingusersummative',
  'remaingusersummative_manual',
] as const;

export type QueueKey = (typeof QUEUE_KEYS)[number];

/**
 * The device's key-value store. Operations take effect in the order in which they are issued. Like a request, one that is
 * under way at a logout never settles, so that nothing of the session that ended goes on.
 */
@Injectable({ providedIn: 'root' })
export class KeyValueStoreService {
  private readonly session = inject(UserSessionService);
  private readonly store = createStore('field-app', 'records');
  private readonly fetching = new Map<string, Promise<unknown>>();
  private logouts = 0;

  /** Opens the store; the app starts with it. */
  async create(): Promise<void> {
    await get('', this.store);
  }

  /** A copy of the value, or null when the key is absent. */
  async getData<T = any>(key: string): Promise<T | null> {
    return (await this.ofSession(get<T>(this.placeOf(key), this.store))) ?? null;
  }

  /** Resolves once the value is written; a read issued meanwhile already sees it. */
  set(key: string, value: unknown): Promise<void> {
    return this.ofSession(set(this.placeOf(key), value, this.store));
  }

  /** Writes without anybody waiting for it. */
  insertData_Replace(key: string, value: unknown) {
    this.set(key, value).catch((error: unknown) => console.error(`"${key}" could not be stored`, error));
  }

  /** Changes a record in one step: no other write of the key comes in between. */
  update<T>(key: string, change: (value: T | null) => T): Promise<void> {
    return this.ofSession(update<T>(this.placeOf(key), (value) => change(value ?? null), this.store));
  }

  removeKey(key: string): Promise<void> {
    return this.ofSession(delMany([this.placeOf(key)], this.store));
  }

  /**
   * The file or setting kept under the key; when there is none, fetches it and keeps it. Undefined when neither is had.
   * Whoever asks while it is being fetched waits for that fetch.
   */
  async fetchOnce<T = any>(key: string, fetch: () => Promise<T | undefined>): Promise<T | undefined> {
    const kept = await this.getData<Record<string, T>>(key);
    if (kept?.[key] !== undefined) return kept[key];
    const running = this.fetching.get(key) as Promise<T | undefined> | undefined;
    if (running) return running;
    const fetching = fetch()
      .then(async (fetched) => {
        if (fetched !== undefined) await this.set(key, { [key]: fetched });
        return fetched;
      })
      .finally(() => this.fetching.delete(key));
    this.fetching.set(key, fetching);
    return fetching;
  }

  /** Empties the store but for the queues of other login names and, when asked, this one's. */
  async clear({ keepUnsent }: { keepUnsent: boolean }): Promise<void> {
    this.logouts++;
    this.fetching.clear();
    const own = new Set<IDBValidKey>(QUEUE_KEYS.map((key) => this.placeOf(key)));
    const goes = (key: IDBValidKey) => !isQueue(key) || (!keepUnsent && own.has(key));
    // In one transaction: what the next login writes comes after it.
    await this.store('readwrite', (records) => {
      const keys = records.getAllKeys();
      keys.onsuccess = () => keys.result.filter(goes).forEach((key) => records.delete(key));
      return promisifyRequest(records.transaction);
    });
  }

  private async ofSession<T>(operation: Promise<T>): Promise<T> {
    const began = this.logouts;
    await operation.catch(() => undefined);
    return began === this.logouts ? operation : new Promise<never>(() => undefined);
  }

  private placeOf(key: string): string {
    return (QUEUE_KEYS as readonly string[]).includes(key) ? `${key}@${this.session.ulor_username()}` : key;
  }
}

const isQueue = (place: IDBValidKey) => QUEUE_KEYS.some((key) => String(place).startsWith(`${key}@`));
