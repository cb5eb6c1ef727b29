import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { Code, rowsWithin } from '../../core/http/envelope';
import { leavesEmpty, StoredAnswer } from './question-group';
import { HealthScreeningParams } from './screening-records';
import { ScreeningsService } from './screenings.service';
import { SummariesService } from './summaries.service';

export interface KnownAnswers {
  answers: readonly StoredAnswer[];
  /** Then only "Submit" stores what is changed; else the device keeps it page by page. */
  isScreened: boolean;
  /** What the server had, to notice a change from another phone. */
  saved?: string;
}

/** What a pupil's screening starts from. */
@Injectable({ providedIn: 'root' })
export class KnownAnswersService {
  private readonly ulorService = inject(UlorService);
  private readonly screenings = inject(ScreeningsService);
  private readonly summaries = inject(SummariesService);

  /**
   * What waits on the device, or was begun here of a pupil who isn't screened yet; else what the server has. Undefined when
   * earlier answers may be out of reach: nothing must take their place.
   */
  async read(pupil: HealthScreeningParams): Promise<KnownAnswers | undefined> {
    const isListed = await this.summaries.isScreened(pupil);
    const kept = (await this.screenings.keptAnswers(pupil)).map(({ Qid, ResChar }) => ({ Qid, ResChar }));
    if (kept.length && (isListed === false || (await this.screenings.isWaiting(pupil))))
      return { answers: kept, isScreened: !!isListed };

    const saved = await this.saved(pupil.studentid);
    if (!saved) return isListed === false ? { answers: [], isScreened: false } : undefined;
    if (!saved.length || leavesEmpty(saved)) return { answers: kept.length ? kept : saved, isScreened: !!isListed };
    await this.screenings.keepAnswers(pupil, saved);
    return { answers: saved, isScreened: isListed ?? true, saved: textOf(saved) };
  }

  /** Another phone has screened the pupil since. */
  async hasChanged(pupil: HealthScreeningParams, { isScreened, saved: before }: KnownAnswers): Promise<boolean> {
    if (!isScreened) return !!(await this.summaries.isListed(pupil));
    const saved = before && (await this.saved(pupil.studentid));
    return !!saved && textOf(saved) !== before;
  }

  private async saved(pupil: Code): Promise<StoredAnswer[] | undefined> {
    const answer = await this.ulorService.GetStudHealthScrn(pupil);
    return answer && (rowsWithin(answer.dataStatus && answer.result?.QusetDetails) as StoredAnswer[]);
  }
}

/** In whatever order they come. */
const textOf = (answers: readonly StoredAnswer[]) =>
  answers
    .map(({ Qid, ResChar }) => `${Qid} ${ResChar}`)
    .sort()
    .join();
