import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { QueueKey } from '../../core/storage/key-value-store.service';
import { ApiService } from './api.service';
import { PupilList } from './classroom-lists';
import { OfflineQueueService } from './offline-queue.service';
import { ClassPupil } from './open-class.service';
import { AssessmentWindow } from './records';
import { genderCode, KnownResult, NOT_DONE, queuedResult, resultOf, stateOf } from './results';

/** A pupil of the school's list, and what is known of the pupil in a window. */
export interface KnownPupil {
  pupil: ClassPupil;
  result?: KnownResult;
}

export interface KnownPupils {
  /** Of classes 1 to 5. */
  pupils: KnownPupil[];
  /** Whether there is any result, be it of another window. */
  anyResult: boolean;
}

/** Gathers what is known of the pupils when a class is opened: from the server, then from the queues. */
@Injectable({ providedIn: 'root' })
export class KnownPupilsService {
  private readonly apiService = inject(ApiService);
  private readonly queue = inject(OfflineQueueService);
  private readonly alertService = inject(AlertService);

  /** Undefined when there are no pupils, which is said. */
  async gather(
    window: AssessmentWindow,
    queues: readonly QueueKey[],
    saved: (pupils: ClassPupil[]) => Promise<KnownResult[]>,
  ): Promise<KnownPupils | undefined> {
    const list = await this.apiService.pupilList();
    if (!list) {
      this.alertService.refused(undefined, 'The pupils could not be loaded. Please try again with a connection');
      return undefined;
    }
    const pupils = oncePerPupil(list.allStdList).map((row) => asAssessed(row, list));
    if (!pupils.length) {
      this.alertService.warning('No data found');
      return undefined;
    }
    const stored = await saved(pupils);
    const waiting = (await Promise.all(queues.map((key) => this.queue.rows(key)))).flat().map(queuedResult);
    const results = [...stored, ...waiting];
    const ofWindow = results.filter((result) => sameCode(result.assess_id, window.id));
    const ofPupil = Map.groupBy(ofWindow, ({ student_id }) => String(student_id).trim());
    const known = (pupil: ClassPupil) => ofPupil.get(String(pupil.user_id).trim());
    return {
      pupils: pupils.map((pupil) => ({ pupil, result: resultOf(pupil, window.id, known(pupil) ?? []) })),
      anyResult: !!results.length,
    };
  }
}

const oncePerPupil = (rows: readonly Row[]) => {
  const seen = new Set<string>();
  return rows.filter(({ user_id }) => !seen.has(String(user_id)) && seen.add(String(user_id)));
};

/** With the language in which the pupil is asked. */
const asAssessed = (row: Row, { classList }: PupilList) =>
  ({
    ...row,
    gender: genderCode(row['gender']),
    medium: classList.find(
      (own) => sameCode(own['class_id'], row['class_studying_id']) && sameCode(own['section'], row['class_section']),
    )?.['school_medium_id'],
  }) as Row as ClassPupil;

/** What the result of a weekly or termly test says of its pupil. */
export const testState = (result: KnownResult) => ({
  ...NOT_DONE,
  ...stateOf(result.status),
  status: result.status ?? '',
  grade: (result['grade'] || 1) as Code,
  score: null,
  IndexId: result['IndexId'],
  skippedReason: result['skippedReason'] ?? '',
});
