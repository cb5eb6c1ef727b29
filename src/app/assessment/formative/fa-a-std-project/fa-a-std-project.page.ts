import { Component, inject, input, signal } from '@angular/core';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { patiently } from '../../../core/feedback/patiently';
import { Code, sameCode } from '../../../core/http/envelope';
import { showFirstGap } from '../../../core/ui/first-gap';
import { PickerOption } from '../../../core/ui/picker-dialog.component';
import { UI } from '../../../core/ui/ui';
import { onOpened } from '../../../core/ui/on-opened';
import { Transfers } from '../../../core/ui/transfers';
import { AssessmentWindow, StoredScore } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { fromList } from '../../framework/from-list';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { findWindow, parsedList } from '../../framework/records';
import { RecordingComponent } from '../../framework/recording.component';
import { skippedAs } from '../../framework/results';
import { withIds } from '../../framework/scores';
import {
  activitiesOf,
  ActivityScore,
  activityScore,
  emptied,
  isActivity,
  MOST,
  recordOf,
  scoredWith,
} from '../activity-scores';
import { knownPupil } from '../recorded';
import { ScoreSitting } from '../score-sitting';

/** An activity on the page; a new key draws its fields anew. */
interface Entry extends ActivityScore {
  key: number;
}

/** Scores up to two activities of a pupil, with a photo of the work, then goes on to the next one. */
@Component({
  selector: 'app-fa-a-std-project',
  imports: [UI, RecordingComponent],
  templateUrl: './fa-a-std-project.page.html',
  styleUrl: './fa-a-std-project.page.css',
  providers: [Transfers], // of the photos
})
export default class FaAStdProjectPage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly files = inject(AssessmentFilesService);
  private readonly transfers = inject(Transfers);

  /** The pupil's `id` in the school's list. */
  readonly id = input.required<string>();
  readonly asses_id = input<string>();

  protected readonly sitting = new ScoreSitting({
    queue: 'remainguserformative_A',
    ...fromList('/tabs/fa-a-std-project', '/tabs/fa-a-std-list'),
    known: (pupil, assess_id, result) => knownPupil(pupil, assess_id, result, recordOf),
    show: (): Promise<void> => this.show(this.id()),
  });
  protected readonly window = signal<AssessmentWindow | undefined>(undefined);
  /** Undefined while they are being read, null when they can't be had. */
  protected readonly activities = signal<PickerOption[] | null | undefined>(undefined);

  protected readonly selectedProjects = signal<Entry[]>([]);
  private keys = 0;
  protected readonly marks = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];
  protected readonly isActivity = isActivity;
  protected readonly nameOf = (entry: Entry) =>
    this.activities()?.find((option) => sameCode(option.value, entry.project_id))?.label;

  private readonly show = async (id: string) => {
    if (!(await this.sitting.open(id, 'id'))) return;
    const scores = parsedList(this.sitting.pupil()!.scores);
    this.selectedProjects.set([]);
    for (const score of scores.length ? scores : [{}]) this.addActivity(score);
    await this.load();
  };
  readonly ionViewWillEnter = onOpened(this.id, this.show);

  protected readonly load = async () => {
    const [activities, windows] = await Promise.all([this.files.activities(), this.apiService.formativeWindows()]);
    const window = findWindow(windows ?? [], { id: this.asses_id() });
    this.window.set(window);
    this.activities.set(activities && window ? activitiesOf(activities, window) : null);
  };

  protected addActivity(score: StoredScore = {}) {
    if (this.selectedProjects().length >= MOST) {
      this.alertService.warning('Maxmimum select 2 activities');
      return;
    }
    const was = [score.was, score.project_id].flat();
    this.selectedProjects.update((entries) => [...entries, { ...activityScore(score), was, key: ++this.keys }]);
  }

  protected change(entry: Entry, changes: Partial<Entry>) {
    this.selectedProjects.update((entries) =>
      entries.map((own) => (own.key === entry.key ? { ...own, ...changes } : own)),
    );
  }

  protected projectChange(entry: Entry, project_id: Code) {
    const id = Number(project_id);
    const taken = id !== 0 && this.selectedProjects().some((own) => own.key !== entry.key && own.project_id === id);
    this.change(entry, taken ? { project_id: 0, score: 0, key: ++this.keys } : { project_id: id });
    if (taken) this.alertService.warning('Already the project is selected');
  }

  protected readonly findStudentToBeAssessed = async () => {
    if (this.selectedProjects().some((entry) => isActivity(entry) && !entry.score)) {
      this.alertService.warning('Rate the activity');
      showFirstGap();
      return;
    }
    const arriving = this.transfers.settled({ isSave: true });
    const scored = () => scoredWith(this.scores());
    const hasArrived = await this.sitting.first(patiently(arriving, false), () => this.sitting.resultWith(scored()));
    if (hasArrived === undefined || !(hasArrived || (await this.goesWithout(arriving)))) return;
    await this.sitting.saveWith(scored());
  };

  /** A new photo that doesn't arrive, or not soon, holds up nobody: the scores can go with the one that was there before. */
  private async goesWithout(arriving: Promise<boolean>): Promise<boolean> {
    const arrived = new Promise((resolve) => arriving.then((isThere) => isThere && resolve(true)));
    const question = ['Go on without the new photo?', 'It could not be uploaded yet.', 'Yes', 'Cancel'] as const;
    const goesOn = await this.alertService.confirm(...question, { until: arrived });
    if (goesOn) this.transfers.giveUp();
    return goesOn;
  }

  protected readonly skipStudent = (reason: SkipReason) =>
    this.sitting.saveWith({ ...skippedAs(reason), scores: this.scores().map(emptied) });

  /** The server may have told the ids of the stored scores since the page was opened. */
  private scores(): ActivityScore[] {
    const scores = this.selectedProjects().map(({ key, ...score }) => score);
    return withIds(scores, parsedList(this.sitting.listed().scores), 'project_id');
  }
}
