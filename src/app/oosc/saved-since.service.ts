import { inject, Injectable, signal } from '@angular/core';
import { Code, ResponseEnvelope, sameCode } from '../core/http/envelope';
import { AuthenticationService } from '../core/session/authentication.service';

type List = 'never-enrolled' | 'referred' | 'school';

interface Child {
  list: List;
  id: Code;
  isSending?: boolean;
}

/** Children who were saved after a list was read: that list has them as they were before, so they don't open from it. */
@Injectable({ providedIn: 'root' })
export class SavedSinceService {
  private readonly saved = signal<readonly Child[]>([]);

  constructor() {
    // A save that was under way then never ends.
    inject(AuthenticationService).ended.subscribe(() => this.saved.set([]));
  }

  add(list: List, id: Code) {
    this.saved.update((saved) => [...saved, { list, id }]);
  }

  /** From the tap on, also when the page is left meanwhile. */
  async saving<T>(list: List, id: Code, save: () => Promise<T>): Promise<T> {
    const child: Child = { list, id, isSending: true };
    this.saved.update((saved) => [...saved, child]);
    try {
      return await save();
    } finally {
      this.saved.update((saved) => saved.map((one) => (one === child ? { list, id } : one)));
    }
  }

  /** Where it has grown while a list was on its way, that list may lack a save. */
  count(list: List): number {
    return this.saved().filter((child) => child.list === list).length;
  }

  has(list: List, id: Code): boolean {
    return this.saved().some((child) => child.list === list && sameCode(child.id, id));
  }

  /** A list that was read anew has those who were saved before. */
  async during(list: List, reading: Promise<ResponseEnvelope | undefined>) {
    const before = this.saved();
    const answer = await reading;
    if (answer?.dataStatus) {
      this.saved.update((saved) =>
        saved.filter((child) => child.list !== list || child.isSending || !before.includes(child)),
      );
    }
    return answer;
  }
}
