import { Component, inject, input, signal } from '@angular/core';
import { onOpened } from '../../../core/ui/on-opened';
import { fromList } from '../../framework/from-list';
import { PupilDialogs, SkipReason } from '../../framework/pupil-dialogs.service';
import { parsedList } from '../../framework/records';
import { RecordingComponent } from '../../framework/recording.component';
import { skippedAs } from '../../framework/results';
import { ScoreSitting } from '../score-sitting';
import { StarCardsComponent } from '../star-cards.component';
import { Attribute, keptScores, ratedWith, scoreOf, StarClass, stars, totalOf, withStars } from '../stars';

/** Rates the skills of one pupil after the other. */
@Component({
  selector: 'app-co-scholastic-areas',
  imports: [RecordingComponent, StarCardsComponent],
  template: `
    @if (sitting.pupil(); as pupil) {
      <app-recording
        heading="CO-SCHOLASTIC ASSESSMENT"
        note="Note : Please enter the students individual score for their project"
        line="Class {{ sitting.chosen()?.classdata }}"
        [sitting]="sitting"
        [cwsn]="pupil.cwsn_yn === 'Yes'"
        [ready]="attributes().length > 0"
        [submit]="findStudentToBeAssessed"
        [skip]="skipStudent"
      >
        <app-star-cards [attributes]="attributes()" (setStarTable)="setStarTable($event)" />
      </app-recording>
    }
  `,
})
export default class CoScholasticAreasPage {
  private readonly dialogs = inject(PupilDialogs);

  /** The pupil's `id` in the school's list. */
  readonly id = input.required<string>();

  protected readonly sitting = new ScoreSitting<StarClass>({
    queue: 'remaingusercolastic',
    ...fromList('/tabs/co-scholastic-areas', '/tabs/co-scholastic-studentlist'),
    known: withStars,
    show: (): Promise<void> => this.sitting.back(), // who is rated is only to be seen there
  });
  protected readonly attributes = signal<readonly Attribute[]>([]);

  readonly ionViewWillEnter = onOpened(this.id, async (id) => {
    if (await this.sitting.open(id, 'id')) this.attributes.set(parsedList(this.sitting.chosen()?.attributelist));
  });

  protected setStarTable({ attribute, filled }: { attribute: Attribute; filled: number }) {
    const rated = { ...attribute, values: stars(filled, attribute.values.length) };
    this.attributes.update((attributes) => attributes.map((own) => (own === attribute ? rated : own)));
  }

  protected readonly findStudentToBeAssessed = async () => {
    const scores = this.attributes().map((attribute) => scoreOf(attribute));
    if (!(await this.dialogs.confirmTotal(totalOf(scores)))) return;
    await this.sitting.saveWith(ratedWith(scores, this.sitting.listed().scores));
  };

  protected readonly skipStudent = (reason: SkipReason) =>
    this.sitting.saveWith({ ...skippedAs(reason), ...keptScores(this.sitting.listed().scores) });
}
