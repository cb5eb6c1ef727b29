import { inject, Injectable } from '@angular/core';
import type { SavedHealthAnswer } from '../../core/api/health';
import { UlorService } from '../../core/api/ulor.service';
import { Code, rowsWithin } from '../../core/http/envelope';
import { KeptSeenValues } from '../../core/http/kept-seen-values.service';
import type { Statement } from '../../core/storage/sql-engine';
import { leavesEmpty } from './question-group';

const recordOf = (pupil: Code) => `screening ${pupil}`;

/** Of answers that wait here, to those of the server: they are there, or another phone has saved the pupil meanwhile. */
type Standing = 'arrived' | 'overtaken' | 'toSend';

/** A pupil's answers that the server has, and what this phone knows of them: what it had at first, then what was sent. */
@Injectable({ providedIn: 'root' })
export class ServerAnswersService {
  private readonly ulorService = inject(UlorService);
  private readonly seen = inject(KeptSeenValues);

  /** Undefined when they can't be had. */
  async read(pupil: Code): Promise<SavedHealthAnswer[] | undefined> {
    const answer = await this.ulorService.GetStudHealthScrn(pupil);
    return answer && (rowsWithin(answer.dataStatus && answer.result?.QusetDetails) as SavedHealthAnswer[]);
  }

  /** For a transaction: what the server has when a screening begins, or once it has accepted one. */
  begin(pupil: Code, seen: string): Statement[] {
    return this.seen.show(recordOf(pupil), seen);
  }

  /** For the transaction right before they are sent. */
  send(pupil: Code, answers: readonly SavedHealthAnswer[]): Statement[] {
    return this.seen.send(recordOf(pupil), textOf(answers));
  }

  /** Undefined when they can't be asked for. A refusal says nothing of another phone. */
  async standing(pupil: Code, answers: readonly SavedHealthAnswer[]): Promise<Standing | undefined> {
    const [saved, [first, ...sent]] = await Promise.all([this.read(pupil), this.seen.of(recordOf(pupil))]);
    if (!saved) return undefined;
    const [there, own] = [textOf(saved), textOf(answers)];
    // Who had the same answers before is screened anew.
    if (there === own) return first !== own && sent.includes(own) ? 'arrived' : 'toSend';
    return ['', first, ...sent].includes(there) ? 'toSend' : 'overtaken';
  }

  /**
   * What the server had before the answers given, which it has refused: it still has that, as far as is known. Undefined for
   * any other answers.
   */
  async beforeRefused(
    pupil: Code,
    answers: readonly SavedHealthAnswer[],
    saved: readonly SavedHealthAnswer[] = [],
  ): Promise<string | undefined> {
    const [first, ...sent] = await this.seen.of(recordOf(pupil));
    return first && sent.includes(textOf(answers)) && ['', first].includes(textOf(saved)) ? first : undefined;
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
