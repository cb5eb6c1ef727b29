import { Component, inject, input } from '@angular/core';
import { sameCode } from '../../../core/http/envelope';
import { ApiService } from '../../framework/api.service';
import { ScoreClasses } from '../score-classes';
import { ScoreClassesComponent } from '../score-classes.component';
import { attributesOf, withStars } from '../stars';

/** The classes whose skills are rated this term. */
@Component({
  selector: 'app-co-scholastic-menu',
  imports: [ScoreClassesComponent],
  template: `
    <app-score-classes [classes]="classes" />
  `,
})
export default class CoScholasticMenuPage {
  private readonly apiService = inject(ApiService);

  /** The assessment type. */
  readonly id = input<string>();

  protected readonly classes = new ScoreClasses({
    heading: 'CO-SCHOLASTIC ASSESSMENT',
    back: '/tabs/menu',
    type: '5',
    queue: 'remaingusercolastic',
    rows: (windows, taught) =>
      windows
        .filter((window) => window.id && taught.some(({ classid }) => sameCode(classid, window.class)))
        .map((window) => ({ text: window.assessment_name ?? '', window })),
    known: withStars,
    about: () => ({ attributelist: attributesOf(this.apiService.qv_common_master()?.collastic_attributes) }),
    list: '/tabs/co-scholastic-studentlist',
  });

  ionViewWillEnter() {
    return this.classes.enter(this.id());
  }
}
