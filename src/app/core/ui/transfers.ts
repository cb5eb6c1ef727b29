import { Injectable } from '@angular/core';

/** What the fields of a page are still sending. Its action buttons wait for it. */
@Injectable({ providedIn: 'root' })
export class Transfers {
  private readonly running = new Map<object, Promise<boolean>>();

  /** Takes the place of the field's earlier transfer. Its promise gives false when it failed. */
  start(field: object, transfer: Promise<boolean>) {
    this.running.set(field, transfer);
    transfer.finally(() => this.running.get(field) === transfer && this.running.delete(field));
  }

  drop(field: object) {
    this.running.delete(field);
  }

  /** False when something that was still on its way has failed. */
  async settled(): Promise<boolean> {
    while (this.running.size) {
      const arrived = await Promise.all(this.running.values());
      if (arrived.includes(false)) return false;
    }
    return true;
  }
}
