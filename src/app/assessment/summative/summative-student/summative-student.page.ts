import { Component, inject } from '@angular/core';
import { ApiService } from '../../framework/api.service';
import { ClassPupil } from '../../framework/open-class.service';
import { PupilList } from '../../framework/pupil-list';
import { PupilListComponent } from '../../framework/pupil-list.component';
import { windowOf } from '../summative-class';

/** The pupils of a term's assessment. Their marks are entered for all of them on one page. */
@Component({
  selector: 'app-summative-student',
  imports: [PupilListComponent],
  template: `
    <app-pupil-list [list]="list" />
  `,
})
export default class SummativeStudentPage {
  private readonly apiService = inject(ApiService);

  protected readonly list = new PupilList({
    heading: 'SUMMATIVE ASSESSMENT',
    tellsUser: true,
    tellsVersion: true,
    back: '/tabs/summative-class-selection',
    record: 'Summativeassessmenta',
    window: (chosen) => windowOf(this.apiService, chosen),
    title: ({ subjectkey }, term) => `${term} - ${subjectkey}`,
    needsQuestionSet: true,
    searchesClass: true,
    statusOf,
    button: 'Record',
    page: '/tabs/summative-manual-ques',
    all: true,
  });

  ionViewWillEnter() {
    return this.list.enter();
  }
}

const SKIPPED: Record<string, string | undefined> = {
  Long_Absent: 'Long absent',
  CWSN_student: 'Cwsn',
  Absent_today: 'Absent',
};

const statusOf = ({ isAssessed, isSkipped, status_of_assessed }: ClassPupil) =>
  SKIPPED[status_of_assessed ?? ''] ?? (isAssessed || isSkipped ? (status_of_assessed ?? '') : 'Not assessed');
