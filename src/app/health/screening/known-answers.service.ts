import { inject, Injectable } from '@angular/core';
import type { SavedHealthAnswer } from '../../core/api/health';
import { HealthScreeningParams } from './screening-records';
import { ScreeningsService } from './screenings.service';
import { ServerAnswersService, textOf } from './server-answers.service';
import { SummariesService } from './summaries.service';

export interface KnownAnswers {
  answers: readonly SavedHealthAnswer[];
  /** Then only "Submit" stores what is changed; else the device keeps it page by page. */
  isScreened: boolean;
  /** What the server had, to notice a change from another phone. Undefined when it didn't tell. */
  seen?: string;
  /** The server has refused them. */
  isRefused?: boolean;
}

/** What a pupil's screening starts from. */
@Injectable({ providedIn: 'root' })
export class KnownAnswersService {
  private readonly serverAnswers = inject(ServerAnswersService);
  private readonly screenings = inject(ScreeningsService);
  private readonly summaries = inject(SummariesService);

  /**
   * What waits on the device, was refused, or was begun here of a pupil who isn't screened yet; else what the server has.
   * Undefined when earlier answers may be out of reach: nothing must take their place.
   */
  async read(pupil: HealthScreeningParams): Promise<KnownAnswers | undefined> {
    const [isListed, saved] = await Promise.all([
      this.summaries.isScreened(pupil),
      this.serverAnswers.read(pupil.studentid),
    ]);
    const isScreened = !!isListed;
    const seen = textOf(saved ?? []);
    const kept = (await this.screenings.keptAnswers(pupil)).map(({ Qid, ResChar }) => ({ Qid, ResChar }));
    if (kept.length) {
      if (isListed === false || (await this.screenings.isWaiting(pupil))) return { answers: kept, isScreened, seen };
      const before = await this.serverAnswers.beforeRefused(pupil.studentid, kept, saved);
      if (before) return { answers: kept, isScreened, seen: before, isRefused: true };
    }
    if (!saved) return isListed === false ? { answers: [], isScreened, seen } : undefined;
    if (!seen) {
      const isKnown = isListed === false || saved.length; // else the server may only be busy
      return { answers: kept.length ? kept : saved, isScreened, seen: isKnown ? seen : textOf(kept) || undefined };
    }
    await this.screenings.keepAnswers(pupil, saved);
    return { answers: saved, isScreened: isListed ?? true, seen };
  }
}
