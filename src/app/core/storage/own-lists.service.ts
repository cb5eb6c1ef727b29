import { inject, Injectable } from '@angular/core';
import { patiently } from '../feedback/patiently';
import { currentSession } from '../session/of-session';
import { KeyValueStoreService } from './key-value-store.service';

/**
 * An expired login keeps the local tables, for what isn't sent yet. Lists that it has fetched serve only until the next
 * login has asked for them: the teacher may have other classes by then, or another school.
 */
@Injectable({ providedIn: 'root' })
export class OwnListsService {
  private readonly store = inject(KeyValueStoreService);
  private readonly renewing = new Map<string, Promise<boolean>>();

  /** Fetches a list unless this login has it. False when there is none: an older one goes on serving. */
  async have(name: string, isKept: () => Promise<boolean>, fetch: () => Promise<boolean>): Promise<boolean> {
    const hasOlder = await isKept();
    if (hasOlder && (await this.store.getData(keyOf(name)))) return true;
    return (await (hasOlder ? this.renewPatiently(name, fetch) : this.renew(name, fetch))) || isKept();
  }

  /** On a weak line the user waits for a list once, not on every page that shows it. */
  private renewPatiently(name: string, fetch: () => Promise<boolean>): Promise<boolean> {
    const key = `${currentSession()}/${name}`;
    const running = this.renewing.get(key);
    if (running) return running;
    const fetching = this.renew(name, fetch).finally(() => this.renewing.delete(key));
    const waiting = patiently(fetching, false);
    this.renewing.set(key, waiting);
    return waiting;
  }

  /** Fetches a list in any case, as when the user asks for it. */
  async renew(name: string, fetch: () => Promise<boolean>): Promise<boolean> {
    const isFetched = await fetch();
    if (isFetched) await this.hasCome(name);
    return isFetched;
  }

  /** For a list that was fetched in another way: this login has it now. */
  hasCome(name: string): Promise<void> {
    return this.store.set(keyOf(name), true);
  }
}

/** The store is emptied at each login. */
const keyOf = (name: string) => `own/${name}`;
