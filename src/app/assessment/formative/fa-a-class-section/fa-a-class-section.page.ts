import { Component, input } from '@angular/core';
import { ClassChoice } from '../../framework/class-choice.component';
import { ClassSubject, isTaught } from '../../framework/classroom-lists';
import { findWindow } from '../../framework/records';
import { recordOf } from '../activity-scores';
import { knownPupil } from '../recorded';
import { ScoreClasses } from '../score-classes';
import { ScoreClassesComponent } from '../score-classes.component';

interface Choice extends ClassChoice {
  row: ClassSubject;
}

/** The classes and subjects whose activities are scored at the moment. */
@Component({
  selector: 'app-fa-a-class-section',
  imports: [ScoreClassesComponent],
  template: `
    <app-score-classes [classes]="classes" />
  `,
})
export default class FaAClassSectionPage {
  /** The assessment type. */
  readonly id = input<string>();

  protected readonly classes = new ScoreClasses<Choice>({
    heading: 'FORMATIVE ASSESSMENT (A)',
    back: '/tabs/formative-assesment-menu',
    type: '3',
    queue: 'remainguserformative_A',
    rows: (windows, taught) =>
      taught.filter(isTaught).flatMap((row) => {
        const window = findWindow(windows, { class: row.classid, subject: row.subject_id });
        return window ? [{ text: `${row.name} - ${row.subject}`, window, row }] : [];
      }),
    known: (pupil, assess_id, result) => knownPupil(pupil, assess_id, result, recordOf),
    about: ({ row, window }) => ({
      subject: row.subject,
      subjectkey: row.subject_id,
      week_of_year: window.week_of_year,
    }),
    list: '/tabs/fa-a-std-list',
  });

  ionViewWillEnter() {
    return this.classes.enter(this.id());
  }
}
