import { computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { ApiService } from '../framework/api.service';
import { ClassChoice } from '../framework/class-choice.component';
import { ClassSubject } from '../framework/classroom-lists';
import { KnownPupilsService } from '../framework/known-pupils.service';
import { ClassPupil, OpenClassService } from '../framework/open-class.service';
import { QUEUES } from '../framework/queue-rules';
import { AssessmentWindow, isOpen } from '../framework/records';
import { KnownResult, SavedResults } from '../framework/results';
import { TaughtClasses } from '../framework/taught-classes';

/** What one kind of assessment with scores says about the choice of its class. */
export interface ScoreClassesPlan<T extends ClassChoice> {
  heading: string;
  /** Where the back arrow leads when there was no page before. */
  back: string;
  /** The type of its windows, unless the menu before names it. */
  type: string;
  queue: 'remainguserformative_A' | 'remaingusercolastic';
  saved: 'formative_Assessment_res_A' | 'coscholastic_Assessment_res';
  /** Asks the server for what is saved. */
  ask: 'QV_GetAssResult_faa' | 'QV_GetAssResult_scholastic';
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
  private readonly session = inject(UserSessionService);
  private readonly network = inject(NetworkService);
  private readonly knownPupils = inject(KnownPupilsService);
  private readonly savedResults = inject(SavedResults);
  private readonly classes = inject(OpenClassService);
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
    if (this.network.isOnline()) this.stored(); // the network may be gone when a class is opened
  };

  readonly open = async (row: T) => {
    const { id: assess_id, class: SelectedClass, term, start_date, end_date } = row.window;
    const studentlist = await this.pupils(row.window);
    if (!studentlist) return;
    await this.classes.open(QUEUES[this.plan.queue].record, {
      studentlist,
      classdata: SelectedClass,
      term,
      viewassessment: isOpen(row.window),
      ...this.plan.about(row),
    });
    await this.nav.navigateForward([this.plan.list, { end_date, start_date, SelectedClass, assess_id }]);
  };

  /** The pupils of the class with what is known of them; undefined when there are none, which is said. */
  private async pupils(window: AssessmentWindow): Promise<ClassPupil[] | undefined> {
    const { queue, known } = this.plan;
    const all = await this.knownPupils.gather(window, [queue], () => this.stored());
    return all?.pupils
      .filter(({ pupil }) => sameCode(pupil['class_studying_id'], window.class))
      .map(({ pupil, result }) => known(pupil, window.id, result));
  }

  private stored(): Promise<KnownResult[]> {
    const { queue, saved, ask } = this.plan;
    return this.savedResults.scores(saved, QUEUES[queue].scoreId!, () =>
      this.apiService[ask]({ term_id: 5, school_id: this.session.school() }),
    );
  }
}
