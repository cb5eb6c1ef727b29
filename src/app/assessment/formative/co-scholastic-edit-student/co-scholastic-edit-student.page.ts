import { Component, computed, inject, input, signal } from '@angular/core';
import { Params } from '@angular/router';
import { NetworkService } from '../../../core/device/network.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { patiently } from '../../../core/feedback/patiently';
import { sameCode } from '../../../core/http/envelope';
import { onOpened } from '../../../core/ui/on-opened';
import { AssessmentWindow } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { OfflineQueueService, samePupil } from '../../framework/offline-queue.service';
import { ClassPupil } from '../../framework/open-class.service';
import { PupilDialogs, SkipReason } from '../../framework/pupil-dialogs.service';
import { accepted, findWindow, parsedList } from '../../framework/records';
import { RecordingComponent } from '../../framework/recording.component';
import { skippedAs } from '../../framework/results';
import { Sitting } from '../../framework/sitting';
import { StarCardsComponent } from '../star-cards.component';
import {
  Attribute,
  correctedScores,
  keptScores,
  ratedWith,
  ratingOf,
  Ratings,
  rowPerSkill,
  StarClass,
  stars,
} from '../stars';

const STARS = 5;

/** Rates a pupil of the opened class again and sends the result at once. */
@Component({
  selector: 'app-co-scholastic-edit-student',
  imports: [RecordingComponent, StarCardsComponent],
  template: `
    @if (sitting.pupil(); as pupil) {
      <app-recording
        heading="CO-SCHOLASTIC EDIT ASSESSMENT"
        note="Note : Please enter the students individual score for their project"
        line="Class {{ sitting.chosen()?.classdata }}"
        [sitting]="sitting"
        [submit]="findStudentToBeAssessed"
        [skip]="skipStudent"
      >
        <app-star-cards
          text="Communication Skills, Assertion & Refusal Skills,Rational Thinking Skills,Self awareness & Emotional Management Skills and Team Work"
          [attributes]="attributes()"
          (setStarTable)="setStarTable($event)"
        />
      </app-recording>
    }
  `,
})
export default class CoScholasticEditStudentPage {
  private readonly apiService = inject(ApiService);
  private readonly queue = inject(OfflineQueueService);
  private readonly dialogs = inject(PupilDialogs);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);

  /** The pupil's `id` in the school's list. */
  readonly id = input<string>();

  protected readonly sitting = new Sitting<ClassPupil, StarClass>({
    queue: 'remaingusercolastic',
    list: () => ({ path: ['/tabs/co-scholastic-studentlist', this.place()] }),
    offline: 'red',
    tellsNetwork: true,
  });
  private readonly window = signal<AssessmentWindow | undefined>(undefined);

  /** As they are stored, and as they were given here. */
  private readonly known = signal<Ratings>([]);
  private readonly given = signal<Ratings>([]);
  private readonly skills = computed(() => parsedList<Attribute>(this.sitting.chosen()?.attributelist));
  protected readonly attributes = computed(() =>
    this.skills().map((own) => ({ ...own, values: stars(ratingOf(own, this.given(), this.known()) ?? 0, STARS) })),
  );

  readonly ionViewWillEnter = onOpened(this.id, async (id) => {
    if (!(await this.sitting.open(id, 'id'))) return;
    const pupil = this.sitting.pupil()!;
    this.given.set([]);
    this.known.set(parsedList(pupil.scores));
    this.window.set(findWindow((await this.apiService.formativeWindows()) ?? [], { id: pupil.assess_id }));
    await this.readStored();
  });

  /** Tells whether the server has other ratings than those that were known. They are shown then, and none takes their place. */
  private async readStored(): Promise<boolean> {
    const before = this.known(); // not what an earlier reading brings meanwhile: the user may not have seen that
    const pupil = this.sitting.pupil()!;
    const { user_id, assess_id } = pupil;
    const waiting = (await this.queue.rows('remaingusercolastic')).some((row) => !row.isPost && samePupil(row, pupil));
    if (waiting || !this.network.isOnline()) return false; // what the server has is older, or can't be known
    const academic_id = this.apiService.getacadamic_yearid();
    const answer = await this.apiService.getColastic_Submit_Data({ student_id: user_id, assess_id, academic_id });
    if (!accepted(answer)) return false;
    const now = [...parsedList(answer.record), ...this.known()];
    const changed = this.skills().filter((own) => ratingOf(own, now) !== ratingOf(own, before));
    this.known.set(now);
    const given = this.given().filter((own) => !changed.some((skill) => ratingOf(skill, [own]) !== undefined));
    if (given.length < this.given().length) this.alertService.overtaken(); // also when the first reading comes late
    this.given.set(given);
    return changed.length > 0;
  }

  protected setStarTable({ attribute: { attribute_id }, filled: score }: { attribute: Attribute; filled: number }) {
    this.given.update((given) => [
      ...given.filter((own) => !sameCode(own.attribute_id, attribute_id)),
      { attribute_id, score },
    ]);
  }

  protected readonly findStudentToBeAssessed = async () => {
    const rated = () => {
      const scores = correctedScores(this.skills(), this.given(), this.known());
      return scores.length ? this.withState(ratedWith(scores, this.sitting.listed().scores)) : undefined;
    };
    if (!(await this.mayReplace(rated))) return;
    const pupil = rated();
    if (!pupil) return this.dialogs.presentAlert();
    await this.sitting.saveAlone(pupil, pupil, (row) =>
      this.apiService.saveColasticAssessment_Details(rowPerSkill(this.skills(), row)),
    );
  };

  protected readonly skipStudent = async (reason: SkipReason) => {
    const skipped = () => this.withState({ ...skippedAs(reason), ...keptScores(this.sitting.listed().scores) });
    if (!(await this.mayReplace(skipped))) return;
    const pupil = skipped();
    await this.sitting.saveAlone(pupil, pupil, (row) => this.apiService.saveColasticAssessment_Details([row]));
  };

  private async mayReplace(result: () => ClassPupil | undefined): Promise<boolean> {
    const isOvertaken = await this.sitting.first(patiently(this.readStored(), false), result);
    if (isOvertaken) this.alertService.overtaken();
    return isOvertaken === false;
  }

  private withState(state: Partial<ClassPupil>): ClassPupil {
    return { ...this.sitting.listed(), ...this.sitting.marks(), ...state, fa_proof: '' };
  }

  /** The list of the pupil's window, class and section. */
  private place(): Params {
    const { assess_id, class_studying_id, class_section } = this.sitting.pupil()!;
    const { start_date, end_date } = this.window() ?? {};
    return { start_date, end_date, SelectedClass: class_studying_id, selectedSec: class_section, assess_id };
  }
}
