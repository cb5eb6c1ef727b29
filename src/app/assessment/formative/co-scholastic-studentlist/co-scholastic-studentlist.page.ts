import { Component } from '@angular/core';
import { PupilList, statusWords } from '../../framework/pupil-list';
import { PupilListComponent } from '../../framework/pupil-list.component';

/** The pupils of a class whose skills are rated. */
@Component({
  selector: 'app-co-scholastic-studentlist',
  imports: [PupilListComponent],
  template: `
    <app-pupil-list [list]="list" />
  `,
})
export default class CoScholasticStudentlistPage {
  protected readonly list = new PupilList({
    heading: 'CO-SCHOLASTIC ASSESSMENT',
    back: '/tabs/co-scholastic-menu',
    record: 'Colasticassessment',
    window: 5,
    title: ({ classdata }, term) => `Class ${classdata} (${term})`,
    countsRecorded: true,
    places: true,
    scores: true,
    statusOf: statusWords('Not recorded'),
    button: 'Enter Activity Details',
    page: '/tabs/co-scholastic-areas',
    end: { text: 'All Students recorded!', path: '/tabs/co-scholastic-menu' },
  });

  ionViewWillEnter() {
    return this.list.enter();
  }
}
