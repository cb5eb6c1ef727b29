import { Component } from '@angular/core';
import { EnrollmentLearnerRecord } from '../../../core/api/literacy';
import { UI } from '../../../core/ui/ui';
import { QuestionsComponent } from '../../../core/questions/questions.component';
import { EnrolmentForm, optionsOf, Plan, sorted } from '../enrolment-form';
import { LEARNER_FIELDS, LEARNER_QUESTIONS } from '../enrolment-questions';
import { TableSetComponent } from '../table-set.component';

/** A learner of a literacy centre. */
@Component({
  selector: 'app-enrollment-learner',
  imports: [UI, QuestionsComponent, TableSetComponent],
  templateUrl: '../enrolment-form.html',
})
export default class EnrollmentLearnerPage extends EnrolmentForm {
  protected readonly plan: Plan = {
    adding: 'Add Learner Details',
    updating: 'Update Learner Details',
    questions: LEARNER_QUESTIONS,
    fields: LEARNER_FIELDS,
    records: 'students_non_formal',
    tables: ({ learner, learnerLog }) => ({ tbl_nam: learner, log_tbl_nam: learnerLog }),
    list: 1,
    name: 'StudNam',
    phone: 'Mobile',
    read: this.service.getEditStudentList,
    listed: (centre, { volunteer, learner }) => this.service.getStudentList(centre, volunteer, learner),
    post: (record) => this.service.saveStudent({ students_non_formal: [record as EnrollmentLearnerRecord] }),
    lists: async () => {
      const [districts, disabilities, categories] = await Promise.all([
        this.service.getDistrict(),
        this.service.getDisability(),
        this.service.getSocialCategry(),
      ]);
      if (!districts || !disabilities || !categories) return undefined;
      const places = sorted(optionsOf(districts.result?.schooldist, 'district_name', 'id'));
      return {
        districts: places,
        nativeDistricts: [{ label: 'Other State', value: '0' }, ...places],
        disabilities: [
          { label: 'Not Applicable', value: '0' },
          ...sorted(optionsOf(disabilities['data'], 'DAName', 'DACode')),
        ],
        categories: sorted(optionsOf(categories['data'], 'SocialCat', 'IndxID')),
      };
    },
    more: async () => ({}),
  };
}
