import { inject, Injectable } from '@angular/core';
import { AuthenticationService } from '../session/authentication.service';
import { Turns } from '../session/turns';

/**
 * Saves of the same thing go one after the other, also when the page of the first one was left and opened again: each
 * looks at what the one before has stored.
 */
@Injectable({ providedIn: 'root' })
export class SaveTurns extends Turns<string> {
  /** What this phone has sent, as text. Where the server has that, no other phone has saved meanwhile. */
  readonly sent = new Set<string>();

  constructor() {
    super();
    inject(AuthenticationService).ended.subscribe(() => this.sent.clear());
  }
}
