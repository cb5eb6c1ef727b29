import { Component, computed, inject, input, signal } from '@angular/core';
import { Code, Row, sameCode } from '../../../core/http/envelope';
import { ApiService } from '../../framework/api.service';
import { ClassPupil, OpenClass } from '../../framework/open-class.service';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { accepted, listOf } from '../../framework/records';
import { RecordingComponent } from '../../framework/recording.component';
import { skippedAs } from '../../framework/results';
import { Sitting } from '../../framework/sitting';
import { StarCardsComponent } from '../star-cards.component';
import { Attribute, filledStars, stars, starScores, StarScore, totalOf } from '../stars';

const STARS = 5;

/** Rates a pupil again and sends the result at once. */
@Component({
  selector: 'app-co-scholastic-edit-student',
  imports: [RecordingComponent, StarCardsComponent],
  template: `
    @if (sitting.pupil(); as pupil) {
      <app-recording
        heading="CO-SCHOLASTIC EDIT ASSESSMENT"
        note="Note : Please enter the students individual score for their project"
        [pupil]="pupil"
        [back]="back"
        [submit]="findStudentToBeAssessed"
        [skip]="skipStudent"
      >
        <app-star-cards
          [attributes]="attributes()"
          (setStarTable)="setStarTable($event)"
          text="Communication Skills, Assertion & Refusal Skills,Rational Thinking Skills,Self awareness & Emotional Management Skills and Team Work"
        />
      </app-recording>
    }
  `,
})
export default class CoScholasticEditStudentPage {
  private readonly apiService = inject(ApiService);

  /** The pupil's `id` in the school's list. */
  readonly id = input<string>();

  protected readonly sitting = new Sitting<ClassPupil, OpenClass & { attributelist: Attribute[] }>({
    queue: 'remaingusercolastic',
    list: () => ({ path: ['/tabs/co-scholastic-studentlist', this.place] }),
    offline: 'red',
    tellsNetwork: true,
  });
  /** Of the list that the way back leads to: the pupil's own window, class and section. */
  private place: Row = {};

  /** Stars by skill: as they are stored, and as they were given here. */
  private readonly known = signal<Stars>({});
  private readonly given = signal<Stars>({});
  private readonly rating = (own: Attribute) => {
    const skill = String(own.attribute_id);
    return this.given()[skill] ?? this.known()[skill];
  };
  protected readonly attributes = computed(() =>
    listOf<Attribute>(this.sitting.chosen()?.attributelist).map((own) => ({
      ...own,
      values: stars(this.rating(own) ?? 0, STARS),
    })),
  );

  async ionViewWillEnter() {
    const before = this.sitting.pupil();
    await this.sitting.open(this.id(), 'id');
    const pupil = this.sitting.pupil();
    if (!pupil || pupil === before) return;
    const { assess_id, class_studying_id: SelectedClass, class_section: selectedSec } = pupil;
    this.place = { assess_id, SelectedClass, selectedSec };
    this.given.set({});
    this.known.set(starsIn(pupil['scores']));
    const answer = await this.apiService.getColastic_Submit_Data({
      student_id: pupil.user_id,
      assess_id,
      academic_id: this.apiService.getacadamic_yearid(),
    });
    if (accepted(answer)) this.known.update((known) => ({ ...known, ...starsIn(answer['record']) }));
  }

  protected setStarTable({ attribute, filled }: { attribute: Attribute; filled: number }) {
    this.given.update((given) => ({ ...given, [String(attribute.attribute_id)]: filled }));
  }

  protected readonly findStudentToBeAssessed = async () => {
    const listed = this.sitting.listed();
    // Where no rating is known and none was given, the stored one stays.
    const rated = this.attributes().filter((own) => this.rating(own) !== undefined);
    const scores = starScores(rated, listOf(listed['scores']));
    const pupil = this.recorded({
      isAssessed: true,
      isSkipped: false,
      skippedReason: '',
      status: 'recorded',
      status_of_assessed: 'Assessed',
      color_class: 'assess-status-green',
      scores,
      score: totalOf(scores),
    });
    await this.sitting.saveAlone(pupil, pupil, ({ score, ...row }) =>
      this.apiService.saveColasticAssessment_Details(
        rated.map((own) => ({ ...own, ...row, score: filledStars(own), idx_id: idOf(own, row['scores']) })),
      ),
    );
  };

  protected readonly skipStudent = (reason: SkipReason) => {
    const pupil = this.recorded(skippedAs(reason));
    return this.sitting.saveAlone(pupil, pupil, (row) => this.apiService.saveColasticAssessment_Details([row]));
  };

  protected readonly back = () => this.sitting.back();

  private recorded(state: Row): ClassPupil {
    return { ...this.sitting.listed(), ...this.sitting.marks(), ...state, fa_proof: '' };
  }
}

const idOf = ({ attribute_id }: Attribute, scores: unknown): Code =>
  listOf<StarScore>(scores).find((score) => sameCode(score.attribute_id, attribute_id))?.idx_id;

type Stars = Record<string, number | undefined>;

const starsIn = (scores: unknown): Stars =>
  Object.fromEntries(
    listOf<StarScore>(scores).map(({ attribute_id, score }) => [String(attribute_id), Number(score) || 0]),
  );
