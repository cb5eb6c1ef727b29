import { Injectable } from '@angular/core';

/** What sends a file. */
interface Field {
  /** Undefined when it stands by itself. */
  readonly form?: unknown;
}

/** What the fields of a page are still sending. Its action buttons wait for it. */
@Injectable({ providedIn: 'root' })
export class Transfers {
  private readonly running = new Map<Field, Promise<boolean>>();
  /** How to send again what didn't arrive. */
  private readonly failed = new Map<Field, () => void>();
  private readonly waiting = new Set<{ form: unknown; stop: (arrived: false) => void }>();

  /** Takes the place of the field's earlier transfer. Its promise gives false when it failed. */
  start(field: Field, transfer: Promise<boolean>, again: () => void) {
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
  drop(field: Field): boolean {
    this.failed.delete(field);
    const waiting = [...this.waiting].filter(({ form }) => isIn(form, field));
    if (!this.running.delete(field) || !waiting.length) return false;
    for (const { stop } of waiting) stop(false);
    return true;
  }

  /**
   * False when something that was still on its way has failed, or was dropped. Before a save, what had failed is sent again.
   * With a form, only its own files count.
   */
  async settled({ isSave = false, form }: { isSave?: boolean; form?: unknown } = {}): Promise<boolean> {
    if (isSave) for (const again of this.of(form, this.failed)) again();
    const { promise: dropped, resolve: stop } = Promise.withResolvers<false>();
    const own = { form, stop };
    this.waiting.add(own);
    return Promise.race([dropped, this.arrived(form)]).finally(() => this.waiting.delete(own));
  }

  private async arrived(form: unknown): Promise<boolean> {
    for (let own = this.of(form, this.running); own.length; own = this.of(form, this.running)) {
      const arrived = await Promise.all(own);
      if (arrived.includes(false)) return false;
    }
    return true;
  }

  private of<T>(form: unknown, transfers: ReadonlyMap<Field, T>): T[] {
    return [...transfers].filter(([field]) => isIn(form, field)).map(([, own]) => own);
  }
}

const isIn = (form: unknown, field: Field) => !form || field.form === form;
