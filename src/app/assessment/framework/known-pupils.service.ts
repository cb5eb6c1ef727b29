import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { sameCode } from '../../core/http/envelope';
import { AssessmentWindow, KnownResult } from './answers';
import { ApiService } from './api.service';
import { KeptSchool, SchoolPupil } from './classroom-lists';
import { OfflineQueueService, QueueRow } from './offline-queue.service';
import { ClassPupil, OpenClass, OpenClassService } from './open-class.service';
import { ClassKey, queuesOf } from './queue-rules';
import { genderCode, NOT_DONE, queuedResult, resultOf, stateOf } from './results';

/** Of the school's list, without questions yet. */
type ListedPupil = ClassPupil & { questionset?: undefined };

/** A pupil of the school's list, and what is known of the pupil in a window. */
export interface KnownPupil {
  pupil: ListedPupil;
  result?: KnownResult;
}

export interface KnownPupils {
  /** Of classes 1 to 5. */
  pupils: KnownPupil[];
  /** Whether there is any result, be it of another window. */
  anyResult: boolean;
}

/** A class to be opened, of any kind that goes by the school's list. */
export interface ClassPlan {
  key: ClassKey;
  window: AssessmentWindow;
  /** Asks for what the server has recorded. Undefined when it can't be asked. */
  saved: (pupils: ClassPupil[]) => Promise<KnownResult[] | undefined>;
  /** The class as it is handed over. */
  chosen: (known: KnownPupils) => OpenClass;
  /** Whether the teacher still waits for the class. */
  isAsked: () => boolean;
}

/** How long (ms) an opening class waits for what the server has recorded. */
const PATIENCE = 20_000;

/** Opens a class with what is known of its pupils: from the server, then from the queues. */
@Injectable({ providedIn: 'root' })
export class KnownPupilsService {
  private readonly apiService = inject(ApiService);
  private readonly queue = inject(OfflineQueueService);
  private readonly classes = inject(OpenClassService);
  private readonly alertService = inject(AlertService);

  /**
   * False when there are no pupils, which is said, or when nobody waits for them any more. Without an answer of the server
   * the class opens all the same: its list says so, and follows once the answer is there.
   */
  async open(plan: ClassPlan): Promise<boolean> {
    const pupils = await this.pupils();
    if (!pupils) return false;
    const take = async (reading: Promise<KnownResult[] | undefined>) => {
      const late = await reading;
      if (late && this.classes.unread()[plan.key] === again) await this.handOver(plan, pupils, late);
    };
    const again = () => take(plan.saved(pupils));
    const reading = plan.saved(pupils);
    const stored = await patiently(reading, undefined, PATIENCE);
    if (!plan.isAsked()) return false;
    await this.handOver(plan, pupils, stored ?? [], stored ? undefined : again);
    if (!stored) void take(reading);
    return true;
  }

  private async pupils(): Promise<ListedPupil[] | undefined> {
    const list = await this.apiService.pupilList();
    if (!list) {
      this.alertService.refused(undefined, 'The pupils could not be loaded. Please try again with a connection');
      return undefined;
    }
    const pupils = oncePerPupil(list.allStdList).map((row) => asAssessed(row, list));
    if (!pupils.length) this.alertService.warning('No data found');
    return pupils.length ? pupils : undefined;
  }

  private async handOver(plan: ClassPlan, pupils: ListedPupil[], stored: KnownResult[], again?: () => Promise<void>) {
    const kept = async () => (await Promise.all(queuesOf(plan.key).map((key) => this.queue.rows(key)))).flat();
    const ids = (rows: QueueRow[]) => rows.map(({ queue_id }) => queue_id).join();
    let now = await kept();
    let rows: QueueRow[];
    do {
      rows = now;
      const [old, own] = [rows.filter((row) => row.isOld), rows.filter((row) => !row.isOld)];
      const results = [...old.map(queuedResult), ...stored, ...own.map(queuedResult)];
      const known = knownPupils(pupils, plan.window, results);
      await this.classes.open(plan.key, plan.chosen(known), again);
      now = await kept(); // pupils may be recorded while a late answer is taken
    } while (ids(now) !== ids(rows));
  }
}

function knownPupils(pupils: ListedPupil[], { id }: AssessmentWindow, results: KnownResult[]): KnownPupils {
  const ofWindow = results.filter((result) => sameCode(result.assess_id, id));
  const ofPupil = Map.groupBy(ofWindow, ({ student_id }) => String(student_id).trim());
  const known = (pupil: ClassPupil) => ofPupil.get(String(pupil.user_id).trim()) ?? [];
  return {
    pupils: pupils.map((pupil) => ({ pupil, result: resultOf(pupil, id, known(pupil)) })),
    anyResult: !!results.length,
  };
}

const oncePerPupil = (rows: readonly SchoolPupil[]) => {
  const seen = new Set<string>();
  return rows.filter(({ user_id }) => !seen.has(String(user_id)) && seen.add(String(user_id)));
};

/** With the language in which the pupil is asked. */
const asAssessed = (row: SchoolPupil, { classList }: KeptSchool): ListedPupil => ({
  ...row,
  assess_id: undefined,
  gender: genderCode(row.gender),
  medium: classList.find(
    (own) => sameCode(own.class_id, row.class_studying_id) && sameCode(own.section, row.class_section),
  )?.school_medium_id,
});

/** What the result of a weekly or termly test says of its pupil. */
export const testState = (result: KnownResult) => ({
  ...NOT_DONE,
  ...stateOf(result.status),
  status: result.status ?? '',
  grade: Number(result.grade) ? result.grade : 1,
  score: null,
  IndexId: result.IndexId,
  skippedReason: result.skippedReason ?? '',
});
