import { inject, Injectable } from '@angular/core';
import { delMany, get, getMany, promisifyRequest, set, update } from 'idb-keyval';
import { AlertService } from '../feedback/alert.service';
import { endSession, ofSession } from '../session/of-session';
import { UserSessionService } from '../session/user-session.service';
import { durableStore } from './durable-store';

/**
 * Records of results that wait to be sent. Each belongs to the login name that recorded them, and so does what is kept
 * under the key, "/" and more.
 */
export const QUEUE_KEYS = [
  'remainguser',
  'remainguserformative',
  'remainguserformative_A',
  'remaingusercolastic',
  'remaingusersummative',
  'remaingusersummative_manual',
] as const;

/** What else waits to be sent belongs to its login name too. Pages of their own see to it. */
const UNSENT_KEYS: readonly string[] = [...QUEUE_KEYS, 'dynamicFromSecData', 'sectionStatus', 'dbPkList'];

/**
 * Who logs in again after an expired login must not send twice what was sent without an answer, and still has the classes
 * that were chosen here.
 */
const OWN_KEYS: readonly string[] = [...UNSENT_KEYS, 'unanswered', 'saved_details'];

const FULL = 'This device is full. Please free some space, then close the app and open it again';

export type QueueKey = (typeof QUEUE_KEYS)[number];

/**
 * The device's key-value store. Operations take effect in the order in which they are issued. Like a request, one that is
 * under way at a logout never settles, so that nothing of the session that ended goes on; nor does one without a session.
 *
 * On a full device the records live in the memory: the app can be used, and says that it has to be opened anew. Queues
 * don't: a result counts as stored or not.
 */
@Injectable({ providedIn: 'root' })
export class KeyValueStoreService {
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly store = durableStore('field-app', 'records');
  private readonly fetching = new Map<string, Promise<unknown>>();
  /** Records that the device can't write or read, until the app is closed. */
  private readonly held = new Map<string, unknown>();

  /** Opens the store; the app starts with it. */
  async create(): Promise<void> {
    await get('', this.store);
    navigator.storage?.persist?.(); // else the system may clear it when room gets scarce
  }

  /** A copy of the value, or null when the key is absent. */
  getData<T = any>(key: string): Promise<T | null> {
    return this.inSession(key, async (place) => {
      const stored = await get<T>(place, this.store).catch((error) => this.hold(place, error, null));
      return (this.held.has(place) ? structuredClone(this.held.get(place) as T) : stored) ?? null;
    });
  }

  /** Resolves once the value is written; a read issued meanwhile already sees it. */
  set(key: string, value: unknown): Promise<void> {
    return this.inSession(key, async (place) => {
      if (this.held.has(place)) this.held.set(place, value);
      else await set(place, value, this.store).catch((error) => this.hold(place, error, value));
    });
  }

  /** Writes without anybody waiting for it. */
  insertData_Replace(key: string, value: unknown) {
    this.set(key, value);
  }

  /** Changes a record in one step: no other write of the key comes in between. */
  update<T>(key: string, change: (value: T | null) => T): Promise<void> {
    return this.inSession(key, async (place) => {
      if (this.held.has(place)) return void this.held.set(place, change((this.held.get(place) as T) ?? null));
      let changed: T | undefined;
      await update<T>(place, (value) => (changed = change(value ?? null)), this.store).catch((error) =>
        this.hold(place, error, changed ?? change(null)),
      );
    });
  }

  /**
   * Changes a queue and what belongs to it in one step: `change` gets the records under the keys, and all that it gives
   * back is stored, or nothing. What has begun ends under its own login name, also when the session ends that very moment.
   */
  changeUnsent(keys: readonly string[], change: (records: any[]) => unknown[][]): Promise<void> {
    const name = this.session.ulor_username();
    const places = keys.map((key) => this.placeOf(key, name));
    const run = (records: IDBObjectStore) =>
      new Promise<void>((resolve, reject) => {
        const { transaction } = records;
        const found = places.map((place) => records.get(place));
        transaction.onabort = () => reject(transaction.error);
        found.at(-1)!.onsuccess = () => {
          try {
            const changed = change(found.map(({ result }) => result));
            for (const [key, value] of changed) records.put(value, this.placeOf(key as string, name));
            resolve(promisifyRequest(transaction));
          } catch (error) {
            reject(error);
            transaction.abort();
          }
        };
      });
    return this.inSession('', () => this.store('readwrite', run));
  }

  getUnsent<T = any>(keys: readonly string[]): Promise<(T | undefined)[]> {
    const places = keys.map((key) => this.placeOf(key));
    return this.inSession('', () => getMany<T>(places, this.store));
  }

  removeUnsent(keys: readonly string[]): Promise<void> {
    const places = keys.map((key) => this.placeOf(key));
    return this.inSession('', () => delMany(places, this.store));
  }

  removeKey(key: string): Promise<void> {
    return this.inSession(key, async (place) => {
      if (this.held.has(place)) this.held.set(place, null);
      else await delMany([place], this.store);
    });
  }

  /**
   * The file or setting kept under the key; when there is none, fetches it and keeps it. Undefined when neither is had. An
   * empty answer is given as it came, and isn't kept.
   * Whoever asks while it is being fetched waits for that fetch.
   */
  async fetchOnce<T = any>(key: string, fetch: () => Promise<T | undefined>): Promise<T | undefined> {
    const kept = await this.getData<Record<string, T>>(key);
    if (isFile(kept?.[key])) return kept[key];
    const running = this.fetching.get(key) as Promise<T | undefined> | undefined;
    if (running) return running;
    const fetching = fetch()
      .then((fetched) => {
        if (!isFile(fetched)) return fetched;
        this.insertData_Replace(key, { [key]: fetched });
        return fetched;
      })
      .finally(() => this.fetching.delete(key));
    this.fetching.set(key, fetching);
    return fetching;
  }

  /** Between two sessions: empties the store but for the queues of other login names and, when asked, this one's. */
  async clear({ keepUnsent }: { keepUnsent: boolean }): Promise<void> {
    endSession();
    this.fetching.clear();
    this.held.clear();
    const own = OWN_KEYS.map((key) => this.placeOf(key));
    const isOwn = (key: IDBValidKey) => own.some((place) => key === place || String(key).startsWith(`${place}/`));
    const goes = (key: IDBValidKey) => !isOwned(key) || (!keepUnsent && isOwn(key));
    // In one transaction: what the next login writes comes after it.
    await this.store('readwrite', (records) => {
      const keys = records.getAllKeys();
      keys.onsuccess = () => keys.result.filter(goes).forEach((key) => records.delete(key));
      return promisifyRequest(records.transaction);
    }).catch((error: unknown) => console.error('The store could not be emptied', error));
  }

  private inSession<T>(key: string, operate: (place: string) => Promise<T>): Promise<T> {
    return this.session.exists() ? ofSession(operate(this.placeOf(key))) : new Promise(() => undefined);
  }

  private hold(place: string, error: unknown, value: unknown): undefined {
    if (isQueue(place)) throw error;
    console.error(`"${place}" can't be kept on the device`, error);
    if (!this.held.size) this.alertService.error(FULL, 6000);
    this.held.set(place, value);
  }

  private placeOf(key: string, login = this.session.ulor_username()): string {
    const [name, ...more] = key.split('/');
    const isUnsent = OWN_KEYS.includes(name);
    return isUnsent ? [`${name}@${login}`, ...more].join('/') : key;
  }
}

/** An empty answer is none: it comes from a server in trouble. */
const isFile = <T>(answer: T): answer is NonNullable<T> => answer !== undefined && answer !== null && answer !== '';

const isAmong = (keys: readonly string[]) => (place: IDBValidKey) =>
  keys.some((key) => String(place).startsWith(`${key}@`));
const isQueue = isAmong(UNSENT_KEYS);
const isOwned = isAmong(OWN_KEYS);
