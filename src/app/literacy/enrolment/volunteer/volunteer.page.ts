import { Component, inject } from '@angular/core';
import { EnrollmentVolunteerRecord } from '../../../core/api/literacy';
import { Code } from '../../../core/http/envelope';
import { AppEnvironment } from '../../../core/settings/app-environment';
import { KeyValueStoreService } from '../../../core/storage/key-value-store.service';
import { UI } from '../../../core/ui/ui';
import { QuestionsComponent } from '../../../core/questions/questions.component';
import { EnrolmentForm, optionsOf, Plan } from '../enrolment-form';
import { VOLUNTEER_FIELDS, VOLUNTEER_QUESTIONS } from '../enrolment-questions';
import { TableSetComponent } from '../table-set.component';

/** Sent, though nobody is asked for it. */
const EMPTY = { OrgTyp: '', OrgNam: '', E_UG: '', E_PG: '', Profsnl: '' };

/** A volunteer teacher of a literacy centre. */
@Component({
  selector: 'app-enrollment-volunteer',
  imports: [UI, QuestionsComponent, TableSetComponent],
  templateUrl: '../enrolment-form.html',
})
export default class EnrollmentVolunteerPage extends EnrolmentForm {
  private readonly store = inject(KeyValueStoreService);
  private readonly environment = inject(AppEnvironment);

  protected readonly plan: Plan = {
    adding: 'Add Volunteer Teachers Details',
    updating: 'Update Volunteer Teachers Details',
    questions: VOLUNTEER_QUESTIONS,
    fields: VOLUNTEER_FIELDS,
    records: 'teacher_volunteers',
    tables: ({ volunteer, volunteerLog }) => ({ tbl_nam: volunteer, log_tbl_nam: volunteerLog }),
    list: 2,
    name: 'TeachNam',
    phone: 'MblNo',
    read: this.service.getEditVolunteerList,
    listed: (centre, { volunteer }) => this.service.getVolunteerList(centre, volunteer),
    post: (record) => this.service.saveVolunteers({ teacher_volunteers: [record as EnrollmentVolunteerRecord] }),
    lists: async () => {
      const [academic, categories] = await Promise.all([this.service.getAcademic(), this.service.getSocialCategry()]);
      if (!academic || !categories) return undefined;
      return {
        qualifications: optionsOf(academic.result, 'AcadmicTeachr', 'IndxID'),
        categories: optionsOf(categories['data'], 'SocialCat', 'IndxID'),
      };
    },
    more: async () => {
      const login = await this.store.getData<{ teacher_id: Code }>(this.environment.loginKey);
      return { ...EMPTY, TeachCod: login?.teacher_id };
    },
  };
}
