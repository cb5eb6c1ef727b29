import { Injectable } from '@angular/core';

/** What the fields of a page are still sending. Its action buttons wait for it. */
@Injectable({ providedIn: 'root' })
export class Transfers {
  private readonly running = new Map<object, Promise<boolean>>();
  private readonly waiting = new Set<(arrived: false) => void>();

  /** Takes the place of the field's earlier transfer. Its promise gives false when it failed. */
  start(field: object, transfer: Promise<boolean>) {
    this.running.set(field, transfer);
    transfer.finally(() => this.running.get(field) === transfer && this.running.delete(field));
  }

  isRunning(): boolean {
    return this.running.size > 0;
  }

  /** The field is gone, or shows another record. Gives whether an action waited for its file: that one is not done. */
  drop(field: object): boolean {
    if (!this.running.delete(field) || !this.waiting.size) return false;
    for (const stop of this.waiting) stop(false);
    return true;
  }

  /** False when something that was still on its way has failed, or was dropped. */
  async settled(): Promise<boolean> {
    let stop!: (arrived: false) => void;
    const dropped = new Promise<false>((resolve) => (stop = resolve));
    this.waiting.add(stop);
    return Promise.race([dropped, this.arrived()]).finally(() => this.waiting.delete(stop));
  }

  private async arrived(): Promise<boolean> {
    while (this.running.size) {
      const arrived = await Promise.all(this.running.values());
      if (arrived.includes(false)) return false;
    }
    return true;
  }
}
