/*
 * Builds the sample accounts and answers the login request. Each account is a set of claims: a
 * common part made from the school, to which schoolUser and staffUser add or replace what differs.
 * sampleUsers arranges the accounts by user name, the same key by which the handler looks in
 * store.users. After a successful login the claims go into a token, which is all that the answer
 * carries about the user.
 */
import { refuse, type Department } from './department.ts';
import type { School, Staff } from './school.ts';

/**
 * One password serves all accounts, and login compares it exactly, capitals included.
 */
export const PASSWORD = 'sandbox';

interface User {
  /** Who it is, for the table that the sandbox prints. */
  about: string;
  /**
   * Goes into the token as it is. It must hold username, because sampleUsers takes the key of the
   * account from there.
   */
  claims: Record<string, string | number>;
}

/** What a token says, complete. Codes are numbers in some claims and texts in others, as the department sends them. */
const claims = (school: School, login: string, usertype: number, modules: string) => ({
  username: login,
  user_id: school.id * 100 + usertype,
  usertype,
  block_id: school.block_id,
  district_id: school.district_id,
  ulor_user_id: String(school.id * 100 + usertype),
  ulor_username: login,
  ulor_usertype: String(usertype),
  rsa_school_id: school.id + 20000,
  school_key_id: school.id,
  school_name: school.name,
  tamil_name: school.tamil_name,
  mod1: modules,
  status: 'Active',
  udise_code: school.udise,
  low_class: school.low_class,
  high_class: school.high_class,
  catty_id: school.catty_id,
  cate_id: school.cate_id,
  total: school.pupils.length,
  block_name: school.block_name,
  district_name: school.district_name,
  school_type_id: school.school_type_id,
  manage_id: school.manage_id,
});

/** A school's own login: its name is the school's UDISE code. */
const schoolUser = (school: School): User => ({
  about: `the school itself, ${school.pupils.length} pupils`,
  claims: {
    ...claims(school, school.udise, 1, '6,9,13,15,16,25,29,36,38,51,54,55,70,71,72,74,86,88,104,107,115,116'),
    school_id: school.id,
  },
});

/**
 * The person's claims come after the common ones and must replace both user ids. Otherwise
 * teachers of one school with the same usertype would share an id: school 4101 and type 14 give
 * 410114 for each of them. Unlike a school's own login, this one has no school_id and names the
 * school in school_key_id.
 */
const staffUser = (
  school: School,
  about: string,
  login: string,
  usertype: number,
  person: Pick<Staff, 'teacher_id' | 'teacher_name' | 'Designation_id' | 'Designation'>,
  modules: string,
): User => ({
  about: `${person.teacher_name}, ${about}`,
  claims: {
    ...claims(school, login, usertype, modules),
    user_id: person.teacher_id,
    ulor_user_id: String(person.teacher_id),
    teacher_id: person.teacher_id,
    teacher_name: person.teacher_name,
    teacher_type: person.Designation_id,
    type_teacher: person.Designation,
    type: 'General',
  },
});

/**
 * Needs two schools, in order: the staff logins all belong to the first, and the second has only
 * its own school login.
 */
export function sampleUsers([school, largeSchool]: School[]): Record<string, User> {
  // Staff are taken by position, so the first four of the school must stay in this order, or a
  // login gets another person's name and id.
  const [head, classTeacher, teacher, sports] = school.staff;
  // The block officer isn't on the school's staff and is written out here with the fields that
  // staffUser reads.
  const officer = {
    teacher_id: 4100001,
    teacher_name: 'Raghavan E',
    Designation_id: 144,
    Designation: 'Block Officer',
  };
  const users = [
    schoolUser(school),
    staffUser(
      school,
      'class teacher of classes 1 to 5',
      'classteacher',
      14,
      classTeacher,
      '7,13,15,16,29,36,38,41,42,43,50,51,54,70,71,72,74,86,88,89,91,104,116,148',
    ),
    staffUser(
      school,
      'head master',
      'headmaster',
      8,
      head,
      '9,13,14,16,36,41,42,43,44,50,54,70,71,74,86,88,89,91,107,115,148',
    ),
    staffUser(
      school,
      'teacher of classes 6 to 8',
      'teacher',
      14,
      teacher,
      '7,13,16,36,38,41,42,43,50,54,70,71,72,74,86,88,89,91,115,116,148',
    ),
    staffUser(school, 'physical-education teacher', 'sports', 14, sports, '7,16,36,41,42,43,50,54,55,70,72,88,89,91'),
    staffUser(school, 'block officer', 'officer', 27, officer, '7,14,15,29,41,42,50,54,88,104'),
    schoolUser(largeSchool),
  ];
  // User names must differ, as a later account would replace an earlier one with the same name.
  return Object.fromEntries(users.map((user) => [user.claims['username'], user]));
}

/**
 * Inside the function, login means the department's group of routes and not the function itself.
 */
export function login({ login, store, tokens }: Department) {
  login.post('/login', async ({ body }) => {
    const { ulor_username, ulor_password } = body.records;
    const user = store.users[ulor_username];
    // An unknown name and a wrong password get the same message.
    if (!user || ulor_password !== PASSWORD)
      return refuse('The user name or the password is not right. Please try again.');
    // Written by hand and not through ok; dataStatus is the boolean true, and the token is awaited
    // before the answer is made.
    return { dataStatus: true, message: 'Success', records: { token: await tokens.give(user.claims) } };
  });
}
