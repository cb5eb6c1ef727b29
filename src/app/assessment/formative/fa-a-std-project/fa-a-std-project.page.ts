import { Component, computed, inject, input, signal } from '@angular/core';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { Code, Row, sameCode } from '../../../core/http/envelope';
import { UserSessionService } from '../../../core/session/user-session.service';
import { PickerOption } from '../../../core/ui/picker-dialog.component';
import { showFirstGap } from '../../../core/ui/first-gap';
import { UI } from '../../../core/ui/ui';
import { ApiService } from '../../framework/api.service';
import { ClassPupil } from '../../framework/open-class.service';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { AssessmentWindow, findWindow, inClass, listOf } from '../../framework/records';
import { RecordingComponent } from '../../framework/recording.component';
import { skippedAs } from '../../framework/results';
import { Sitting } from '../../framework/sitting';
import { ActivityScore, isActivity, NO_ACTIVITY, recordedWith } from '../activity-scores';

const MOST = 2;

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
})
export default class FaAStdProjectPage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly files = inject(AssessmentFilesService);

  /** The pupil's `id` in the school's list. */
  readonly id = input.required<string>();
  readonly start_date = input<string>();
  readonly end_date = input<string>();
  readonly SelectedClass = input<string>();
  readonly selectedSec = input<string>();
  readonly asses_id = input<string>();

  protected readonly sitting = new Sitting<ClassPupil>({
    queue: 'remainguserformative_A',
    among: (pupil) =>
      inClass(pupil, {
        assess_id: this.asses_id(),
        SelectedClass: this.SelectedClass(),
        selectedSec: this.selectedSec(),
      }),
    page: (pupil) => ({
      path: ['/tabs/fa-a-std-project', pupil.user_id, { id: pupil['id'] }],
      query: { ...this.place(), asses_id: this.asses_id() },
    }),
    list: () => ({ path: ['/tabs/fa-a-std-list', { ...this.place(), assess_id: this.asses_id() }] }),
  });

  protected readonly window = signal<AssessmentWindow | undefined>(undefined);
  private readonly projects = signal<Row[]>([]);
  protected readonly activities = computed((): PickerOption[] => {
    const { class: classId, subject, term } = this.window() ?? {};
    const fitting = this.projects().filter(
      (row) =>
        sameCode(row['class'], classId) && sameCode(row['subject_id'], subject) && sameCode(row['term_id'], term),
    );
    return [NO_ACTIVITY, ...fitting].map((row) => ({ label: row['activity_name'], value: Number(row['id']) }));
  });

  protected readonly entries = signal<Entry[]>([]);
  private keys = 0;
  protected readonly marks = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];
  protected readonly isActivity = isActivity;
  protected readonly nameOf = (entry: Entry) =>
    this.activities().find((option) => sameCode(option.value, entry.project_id))?.label;

  async ionViewWillEnter() {
    const [projects, windows] = await Promise.all([
      this.files.file('qv_faa_projects', 'qv_faa_projects.json'),
      this.apiService.formativeWindows(),
    ]);
    this.projects.set(listOf(Array.isArray(projects) ? projects : projects?.['projects']));
    this.window.set(findWindow(windows ?? [], { id: this.asses_id() }));
    const before = this.sitting.pupil();
    await this.sitting.open(this.id(), 'id');
    const pupil = this.sitting.pupil();
    if (!pupil || pupil === before) return;
    const scores = listOf<Partial<ActivityScore>>(pupil['scores']);
    this.entries.set([]);
    for (const score of scores.length ? scores : [{}]) this.addActivity(score);
  }

  protected addActivity({ project_id, score, fa_proof, idx_id }: Partial<ActivityScore> = {}) {
    if (this.entries().length >= MOST) {
      this.alertService.warning('Maxmimum select 2 activities');
      return;
    }
    const entry = { project_id: Number(project_id) || 0, score: Number(score) || 0, fa_proof, idx_id };
    this.entries.update((entries) => [...entries, { ...entry, key: ++this.keys }]);
  }

  protected change(entry: Entry, changes: Partial<Entry>) {
    this.entries.update((entries) => entries.map((own) => (own.key === entry.key ? { ...own, ...changes } : own)));
  }

  protected projectChange(entry: Entry, project_id: Code) {
    const id = Number(project_id);
    const taken = id !== 0 && this.entries().some((own) => own.key !== entry.key && own.project_id === id);
    this.change(entry, taken ? { project_id: 0, score: 0, key: ++this.keys } : { project_id: id });
    if (taken) this.alertService.warning('Already the project is selected');
  }

  protected readonly findStudentToBeAssessed = async () => {
    if (this.entries().some((entry) => isActivity(entry) && !entry.score)) {
      this.alertService.warning('Rate the activity');
      showFirstGap();
      return;
    }
    const scores = this.entries().map(scoreOf);
    await this.record({ ...recordedWith(scores), scores });
  };

  /** The server's ids and the photos stay with the emptied scores. */
  protected readonly skipStudent = (reason: SkipReason) => {
    const scores = this.entries().map((entry) => ({ ...scoreOf(entry), project_id: 0, score: 0 }));
    return this.record({ ...skippedAs(reason), scores });
  };

  private record(state: Row) {
    const udise_code = this.session.udise_code();
    const pupil: ClassPupil = { ...this.sitting.listed(), ...this.sitting.marks(), udise_code, ...state };
    return this.sitting.save(pupil, pupil);
  }

  protected readonly back = () => this.sitting.back();

  private place() {
    return {
      start_date: this.start_date(),
      end_date: this.end_date(),
      SelectedClass: this.SelectedClass(),
      selectedSec: this.selectedSec(),
    };
  }
}

const scoreOf = ({ key, ...score }: Entry): ActivityScore => score;
