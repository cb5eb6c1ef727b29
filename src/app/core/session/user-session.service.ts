import { inject, Injectable } from '@angular/core';
import { Code, sameCode } from '../http/envelope';
import { AppEnvironment } from '../settings/app-environment';

/** The claims of the login token that make up the session record, in the order in which it holds them. */
export const SESSION_CLAIMS = [
  'username',
  'user_id',
  'usertype',
  'block_id',
  'district_id',
  'ulor_user_id',
  'ulor_username',
  'ulor_usertype',
  'rsa_school_id',
  'school_key_id',
  'school_id',
  'school_name',
  'tamil_name',
  'teacher_id',
  'mod1',
  'teacher_name',
  'teacher_type',
  'type_teacher',
  'status',
  'udise_code',
  'low_class',
  'high_class',
  'catty_id',
  'total',
  'block_name',
  'district_name',
  'school_type_id',
  'type',
  'cate_id',
  'manage_id',
] as const;

export type SessionClaim = (typeof SESSION_CLAIMS)[number];
export type UserSession = Partial<Record<SessionClaim | 'authToken', Code>>;

/** Who is logged in. Every accessor reads the stored record afresh. */
@Injectable({ providedIn: 'root' })
export class UserSessionService {
  private readonly key = `zarp-${inject(AppEnvironment).ulorLoginUrl}-AuthData`;

  create(record: UserSession) {
    localStorage.setItem(this.key, JSON.stringify(record));
  }

  destroy() {
    localStorage.clear();
    this.create({});
  }

  /** Whether somebody is logged in. */
  exists = () => Object.keys(this.record() ?? {}).length > 0;

  /** A school's own login; any other is a member of staff. */
  isSchoolLogin = () => sameCode(this.ulor_usertype(), 1);
  /** The school of the login, of either kind. */
  school = () => (this.isSchoolLogin() ? this.school_id() : this.schoolKey());
  /** As the schemes know it. */
  schoolKey = () => this.school_key_id() || this.school_id();
  shownName = () => (this.isSchoolLogin() ? this.ulor_username() : this.teacher_name());

  authToken = () => this.read('authToken');
  username = () => this.read('username');
  user_id = () => this.read('user_id');
  usertype = () => this.read('usertype');
  block_id = () => this.read('block_id');
  district_id = () => this.read('district_id');
  ulor_user_id = () => this.read('ulor_user_id');
  ulor_username = () => this.read('ulor_username');
  ulor_usertype = () => this.read('ulor_usertype');
  rsa_school_id = () => this.read('rsa_school_id');
  school_key_id = () => this.read('school_key_id');
  school_id = () => this.read('school_id');
  school_name = () => this.read('school_name');
  tamil_name = () => this.read('tamil_name');
  teacher_id = () => this.read('teacher_id');
  mod1 = () => this.read('mod1');
  teacher_name = () => this.read('teacher_name');
  teacher_type = () => this.read('teacher_type');
  type_teacher = () => this.read('type_teacher');
  status = () => this.read('status');
  udise_code = () => this.read('udise_code');
  low_class = () => this.read('low_class');
  high_class = () => this.read('high_class');
  catty_id = () => this.read('catty_id');
  cate_id = () => this.read('cate_id');
  total = () => this.read('total');
  block_name = () => this.read('block_name');
  district_name = () => this.read('district_name');
  school_type_id = () => this.read('school_type_id');
  type = () => this.read('type');
  appointed_subject = () => this.read('type');
  manage_id = () => this.read('manage_id');
  manageId = () => this.read('manage_id');

  /** The empty text before the first login; no value after a logout or for a claim that the token lacked. */
  private read(field: keyof UserSession): Code {
    const record = this.record();
    return record ? record[field] : '';
  }

  private record(): UserSession | null {
    return JSON.parse(localStorage.getItem(this.key) ?? 'null');
  }
}
