import { inject, Injectable } from '@angular/core';
import type { Statement } from '../storage/sql-engine';
import { insertsInto, replacementOf, SqliteDbService } from '../storage/sqlite-db.service';

/**
 * For records that wait on the device, over a restart too: what the server had when they were begun, and what this phone has
 * sent since. If it has anything else right before they are sent, another phone has saved: that isn't overwritten.
 */
@Injectable({ providedIn: 'root' })
export class KeptSeenValues {
  private readonly db = inject(SqliteDbService);

  /** What the server had when the record was begun, or has accepted. For the transaction that stores it. */
  show(record: string, value: string): Statement[] {
    return replacementOf('seen_values', [[null, record, value]], { record });
  }

  /** Goes out now. It may arrive even if no answer comes. */
  send(record: string, value: string): Statement[] {
    return insertsInto('seen_values', [[null, record, value]]);
  }

  /** If the server has anything else, it came from another phone. */
  async of(record: string): Promise<string[]> {
    const rows = await this.db.getExistData('seen_values', record, 'record');
    return rows.map(({ value }) => String(value));
  }
}
