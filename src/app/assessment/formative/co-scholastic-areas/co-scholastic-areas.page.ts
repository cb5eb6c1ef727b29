import { Component, inject, input, signal } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { Row } from '../../../core/http/envelope';
import { UserSessionService } from '../../../core/session/user-session.service';
import { ClassPupil, OpenClass } from '../../framework/open-class.service';
import { SkipReason } from '../../framework/pupil-dialogs.service';
import { inClass, listOf } from '../../framework/records';
import { RecordingComponent } from '../../framework/recording.component';
import { skippedAs } from '../../framework/results';
import { Sitting } from '../../framework/sitting';
import { StarCardsComponent } from '../star-cards.component';
import { Attribute, stars, starScores, totalOf } from '../stars';

const NO_SCORE = { attribute_id: '', idx_id: '', is_active: 1, score: 0 };

/** Rates the skills of one pupil after the other. */
@Component({
  selector: 'app-co-scholastic-areas',
  imports: [RecordingComponent, StarCardsComponent],
  template: `
    @if (sitting.pupil(); as pupil) {
      <app-recording
        heading="CO-SCHOLASTIC ASSESSMENT"
        note="Note : Please enter the students individual score for their project"
        [pupil]="pupil"
        [back]="backToStdList"
        [cwsn]="pupil['cwsn_yn'] === 'Yes'"
        [submit]="findStudentToBeAssessed"
        [skip]="skipStudent"
      >
        <app-star-cards [attributes]="attributes()" (setStarTable)="setStarTable($event)" />
      </app-recording>
    }
  `,
})
export default class CoScholasticAreasPage {
  private readonly session = inject(UserSessionService);
  private readonly alertCtrl = inject(AlertController);

  /** The pupil's `id` in the school's list. */
  readonly id = input.required<string>();
  readonly start_date = input<string>();
  readonly end_date = input<string>();
  readonly SelectedClass = input<string>();
  readonly selectedSec = input<string>();
  readonly asses_id = input<string>();

  protected readonly sitting = new Sitting<ClassPupil, OpenClass & { attributelist: Attribute[] }>({
    queue: 'remaingusercolastic',
    among: (pupil) =>
      inClass(pupil, {
        assess_id: this.asses_id(),
        SelectedClass: this.SelectedClass(),
        selectedSec: this.selectedSec(),
      }),
    page: (pupil) => ({
      path: ['/tabs/co-scholastic-areas', pupil.user_id, { id: pupil['id'] }],
      query: { ...this.place(), asses_id: this.asses_id() },
    }),
    list: () => ({ path: ['/tabs/co-scholastic-studentlist', { ...this.place(), assess_id: this.asses_id() }] }),
  });

  protected readonly attributes = signal<readonly Attribute[]>([]);

  async ionViewWillEnter() {
    const before = this.sitting.pupil();
    await this.sitting.open(this.id(), 'id');
    if (this.sitting.pupil() !== before) this.attributes.set(listOf(this.sitting.chosen()?.attributelist));
  }

  protected setStarTable({ attribute, filled }: { attribute: Attribute; filled: number }) {
    const rated = { ...attribute, values: stars(filled, attribute.values.length) };
    this.attributes.update((attributes) => attributes.map((own) => (own === attribute ? rated : own)));
  }

  protected readonly findStudentToBeAssessed = async () => {
    const scores = starScores(this.attributes(), listOf(this.sitting.listed()['scores']));
    const score = totalOf(scores);
    if (!(await this.confirm(score))) return;
    await this.record({
      isAssessed: true,
      isSkipped: false,
      skippedReason: '',
      status: 'recorded',
      status_of_assessed: 'Assessed',
      color_class: 'assess-status-green',
      scores,
      score,
    });
  };

  protected readonly skipStudent = (reason: SkipReason) => {
    const scores = listOf(this.sitting.listed()['scores']);
    return this.record({ ...skippedAs(reason), score: 0, scores: scores.length ? scores : [NO_SCORE] });
  };

  protected readonly backToStdList = () => this.sitting.back();

  /** With the total, large: it can't be corrected later. */
  private async confirm(total: number): Promise<boolean> {
    const alert = await this.alertCtrl.create({
      header: 'Confirmation',
      subHeader: String(total),
      message: 'Please check the score before submitting. This score cannot be changed after submission',
      cssClass: 'app-total',
      buttons: [
        { text: 'Cancel', role: 'cancel' },
        { text: 'Submit', role: 'submit' },
      ],
    });
    await alert.present();
    return (await alert.onDidDismiss()).role === 'submit';
  }

  private record(state: Row) {
    const udise_code = this.session.udise_code();
    const pupil: ClassPupil = { ...this.sitting.listed(), ...this.sitting.marks(), udise_code, ...state };
    return this.sitting.save(pupil, pupil);
  }

  private place() {
    return {
      start_date: this.start_date(),
      end_date: this.end_date(),
      SelectedClass: this.SelectedClass(),
      selectedSec: this.selectedSec(),
    };
  }
}
