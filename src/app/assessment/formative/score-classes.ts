import { computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { AssessmentWindow, KnownResult } from '../framework/answers';
import { ApiService } from '../framework/api.service';
import { ClassChoice } from '../framework/class-choice.component';
import { ClassSubject } from '../framework/classroom-lists';
import { KnownPupilsService } from '../framework/known-pupils.service';
import { ClassPupil } from '../framework/open-class.service';
import { QUEUES } from '../framework/queue-rules';
import { isOpen } from '../framework/records';
import { SavedResults, ScoreQueue } from '../framework/results';
import { TaughtClasses } from '../framework/taught-classes';

/** What one kind of assessment with scores says about the choice of its class. */
export interface ScoreClassesPlan<T extends ClassChoice> {
  heading: string;
  /** Where the back arrow leads when there was no page before. */
  back: string;
  /** The type of its windows, unless the menu before names it. */
  type: string;
  queue: ScoreQueue;
  rows: (windows: readonly AssessmentWindow[], taught: readonly ClassSubject[]) => T[];
  /** The pupil with what is known of the scores. */
  known: (pupil: ClassPupil, assess_id: Code, result: KnownResult | undefined) => ClassPupil;
  /** What else the class is handed over with. */
  about: (row: T) => Row;
  /** The list of pupils. */
  list: string;
}

/** The classes whose pupils can get scores, and the way to their pupils. Made in a page's field. */
export class ScoreClasses<T extends ClassChoice = ClassChoice> {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly network = inject(NetworkService);
  private readonly knownPupils = inject(KnownPupilsService);
  private readonly savedResults = inject(SavedResults);
  private readonly nav = inject(NavController);
  private readonly taught = new TaughtClasses();
  private type?: string;

  /** Undefined while they are being read, null when they can't be had. */
  readonly windows = signal<readonly AssessmentWindow[] | null | undefined>(undefined);
  readonly rows = computed(() => this.plan.rows(this.windows() ?? [], this.taught.rows()));

  constructor(readonly plan: ScoreClassesPlan<T>) {}

  enter(id: string | undefined) {
    this.type = id ?? this.plan.type;
    this.apiService.setdataassessed_typeformativeid(this.type);
    return this.load();
  }

  readonly load = async () => {
    const [windows, stays] = await Promise.all([this.apiService.formativeWindows(), this.taught.read()]);
    if (!stays) return;
    const isThere = windows && !this.taught.missing();
    this.windows.set(isThere ? windows.filter((row) => sameCode(row.assessment_type, this.type)) : null);
    if (isThere && !this.rows().length) this.alertService.warning('Pls change class room settings');
    if (this.network.isOnline()) this.savedResults.scores(this.plan.queue); // the network may be gone when a class is opened
  };

  readonly open = async (row: T, isAsked: () => boolean) => {
    const { id: assess_id, class: SelectedClass, term, start_date, end_date } = row.window;
    const { queue, known, about, list } = this.plan;
    const isOpened = await this.knownPupils.open({
      key: QUEUES[queue].record,
      window: row.window,
      isAsked,
      saved: () => this.savedResults.scores(queue),
      chosen: ({ pupils }) => ({
        studentlist: pupils
          .filter(({ pupil }) => sameCode(pupil.class_studying_id, SelectedClass))
          .map(({ pupil, result }) => known(pupil, assess_id, result)),
        classdata: SelectedClass,
        term,
        viewassessment: isOpen(row.window),
        ...about(row),
      }),
    });
    if (isOpened) await this.nav.navigateForward([list, { end_date, start_date, SelectedClass, assess_id }]);
  };
}
