import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { Code, rowsWithin } from '../../core/http/envelope';
import { insertsInto, replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import type { Statement } from '../../core/storage/sql-engine';
import { leavesEmpty, StoredAnswer } from './question-group';

/**
 * A pupil's answers that the server has. Beside a screening that waits, `health_screen_seen` holds what the server had when
 * it began and what was sent since: anything else comes from another phone.
 */
@Injectable({ providedIn: 'root' })
export class ServerAnswersService {
  private readonly ulorService = inject(UlorService);
  private readonly db = inject(SqliteDbService);

  /** Undefined when they can't be had. */
  async read(pupil: Code): Promise<StoredAnswer[] | undefined> {
    const answer = await this.ulorService.GetStudHealthScrn(pupil);
    return answer && (rowsWithin(answer.dataStatus && answer.result?.QusetDetails) as StoredAnswer[]);
  }

  /** For the transaction that stores a screening. */
  begin(pupil: Code, seen: string): Statement[] {
    return replacementOf('health_screen_seen', [[null, pupil, seen]], { StuId: pupil });
  }

  /** Whether another phone has saved the pupil meanwhile. Undefined when answers from before are out of reach. */
  async hasChanged(pupil: Code): Promise<boolean | undefined> {
    const [saved, rows] = await Promise.all([
      this.read(pupil),
      this.db.getExistData('health_screen_seen', pupil, 'StuId'),
    ]);
    const seen = rows.map((row) => String(row['answers']));
    if (!saved) return seen.some(Boolean) ? undefined : false;
    return !['', ...seen].includes(textOf(saved));
  }

  /** Before they are sent: their answer may get lost. */
  async note(pupil: Code, answers: readonly StoredAnswer[]) {
    await this.db.bulkInsert(insertsInto('health_screen_seen', [[null, pupil, textOf(answers)]]));
  }
}

/** In whatever order they come. */
export const textOf = (answers: readonly StoredAnswer[]) =>
  leavesEmpty(answers)
    ? ''
    : answers
        .map(({ Qid, ResChar }) => `${Qid} ${ResChar}`)
        .sort()
        .join();
