import { Injectable, signal } from '@angular/core';
import { Code, sameCode } from '../core/http/envelope';

/** Children who were saved after a list was read: that list has them as they were before. */
@Injectable({ providedIn: 'root' })
export class SavedSinceService {
  private readonly ids = signal<readonly Code[]>([]);

  add(id: Code) {
    this.ids.update((ids) => [...ids, id]);
  }

  has(id: Code): boolean {
    return this.ids().some((saved) => sameCode(saved, id));
  }

  /** Once the list has been read anew, those that were saved before it are no longer among them. */
  async during<T extends { dataStatus: unknown }>(reading: () => Promise<T | undefined>): Promise<T | undefined> {
    const before = this.ids().length;
    const answer = await reading();
    if (answer?.dataStatus) this.ids.update((ids) => ids.slice(before));
    return answer;
  }
}
