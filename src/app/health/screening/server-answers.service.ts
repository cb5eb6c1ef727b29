import { inject, Injectable } from '@angular/core';
import type { SavedHealthAnswer } from '../../core/api/health';
import { UlorService } from '../../core/api/ulor.service';
import { Code, rowsWithin } from '../../core/http/envelope';
import { KeptSeenValues } from '../../core/http/kept-seen-values.service';
import type { Statement } from '../../core/storage/sql-engine';
import { leavesEmpty } from './question-group';

const recordOf = (pupil: Code) => `screening ${pupil}`;

/** A pupil's answers that the server has. */
@Injectable({ providedIn: 'root' })
export class ServerAnswersService {
  private readonly ulorService = inject(UlorService);
  private readonly seen = inject(KeptSeenValues);

  /** Undefined when they can't be had. */
  async read(pupil: Code): Promise<SavedHealthAnswer[] | undefined> {
    const answer = await this.ulorService.GetStudHealthScrn(pupil);
    return answer && (rowsWithin(answer.dataStatus && answer.result?.QusetDetails) as SavedHealthAnswer[]);
  }

  /** For the transaction that stores a screening: what the server had when it began. */
  begin(pupil: Code, seen: string): Statement[] {
    return this.seen.show(recordOf(pupil), seen);
  }

  /** For the one right before they are sent. */
  send(pupil: Code, answers: readonly SavedHealthAnswer[]): Statement[] {
    return this.seen.send(recordOf(pupil), textOf(answers));
  }

  /** Whether another phone has saved the pupil meanwhile. Undefined when answers from before are out of reach. */
  async hasChanged(pupil: Code): Promise<boolean | undefined> {
    const [saved, seen] = await Promise.all([this.read(pupil), this.seen.of(recordOf(pupil))]);
    if (!saved) return seen.some(Boolean) ? undefined : false;
    return !['', ...seen].includes(textOf(saved));
  }
}

/** In whatever order they come. */
export const textOf = (answers: readonly SavedHealthAnswer[]) =>
  leavesEmpty(answers)
    ? ''
    : answers
        .map(({ Qid, ResChar }) => `${Qid} ${ResChar}`)
        .sort()
        .join();
