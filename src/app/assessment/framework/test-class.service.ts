import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { QueueKey } from '../../core/storage/key-value-store.service';
import { ApiService } from './api.service';
import { PupilList } from './classroom-lists';
import { OfflineQueueService } from './offline-queue.service';
import { ClassPupil } from './open-class.service';
import { AssessmentWindow } from './records';
import { genderCode, KnownResult, NOT_DONE, queuedResult, SavedResults, stateOf } from './results';

/** The queues of one kind of test, and where the server's results of it are kept. */
export interface TestKind {
  queues: readonly QueueKey[];
  saved: 'formative_Assessment_res' | 'summative_Assessment_res';
}

export interface KnownPupils {
  list: PupilList;
  /** Of classes 1 to 5. */
  pupils: ClassPupil[];
  /** The server's results, then those of the queues, also of other windows. */
  results: KnownResult[];
}

/** Gathers what is known of the school's pupils when a class is opened for a weekly or termly test. */
@Injectable({ providedIn: 'root' })
export class TestClassService {
  private readonly apiService = inject(ApiService);
  private readonly queue = inject(OfflineQueueService);
  private readonly savedResults = inject(SavedResults);
  private readonly alertService = inject(AlertService);

  /** Undefined when there are no pupils, which is said. */
  async gather(
    { queues, saved }: TestKind,
    window: AssessmentWindow,
    windows: readonly AssessmentWindow[],
  ): Promise<KnownPupils | undefined> {
    const list = await this.apiService.pupilList();
    if (!list) {
      this.alertService.refused(undefined, 'The pupils could not be loaded. Please try again with a connection');
      return undefined;
    }
    const pupils = [
      ...new Map(list.allStdList.toReversed().map((pupil) => [String(pupil['user_id']), pupil])).values(),
    ];
    if (!pupils.length) {
      this.alertService.warning('No data found');
      return undefined;
    }
    // Read first: what is sent while the server answers would be in neither list.
    const waiting = (await Promise.all(queues.map((key) => this.queue.rows(key)))).flat().map(queuedResult);
    const known = await this.savedResults.tests(saved, window, windows, pupils as ClassPupil[]);
    return { list, pupils: pupils.toReversed() as ClassPupil[], results: [...known, ...waiting] };
  }
}

/** A pupil of the school's list as the assessments know it, and the language in which the pupil is asked. */
export const inWindow = (pupil: Row, list: PupilList, { id }: AssessmentWindow): ClassPupil & { medium?: Code } => ({
  ...(pupil as ClassPupil),
  assess_id: id,
  gender: genderCode(pupil['gender']),
  medium: list.classList.find(
    (row) => sameCode(row['class_id'], pupil['class_studying_id']) && sameCode(row['section'], pupil['class_section']),
  )?.['school_medium_id'],
});

/** What a result says of its pupil. */
export const knownState = (result: KnownResult) => ({
  ...NOT_DONE,
  ...stateOf(result.status),
  status: result.status ?? '',
  grade: (result['grade'] || 1) as Code,
  score: null,
  IndexId: result['IndexId'],
  skippedReason: result['skippedReason'] ?? '',
});
