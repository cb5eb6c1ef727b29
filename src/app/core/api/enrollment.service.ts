import { inject, Injectable } from '@angular/core';
import { withQuery } from '../http/address';
import { DataService } from '../http/data.service';
import { Code, ResponseEnvelope } from '../http/envelope';
import { AppEnvironment } from '../settings/app-environment';

/** The enrolment endpoints of the adult-literacy programme. */
@Injectable({ providedIn: 'root' })
export class EnrollmentService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);

  saveVolunteers = (body: unknown) => this.save('/teacherVolunteer', body);
  saveStudent = (body: unknown) => this.save('/studentVolunteer', body);
  getVolunteerList = (schl_id: Code, tl: Code) => this.fresh('/volunteersList', { schl_id, tl });
  getStudentList = (school_id: Code, tv_tl: Code, snf_tl: Code) =>
    this.fresh('/studentVolunteerlist', { school_id, tv_tl, snf_tl });
  getEditStudentList = (id: Code, snf_tl: Code) => this.fresh('/StudData', { id, snf_tl });
  getEditVolunteerList = (id: Code, tv_tl: Code) => this.fresh('/TeachData', { id, tv_tl });
  getDisability = () => this.fresh('/getDiffAbled');
  getSocialCategry = () => this.fresh('/getSocialCategry');
  getDistrict = () => this.fresh('/alldistrictlist');
  getAcademic = () => this.fresh('/getAcademicDet');
  getSchool = (tv_tl: Code, snf_tl: Code) => this.fresh('/TeachStudCount', { tv_tl, snf_tl });
  getBlock = () => this.fresh('/blocklist');
  getSchoolList = (block_id: Code) => this.fresh('/schoolVolunteerList', { block_id });
  getVolunteer = (ulor_user_id: Code, ulor_username: Code, ulor_usertype: Code) =>
    this.fresh('/GetAttentnancedtails', { ulor_user_id, ulor_username, ulor_usertype });
  getStudent = (ulor_user_id: Code, ulor_usertype: Code) =>
    this.fresh('/GetvolunteerAttentnance', { ulor_user_id, ulor_usertype });
  saveVolunteerAttendance = (body: unknown) => this.save('/SavevolunteerAttentnance', body);

  /** Any JSON address. */
  get = async <T = ResponseEnvelope>(address: string) => {
    const answer = await this.data.getRecord<T>(address);
    if (answer !== undefined) console.info('Fetched', address);
    return answer;
  };

  private save(path: string, body: unknown) {
    return this.data.post(this.environment.ulorApiUrlWeb + path, body);
  }

  private fresh(path: string, query?: Record<string, Code>) {
    return this.data.getData(withQuery(this.environment.ulorApiUrlWeb + path, query), true);
  }
}
