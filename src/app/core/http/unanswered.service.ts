import { inject, Injectable } from '@angular/core';
import { KeyValueStoreService } from '../storage/key-value-store.service';
import { ResponseEnvelope } from './envelope';

/**
 * For saves that make a new record. When no answer came, the server may have taken it all the same: what was sent is
 * remembered, also over a restart, so that the next save can look for it first.
 */
@Injectable({ providedIn: 'root' })
export class UnansweredService {
  private readonly store = inject(KeyValueStoreService);

  /** What was sent last of this kind, if nobody answered. */
  sent<T>(kind: string): Promise<T | null> {
    return this.store.getData<T>(placeOf(kind));
  }

  async send<T>(kind: string, record: unknown, post: () => Promise<T | undefined>): Promise<T | undefined> {
    await this.store.set(placeOf(kind), record);
    const answer = await post();
    if (answer) await this.settled(kind);
    return answer;
  }

  /**
   * Like `send`, but the same record is not sent twice: before that, `isThere` tells whether the server has it already, or
   * nothing when that can't be known.
   */
  async sendOnce(
    kind: string,
    record: unknown,
    isThere: () => Promise<boolean | undefined>,
    post: () => Promise<ResponseEnvelope | undefined>,
  ): Promise<ResponseEnvelope | undefined> {
    if (JSON.stringify(await this.sent(kind)) === JSON.stringify(record)) {
      const hasArrived = await isThere();
      if (hasArrived === undefined) return undefined;
      if (hasArrived) {
        await this.settled(kind);
        return { dataStatus: true };
      }
    }
    return this.send(kind, record, post);
  }

  /** It was found, or the user gave it up. */
  settled(kind: string): Promise<void> {
    return this.store.removeKey(placeOf(kind));
  }
}

const placeOf = (kind: string) => `unanswered/${kind}`;
