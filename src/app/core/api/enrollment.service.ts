import { inject, Injectable } from '@angular/core';
import { withQuery } from '../http/address';
import { DataService } from '../http/data.service';
import { Code, ResponseEnvelope, Save, withBody } from '../http/envelope';
import { AppEnvironment } from '../settings/app-environment';
import type {
  EnrollmentCount,
  EnrollmentLearnerRecord,
  EnrollmentVolunteerRecord,
  ListedLearner,
  ListedVolunteer,
  SessionAnswer,
  SessionAttendance,
} from './literacy';

/** The enrolment endpoints of the adult-literacy programme. */
@Injectable({ providedIn: 'root' })
export class EnrollmentService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);

  saveVolunteers = (body: { teacher_volunteers: EnrollmentVolunteerRecord[] }) => this.save('/teacherVolunteer', body);
  saveStudent = (body: { students_non_formal: EnrollmentLearnerRecord[] }) => this.save('/studentVolunteer', body);
  getVolunteerList = (schl_id: Code, tl: Code) =>
    this.fresh<{ teacher_volunteers: ListedVolunteer[] }>('/volunteersList', { schl_id, tl });
  getStudentList = (school_id: Code, tv_tl: Code, snf_tl: Code) =>
    this.fresh<{ students_non_formal: ListedLearner[] }>('/studentVolunteerlist', {
      school_id,
      tv_tl,
      snf_tl,
    });
  getEditStudentList = (id: Code, snf_tl: Code) => this.fresh<EnrollmentLearnerRecord[]>('/StudData', { id, snf_tl });
  getEditVolunteerList = (id: Code, tv_tl: Code) =>
    this.fresh<EnrollmentVolunteerRecord[]>('/TeachData', { id, tv_tl });
  getDisability = () => this.fresh('/getDiffAbled');
  getSocialCategry = () => this.fresh('/getSocialCategry');
  getDistrict = () => this.fresh('/alldistrictlist');
  getAcademic = () => this.fresh('/getAcademicDet');
  getSchool = (tv_tl: Code, snf_tl: Code) => this.fresh<EnrollmentCount[]>('/TeachStudCount', { tv_tl, snf_tl });
  getBlock = () => this.fresh('/blocklist');
  getSchoolList = (block_id: Code) => this.fresh('/schoolVolunteerList', { block_id });
  getVolunteer = (ulor_user_id: Code, ulor_username: Code, ulor_usertype: Code) =>
    this.fresh<SessionAnswer>('/GetAttentnancedtails', { ulor_user_id, ulor_username, ulor_usertype });
  getStudent = (ulor_user_id: Code, ulor_usertype: Code) =>
    this.fresh<SessionAnswer>('/GetvolunteerAttentnance', { ulor_user_id, ulor_usertype });
  saveVolunteerAttendance = (body: Save<SessionAttendance>) => this.save('/SavevolunteerAttentnance', body);

  /** Any JSON address. */
  get = async <T = ResponseEnvelope>(address: string) => {
    const answer = await this.data.getRecord<T>(address);
    if (answer !== undefined) console.info('Fetched', address);
    return answer;
  };

  private save(path: string, body: unknown) {
    return this.data.post(this.environment.ulorApiUrlWeb + path, body);
  }

  private fresh<Result = any>(path: string, query?: Record<string, Code>) {
    return this.data
      .getData<ResponseEnvelope<Result>>(withQuery(this.environment.ulorApiUrlWeb + path, query), true)
      .then(withBody);
  }
}
