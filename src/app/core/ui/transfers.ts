import { Injectable } from '@angular/core';

/** What the fields of a page are still sending. Its action buttons wait for it. */
@Injectable({ providedIn: 'root' })
export class Transfers {
  private readonly running = new Map<object, Promise<boolean>>();
  /** How to send again what didn't arrive. */
  private readonly failed = new Map<object, () => void>();
  private readonly waiting = new Set<(arrived: false) => void>();

  /** Takes the place of the field's earlier transfer. Its promise gives false when it failed. */
  start(field: object, transfer: Promise<boolean>, again: () => void) {
    this.failed.delete(field);
    this.running.set(field, transfer);
    transfer
      .then((hasArrived) => !hasArrived && this.running.get(field) === transfer && this.failed.set(field, again))
      .finally(() => this.running.get(field) === transfer && this.running.delete(field));
  }

  /** Whether a file stands only on this page. */
  hasUnsent(): boolean {
    return this.running.size + this.failed.size > 0;
  }

  /** The user goes on without what hasn't arrived. */
  giveUp() {
    this.failed.clear();
    this.running.clear();
  }

  /** The field is gone, or shows another record. Gives whether an action waited for its file: that one is not done. */
  drop(field: object): boolean {
    this.failed.delete(field);
    if (!this.running.delete(field) || !this.waiting.size) return false;
    for (const stop of this.waiting) stop(false);
    return true;
  }

  /** False when something that was still on its way has failed, or was dropped. Before a save, what had failed is sent again. */
  async settled({ isSave = false } = {}): Promise<boolean> {
    if (isSave) for (const again of [...this.failed.values()]) again();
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
