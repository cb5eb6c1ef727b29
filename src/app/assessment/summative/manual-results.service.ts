import { inject, Injectable } from '@angular/core';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { OfflineQueueService, samePupil, Sending } from '../framework/offline-queue.service';
import { OpenClassService } from '../framework/open-class.service';
import { manualRow, MarkPupil } from './manual-marks';

const QUEUE = 'remaingusersummative_manual';

/** The way of marks that were entered for many pupils at once. */
@Injectable({ providedIn: 'root' })
export class ManualResults {
  private readonly queue = inject(OfflineQueueService);
  private readonly classes = inject(OpenClassService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);

  /** Puts the results on the device; the class shows them from then on. False when there is no room. */
  async keep(pupils: readonly MarkPupil[]): Promise<boolean> {
    await this.network.initializeNetworkEvents();
    if (!(await this.queue.add(QUEUE, pupils.map(manualRow), 'amber'))) return false;
    await this.classes.update<MarkPupil>('Summativeassessmenta', (own) => {
      const done = pupils.find((pupil) => samePupil(pupil, own));
      return done ? { ...own, ...stateOf(done) } : own;
    });
    return true;
  }

  /**
   * Sends all that wait. Gives those whom the server didn't take although it took the others; undefined when nothing
   * was taken, which is said.
   */
  async send(pupils: readonly MarkPupil[]): Promise<MarkPupil[] | undefined> {
    if (!this.network.isOnline()) return undefined;
    const assumed: Sending = { state: 'busy' };
    const { state, answer, refused = [] } = await patiently(this.queue.sendBatch(QUEUE, { all: true }), assumed);
    if (state === 'refused') this.alertService.refused({ message: answer?.msg });
    else if (state === 'unanswered' || state === 'offline') this.queue.sayStored('amber');
    else return pupils.filter((pupil) => refused.some((row) => samePupil(row, pupil)));
    return undefined;
  }
}

/** What the class is told of a pupil whose result is kept. */
const stateOf = (pupil: MarkPupil) => ({
  isAssessed: pupil.isAssessed,
  isSkipped: pupil.isSkipped,
  student_status: pupil.student_status,
  status: pupil.status,
  Status: pupil.Status,
  status_of_assessed: pupil.status_of_assessed,
  skippedReason: pupil.skippedReason,
  color_class: pupil.color_class,
});
