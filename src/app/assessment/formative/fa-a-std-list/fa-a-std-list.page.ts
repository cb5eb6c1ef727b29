import { Component } from '@angular/core';
import { PupilList, statusWords } from '../../framework/pupil-list';
import { PupilListComponent } from '../../framework/pupil-list.component';

/** The pupils of a class whose activities are scored. */
@Component({
  selector: 'app-fa-a-std-list',
  imports: [PupilListComponent],
  template: `
    <app-pupil-list [list]="list" />
  `,
})
export default class FaAStdListPage {
  protected readonly list = new PupilList({
    heading: 'FORMATIVE ASSESSMENT (A)',
    tellsUser: true,
    back: '/tabs/fa-a-class-section',
    record: 'Formativeassessmenta_A',
    window: 3,
    title: ({ classdata, subject }, term) => `Class ${classdata} ${subject} (${term})`,
    countsRecorded: true,
    places: true,
    statusOf: statusWords('Not recorded'),
    canEdit: (pupil) => !!pupil.status_of_assessed,
    button: 'Enter Activity Details',
    page: '/tabs/fa-a-std-project',
    end: { text: 'All Students recorded!', path: '/tabs/formative-assesment-menu' },
  });

  ionViewWillEnter() {
    return this.list.enter();
  }
}
