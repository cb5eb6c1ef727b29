import { inject, signal, untracked } from '@angular/core';
import { AuthenticationService } from './authentication.service';

/**
 * Tasks that concern the same thing run one after the other; each finds what the one before has left. A logout lets go of
 * them, since the answers that they wait for never come. Made where a service is built.
 */
export class Turns<Key> {
  private readonly last = signal<ReadonlyMap<Key, Promise<unknown>>>(new Map());

  constructor() {
    inject(AuthenticationService).ended.subscribe(() => this.last.set(new Map()));
  }

  /** Templates follow it. */
  isTaken(key: Key): boolean {
    return this.last().has(key);
  }

  /** For a page that is opened while the one before still saves: what it reads then is up to date. */
  async ended(key: Key): Promise<void> {
    await untracked(this.last)
      .get(key)
      ?.catch(() => undefined);
  }

  take<T>(key: Key, task: () => Promise<T>): Promise<T> {
    const turn = (untracked(this.last).get(key) ?? Promise.resolve()).catch(() => undefined).then(task);
    this.last.update((last) => new Map(last).set(key, turn));
    const ended = () => {
      if (this.last().get(key) === turn) this.last.update((last) => new Map([...last].filter(([own]) => own !== key)));
    };
    turn.then(ended, ended);
    return turn;
  }
}
