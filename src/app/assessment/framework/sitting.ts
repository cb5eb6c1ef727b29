import { computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Params, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { take } from 'rxjs';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { Code, sameCode } from '../../core/http/envelope';
import { AuthenticationService } from '../../core/session/authentication.service';
import { ofSession } from '../../core/session/of-session';
import { inView } from '../../core/ui/in-view';
import { QueueKey } from '../../core/storage/key-value-store.service';
import { QvAnswer, ResultRow, Submitted } from './answers';
import { ApiService } from './api.service';
import { OfflineQueueService, OfflineWord, QueueRow, samePupil, Sending } from './offline-queue.service';
import { ClassPupil, nextPupil, OpenClass, OpenClassService, OpenedClass } from './open-class.service';
import { QUEUES } from './queue-rules';
import { studentOrder } from './records';

/** A page: its path, or the path's segments with what belongs to them, and its query. */
export interface Place {
  path: string | unknown[];
  query?: Params;
}

const segmentsOf = (path: Place['path']) => (Array.isArray(path) ? path : [path]);

/** What one kind of assessment says about the pages that record it. */
export interface SittingPlan<P extends ClassPupil> {
  /** Where the results wait. It names the record of the opened class too. */
  queue: QueueKey;
  /** The list of pupils: where the way back leads, and the end. */
  list: () => Place;
  /** The page that records the pupil. */
  page?: (pupil: P) => Place;
  /** The pupils that are recorded one after the other. All of the class, unless it says which. */
  among?: (pupil: P) => boolean;
  /** Makes a pupil ready to be recorded; the class keeps its own copy. */
  prepare?: (pupil: P) => P;
  /** What is said when a result can only wait on the device. */
  offline?: OfflineWord;
  /** What is said after the last pupil. */
  end?: string;
  /** Says "Online!!" with each result, as some pages do. */
  tellsNetwork?: boolean;
}

/**
 * The pupil being assessed within the opened class: keeps the result, sends it, waits for the server as long as a
 * teacher would, and opens the next pupil. Made in a page's field, so each page has its own.
 */
export class Sitting<P extends ClassPupil, C extends OpenClass<P> = OpenClass<P>> {
  private readonly apiService = inject(ApiService);
  protected readonly classes = inject(OpenClassService);
  protected readonly queue = inject(OfflineQueueService);
  protected readonly network = inject(NetworkService);
  protected readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly sessionEnded = inject(AuthenticationService).ended;
  protected readonly isInView = inView();
  private username = '';

  private readonly opened;
  /** The opened class. */
  readonly chosen;
  /** The copy that takes the answers. */
  readonly pupil = signal<P | undefined>(undefined);
  /** Those who are recorded one after the other, in their order. */
  readonly pupils = computed(() =>
    studentOrder(this.chosen()?.studentlist ?? []).filter(this.plan.among ?? (() => true)),
  );

  /** The pupil's result is being stored and sent. */
  readonly isSaving = signal(false);
  private isAnswered = false;
  /** Whether there are answers that stand only on the page. */
  readonly isUnsaved = () => this.isAnswered;

  constructor(private readonly plan: SittingPlan<P>) {
    this.opened = new OpenedClass<C>(QUEUES[plan.queue].record);
    this.chosen = this.opened.value;
  }

  /**
   * Opens the pupil with this `user_id`, or with this `id` in the school's list; without such a pupil, the menu. Tells whether
   * the page begins anew.
   */
  async open(id: Code, field: 'user_id' | 'id' = 'user_id'): Promise<boolean> {
    if (this.isSaving()) return false; // back from another page: the next pupil is about to come up
    this.isAnswered = false;
    this.pupil.set(undefined);
    await this.opened.read();
    const pupil = this.pupils().find((own) => sameCode(own[field], id));
    if (!pupil) {
      await this.nav.navigateBack('/tabs/menu');
      return false;
    }
    const [user] = await Promise.all([this.apiService.user(), this.apiService.academicYear()]);
    this.username = user?.username ?? '';
    this.pupil.set(this.plan.prepare?.(pupil) ?? structuredClone(pupil));
    return true;
  }

  /** The teacher has given an answer. */
  answer() {
    this.isAnswered = true;
  }

  /**
   * Waits for what is to be known before a result is stored: that stands only on the page meanwhile, and stays as it is.
   * Gives nothing when the user has left. A login that expires by then closes the page: the result goes into the queue.
   */
  async first<T>(task: Promise<T>, result: () => P | undefined): Promise<T | undefined> {
    this.isAnswered = true;
    this.isSaving.set(true);
    const ending = this.sessionEnded.pipe(take(1), takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      const own = result();
      if (own) void this.queue.add(this.plan.queue, [own]);
    });
    try {
      const known = await task;
      return this.isInView() ? known : undefined;
    } finally {
      ending.unsubscribe();
      this.isSaving.set(false);
    }
  }

  /** The pupil as the class has it, without what was entered just now. */
  listed(): P {
    return this.pupils().find((own) => samePupil(own, this.pupil()!))!;
  }

  /** What every result carries. */
  marks() {
    return { academic_id: this.apiService.getacadamic_yearid(), teacher_id: this.username };
  }

  /** Records a pupil: the result goes out once enough wait, and the next pupil comes up. */
  async save(pupil: P, result: QueueRow) {
    const send = () => this.queue.sendBatch(this.plan.queue);
    if (await this.record(pupil, result, send, false)) await this.openNext();
  }

  /** Records a pupil and sends the result at once, alone, by the given request; then leads back to the list. */
  async saveAlone(pupil: P, result: QueueRow, post: (row: ResultRow) => Promise<QvAnswer<Submitted> | undefined>) {
    const before = await this.queue.standing(this.plan.queue, this.listed());
    const send = () => this.queue.sendOne(this.plan.queue, before, post);
    if (await this.record(pupil, result, send, true)) await this.back();
  }

  /** The next pupil who is neither assessed nor skipped, else the list. */
  async openNext() {
    const next = nextPupil(this.pupils(), this.pupil()?.user_id);
    if (next && this.plan.page) {
      const { path, query } = this.plan.page(next);
      // In this page's place: the way back leads to the list, not through all pupils.
      await this.nav.navigateForward([...segmentsOf(path)], { queryParams: query, replaceUrl: true });
      return;
    }
    if (this.plan.end) this.alertService.success(this.plan.end);
    await this.back();
  }

  async back() {
    await this.nav.navigateBack(this.before());
  }

  /** The list's address. */
  before(): string {
    const { path, query } = this.plan.list();
    return this.router.createUrlTree([...segmentsOf(path)], { queryParams: query }).toString();
  }

  /** Whether the page may go on: not when the user has left it meanwhile. */
  private async record(pupil: P, result: QueueRow, send: () => Promise<Sending>, alone: boolean): Promise<boolean> {
    this.isSaving.set(true);
    try {
      if (!(await this.keep(pupil, result))) return false;
      this.isAnswered = false;
      const going = this.goesOn(send(), pupil, alone);
      // What is sent alone may be refused, and is needed on the page then: only the user leaves it.
      return (await (alone ? ofSession(going) : patiently(going, true))) && this.isInView();
    } finally {
      this.isSaving.set(false);
    }
  }

  /** Puts the result into the queue and the pupil's new state into the class. False when there is no room. */
  private async keep(pupil: P, result: QueueRow): Promise<boolean> {
    const { queue, offline = 'none', tellsNetwork } = this.plan;
    this.apiService.initializeNetworkEvents();
    if (!(await this.queue.add(queue, [result], offline))) return false;
    await this.classes.update<P>(QUEUES[queue].record, (own) => (samePupil(own, pupil) ? pupil : own));
    // A skip tells no status.
    const status = pupil.isAssessed ? this.network.getCurrentNetworkStatus() : '';
    if (tellsNetwork && this.network.isOnline()) this.alertService.success(`Online!!${status}`);
    return true;
  }

  /**
   * A refusal is told and keeps the page, unless the batch could have been uploaded instead. What reached nobody waits
   * on the device.
   */
  private async goesOn(sending: Promise<Sending>, { name }: P, alone: boolean): Promise<boolean> {
    const { state, answer, refused } = await sending;
    const { queue, offline = 'none' } = this.plan;
    if (state === 'unanswered') this.queue.sayStored(offline);
    const isTakenOut = alone && !!refused?.length;
    if (state !== 'refused' && !isTakenOut) return true;
    if (!alone && QUEUES[queue].upload) return true;
    if (alone) this.isAnswered = true; // it stands on the page only
    const reason = isTakenOut ? 'Please record it again' : answer?.msg; // it speaks of success then
    const isNamed = isTakenOut || (alone && !this.isInView());
    this.alertService.refused({ message: isNamed ? `${name}: not saved. ${reason ?? ''}` : reason });
    return false;
  }
}
