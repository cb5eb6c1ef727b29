/*
 * Turns the sample schools into a set of login accounts and answers the login request with a
 * token. Each account is a `User`: a line of description and the claims that go into its token,
 * built from one school and, for staff, one person. The accounts are keyed by the `username`
 * claim, which is also what the login handler looks up. Later requests carry the token back, so
 * other rooms read these same claims as `user`, and `schoolOf` finds the school that belongs to
 * them.
 */
import { refuse, room } from '../department/room.ts';
import { schools, type School, type Staff } from './school.ts';

export const PASSWORD = 'sandbox';

/** The login names. */
export const logins = {
  school: '90010200301',
  headMaster: '1001',
  classTeacher: '1002',
  teacher: '1003',
  sportsTeacher: '1004',
  artTeacher: '1017',
  middleSchoolHead: '1028',
  blockOfficer: '9001',
  largeSchool: '90010200302',
  largeSchoolHead: '2001',
};

/** Module ids that each kind of login is granted: they decide its tiles. */
const modules = {
  school: '6,9,13,15,16,25,29,36,38,51,54,55,70,71,72,74,86,88,104,107,115,116',
  headMaster: '9,13,14,16,36,41,42,43,44,50,54,70,71,74,86,88,89,91,107,115,148',
  classTeacher: '7,13,15,16,29,36,38,41,42,43,50,51,54,70,71,72,74,86,88,89,91,104,116,148',
  teacher: '7,13,16,36,38,41,42,43,50,54,70,71,72,74,86,88,89,91,115,116,148',
  sportsTeacher: '7,16,36,41,42,43,50,54,55,70,72,88,89,91',
  blockOfficer: '7,14,15,29,41,42,50,54,88,104',
};

/**
 * Only the staff fields that end up in claims, so that somebody who is not on a school's staff
 * list can be written as a short literal.
 */
type Person = Pick<Staff, 'teacher_id' | 'teacher_name' | 'Designation_id' | 'Designation'>;

export interface User {
  /** Who it is, for the table that the sandbox prints. */
  about: string;
  /**
   * Must contain `username`, because `sampleUsers` takes the key of the account from it.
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

/** A school's own login: its name is the school's UDISE code. Some carry a `school_key_id` too, which is another number. */
const schoolUser = (school: School, more: User['claims'] = {}): User => ({
  about: `the school itself, ${school.pupils.length} pupils: schemes, deliveries, art groups`,
  claims: { ...claims(school, school.udise, 1, modules.school), school_id: school.id, ...more },
});

/**
 * Reads the text claim, so "1" has to become a number before it is compared.
 */
const isSchool = ({ claims }: User) => Number(claims['ulor_usertype']) === 1;

/**
 * The kind of login decides which claim holds the school. The large school's own login also has a
 * `school_key_id`, 4102 + 50000 = 54102, which matches no school, so that claim can't simply be
 * tried first. The user must belong to one of the given schools, since the result is typed as if a
 * school were always found.
 */
export const schoolOf = (user: User, schools: readonly School[]) =>
  schools.find(({ id }) => id === user.claims[isSchool(user) ? 'school_id' : 'school_key_id'])!;

/** Staff log in with their staff number. */
const staffUser = (school: School, person: Person, usertype: number, about: string, granted: string): User => ({
  about: `${person.teacher_name}, ${about}`,
  claims: {
    ...claims(school, String(person.teacher_id), usertype, granted),
    school_key_id: school.id,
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
 * Not on the staff list, whose numbers run from 1001 to 1025 in the first school, so 9001 is free
 * as a login name.
 */
const officer: Person = {
  teacher_id: 9001,
  teacher_name: 'Raghavan E',
  Designation_id: 144,
  Designation: 'Block Officer',
};

/** Forwards most kinds of leave, where the head master of a larger school decides. */
const middleSchoolHead: Person = {
  teacher_id: 1028,
  teacher_name: 'Meenakshi T',
  Designation_id: 28,
  Designation: 'Middle School Head Master',
};

/**
 * Depends on the order of the schools: the first gets nearly all the accounts, the second only its
 * own login and its head master.
 */
function sampleUsers([school, largeSchool]: School[]): Record<string, User> {
  // Taken by position: the first four rows of the staff plan become 1001 to 1004, the numbers in
  // `logins`. Reordering that plan gives these logins to other people.
  const [headMaster, classTeacher, teacher, sportsTeacher] = school.staff;
  // Found by designation; the Drawing Teacher is at index 16, so the number is 1001 + 16 = 1017,
  // as in `logins`.
  const artTeacher = school.staff.find(({ Designation_id }) => Designation_id === 18)!;
  const users = [
    schoolUser(school),
    staffUser(school, headMaster, 8, 'head master: the school day, leave to approve, observations', modules.headMaster),
    staffUser(
      school,
      classTeacher,
      14,
      'class teacher of classes 1 to 5: assessments, health screening, leave',
      modules.classTeacher,
    ),
    staffUser(school, teacher, 14, 'teacher of classes 6 to 8: attendance, courses, library', modules.teacher),
    staffUser(school, sportsTeacher, 14, 'physical-education teacher: the sports tests', modules.sportsTeacher),
    staffUser(school, artTeacher, 14, 'art teacher: the sessions of art groups', modules.teacher),
    staffUser(
      school,
      middleSchoolHead,
      8,
      'head master of a middle school: leave that is handed on',
      modules.headMaster,
    ),
    staffUser(school, officer, 27, 'block officer: volunteer centres, literacy, surveys', modules.blockOfficer),
    schoolUser(largeSchool, { school_key_id: largeSchool.id + 50000 }),
    staffUser(largeSchool, largeSchool.staff[0], 8, 'head master: art groups still to be planned', modules.headMaster),
  ];
  // Two accounts with the same name would leave only the later one. Short numeric names such as
  // 1001 are integer keys, which JavaScript lists first and in ascending order, so the printed
  // table starts with staff and ends with the two UDISE codes.
  return Object.fromEntries(users.map((user) => [user.claims['username'], user]));
}

export function loginTable(users: Record<string, User>): string {
  // Pads to the width of the header's first column: an 11-digit UDISE code gets 3 spaces, a staff
  // number 10.
  const rows = Object.entries(users).map(([name, { about }]) => `  ${name.padEnd(14)}${about}`);
  return `
  Login         Who that is, and for what
${rows.join('\n')}

  The password is "${PASSWORD}" for everybody. Begin as ${logins.classTeacher}: most teachers work as she does.

  The app is made for phones. A desktop browser has a phone's view: F12, then Ctrl+Shift+M.
  Ctrl+C ends the department, and it forgets what was saved.
`;
}

/** Who may log in, by login name. */
export const login = room({
  // Built from the data of the schools room, so the ids in the claims match the schools that other
  // rooms serve.
  data: (of) => sampleUsers(of(schools)),
  open({ login, tokens }, users) {
    login.post('/login', async ({ body }) => {
      const { ulor_username, ulor_password } = body.records;
      const user = users[ulor_username];
      // An unknown name and a wrong password get the same answer, sent as an ordinary reply with
      // `dataStatus` false.
      if (!user || ulor_password !== PASSWORD)
        return refuse('The user name or the password is not right. Please try again.');
      // The token goes under `records` and not `result`, which is why `ok` is not used here.
      return { dataStatus: true, message: 'Success', records: { token: await tokens.give(user.claims) } };
    });
  },
});
