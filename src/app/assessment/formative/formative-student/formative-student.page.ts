import { Component } from '@angular/core';
import { PupilList, statusWords } from '../../framework/pupil-list';
import { PupilListComponent } from '../../framework/pupil-list.component';

/** The pupils of a week's assessment. */
@Component({
  selector: 'app-formative-student',
  imports: [PupilListComponent],
  template: `
    <app-pupil-list [list]="list" />
  `,
})
export default class FormativeStudentPage {
  protected readonly list = new PupilList({
    heading: 'FORMATIVE ASSESSMENT (B)',
    tellsUser: true,
    back: '/tabs/formative-class-selection',
    record: 'Formativeassessmenta',
    window: 2,
    note: 'Note : Mark the students who can be assessed now',
    title: ({ classdata, subject }, term) => `${term} - Class ${classdata} ${subject}`,
    needsQuestionSet: true,
    places: true,
    statusOf: statusWords('Not assessed'),
    button: 'START ASSESSMENT',
    page: '/tabs/formative-student-assess',
    end: { text: 'All Students assessed!', path: '/tabs/formative-assesment-menu' },
  });

  ionViewWillEnter() {
    return this.list.enter();
  }
}
