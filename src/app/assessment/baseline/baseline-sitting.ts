import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { Code, sameCode } from '../../core/http/envelope';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { ApiService } from '../framework/api.service';
import { OfflineQueueService, QueueRow, samePupil, Sending } from '../framework/offline-queue.service';
import { accepted, studentOrder } from '../framework/records';
import { BaselineClass, BaselinePupil, Sitting, testCopy, unrecorded } from './baseline-class';

/** The pupil being assessed within the chosen class. Each page that assesses provides its own. */
@Injectable()
export class BaselineSitting {
  private readonly apiService = inject(ApiService);
  private readonly store = inject(KeyValueStoreService);
  private readonly queue = inject(OfflineQueueService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private username = '';
  /** Of the page that records. */
  private address = '';

  readonly chosen = signal<BaselineClass | undefined>(undefined);
  /** The copy that takes the answers. */
  readonly pupil = signal<BaselinePupil | undefined>(undefined);

  async open(user_id: Code) {
    if (this.pupil() && sameCode(this.pupil()!.user_id, user_id)) return; // back from another page: the answers stay
    const chosen = await this.store.getData<BaselineClass>('Baselineassessment');
    const studentlist = studentOrder(chosen?.studentlist ?? []);
    const pupil = studentlist.find((own) => sameCode(own.user_id, user_id));
    if (!chosen || !pupil) {
      await this.nav.navigateBack('/tabs/menu');
      return;
    }
    this.username = (await this.apiService.user())?.username ?? '';
    this.chosen.set({ ...chosen, studentlist });
    this.pupil.set(testCopy(pupil));
  }

  /** The pupil as the class list has it, without the answers given just now. */
  listed(): BaselinePupil {
    return this.chosen()!.studentlist.find((own) => sameCode(own.user_id, this.pupil()!.user_id))!;
  }

  marks(): Sitting {
    return {
      academic_id: this.apiService.getacadamic_yearid(),
      teacher_id: this.username,
      assessment_type: this.apiService.getdataassessed_typeid(),
    };
  }

  /** Pupils whose results the server refused are there to be assessed again. */
  private async reopen(refused: readonly QueueRow[] = []) {
    if (!refused.length) return;
    await this.update((own) => (refused.some((row) => samePupil(row, own)) ? unrecorded(own) : own));
  }

  /** Changes the stored class in place: by now it may be another one. */
  private async update(change: (pupil: BaselinePupil) => BaselinePupil) {
    const changed = (chosen: BaselineClass) => ({ ...chosen, studentlist: chosen.studentlist.map(change) });
    this.chosen.set(changed(this.chosen()!));
    await this.store.update<BaselineClass | null>('Baselineassessment', (stored) => stored && changed(stored));
  }

  /** Puts the result into the queue and the pupil's new state into the class list. False when there is no room. */
  async keep(pupil: BaselinePupil, result: QueueRow): Promise<boolean> {
    this.address = this.router.url;
    this.apiService.initializeNetworkEvents();
    if (!(await this.queue.add('remainguser', result))) return false;
    await this.update((own) => (samePupil(own, pupil) ? pupil : own));
    // A skip tells no status.
    const status = pupil.isAssessed ? this.network.getCurrentNetworkStatus() : '';
    if (this.network.isOnline()) this.alertService.success(`Online!!${status}`);
    return true;
  }

  /**
   * Whether the page may go on: not when the user has left it meanwhile. A refusal is told and keeps it; a result that
   * reached nobody, or whose answer takes long, waits on the device.
   */
  async delivered(sending: Promise<Sending | undefined>): Promise<boolean> {
    const followed = sending.then(async (sent) => {
      await this.reopen(sent?.refused);
      if (!sent || sent.done || accepted(sent.answer)) return true;
      if (sent.answer) this.alertService.refused({ message: sent.answer.msg });
      else this.alertService.error('Offline, Data stored in local!!');
      return !sent.answer;
    });
    return (await patiently(followed, true)) && this.router.url === this.address;
  }
}
