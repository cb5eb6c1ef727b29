import { Injectable } from '@angular/core';
import { Turns } from '../session/turns';

/**
 * Saves of the same thing go one after the other, also when the page of the first one was left and opened again: each
 * looks at what the one before has stored.
 */
@Injectable({ providedIn: 'root' })
export class SaveTurns extends Turns<string> {}
