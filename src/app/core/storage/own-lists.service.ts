import { inject, Injectable } from '@angular/core';
import { patiently } from '../feedback/patiently';
import { KeyValueStoreService } from './key-value-store.service';

/**
 * An expired login keeps the local tables, for what isn't sent yet. Lists that it has fetched serve only until the next
 * login has asked for them: the teacher may have other classes by then, or another school.
 */
@Injectable({ providedIn: 'root' })
export class OwnListsService {
  private readonly store = inject(KeyValueStoreService);

  /** Fetches a list unless this login has it. False when there is none: an older one goes on serving. */
  async have(name: string, isKept: () => Promise<boolean>, fetch: () => Promise<boolean>): Promise<boolean> {
    const hasOlder = await isKept();
    if (hasOlder && (await this.store.getData(keyOf(name)))) return true;
    const fetching = this.renew(name, fetch);
    return (await (hasOlder ? patiently(fetching, false) : fetching)) || isKept();
  }

  /** Fetches a list in any case, as when the user asks for it. */
  async renew(name: string, fetch: () => Promise<boolean>): Promise<boolean> {
    const isFetched = await fetch();
    if (isFetched) await this.store.set(keyOf(name), true);
    return isFetched;
  }
}

/** The store is emptied at each login. */
const keyOf = (name: string) => `own/${name}`;
