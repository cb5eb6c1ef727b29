import { Injectable } from '@angular/core';

/** What sends a file. */
interface Field {
  /** Undefined when it stands by itself. */
  readonly form?: unknown;
}

/** An action that waits for the files of a form, or of all fields. */
interface Waiting {
  form: unknown;
  end: (hasArrived: boolean) => void;
}

/** What the fields of a page are still sending. Its action buttons wait for it. */
@Injectable({ providedIn: 'root' })
export class Transfers {
  private readonly running = new Map<Field, Promise<boolean>>();
  /** How to send again what didn't arrive. */
  private readonly failed = new Map<Field, () => void>();
  private readonly waiting = new Set<Waiting>();

  /** Takes the place of the field's earlier transfer: nobody waits for that any more. Its promise gives false when it failed. */
  start(field: Field, transfer: Promise<boolean>, again: () => void) {
    this.failed.delete(field);
    this.running.set(field, transfer);
    void transfer.then((hasArrived) => {
      if (this.running.get(field) !== transfer) return;
      this.running.delete(field);
      if (hasArrived) return this.goOn();
      this.failed.set(field, again);
      this.stop(field);
    });
  }

  /** Whether a file stands only on this page. */
  hasUnsent(): boolean {
    return this.running.size + this.failed.size > 0;
  }

  /** The user goes on without what hasn't arrived. */
  giveUp() {
    this.failed.clear();
    this.running.clear();
    this.goOn();
  }

  /** The field is gone, or shows another record. Gives whether an action waited for its file: that one is not done. */
  drop(field: Field): boolean {
    this.failed.delete(field);
    return this.running.delete(field) && this.stop(field);
  }

  /**
   * False as soon as something that was still on its way has failed, or was dropped. Before a save, what had failed is sent
   * again. With a form, only its own files count.
   */
  settled({ isSave = false, form }: { isSave?: boolean; form?: unknown } = {}): Promise<boolean> {
    if (isSave) for (const [field, again] of [...this.failed]) if (isIn(form, field)) again();
    const { promise, resolve: end } = Promise.withResolvers<boolean>();
    this.waiting.add({ form, end });
    this.goOn();
    return promise;
  }

  /** Whoever has all files now. */
  private goOn() {
    const fields = [...this.running.keys()];
    this.end(({ form }) => !fields.some((field) => isIn(form, field)), true);
  }

  private stop(field: Field): boolean {
    return this.end(({ form }) => isIn(form, field), false);
  }

  private end(isMeant: (waiting: Waiting) => boolean, hasArrived: boolean): boolean {
    const ended = [...this.waiting].filter(isMeant);
    for (const waiting of ended) {
      this.waiting.delete(waiting);
      waiting.end(hasArrived);
    }
    return ended.length > 0;
  }
}

const isIn = (form: unknown, field: Field) => !form || field.form === form;
