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
    const key = `own/${name}`; // the store is emptied at each login
    const hasOlder = await isKept();
    if (hasOlder && (await this.store.getData(key))) return true;
    const fetching = fetch().then(async (isFetched) => {
      if (isFetched) await this.store.set(key, true);
      return isFetched;
    });
    return (await (hasOlder ? patiently(fetching, false) : fetching)) || isKept();
  }
}
