import { Code, Row, rowsWithin, sameCode } from '../http/envelope';
import { Table } from '../storage/schema';

/** A school's sections, pupils and staff, as its two files list them. */
export interface Roster {
  sections: readonly Row[];
  pupils: readonly Row[];
  staff: readonly Row[];
}

/** Who loads the roster, and on which day. */
export interface RosterLogin {
  school: Code;
  username: Code;
  udise: Code;
  day: string;
}

/** Nothing when a file lacks one of the lists. */
export function rosterOf(pupilFile: Row, schoolFile: Row): Roster | undefined {
  const { studentlist } = pupilFile;
  const { classlist, teacherlist, non_teaching_staff_list } = schoolFile;
  const lists = [studentlist, classlist, teacherlist, non_teaching_staff_list];
  if (lists.includes(undefined)) return undefined;
  const [pupils, sections, teaching, others] = lists.map((list) => rowsWithin(list));
  return { pupils, sections, staff: [...teaching, ...others] };
}

/** The roster with only the sections that a member of staff teaches, and their pupils. Nothing for a stranger. */
export function ownRoster(roster: Roster, teacher: Code): Roster | undefined {
  const own = roster.staff.find((row) => sameCode(row['teacher_id'], teacher));
  if (!own) return undefined;
  const sections = taughtBy(own, roster.sections);
  const pupils = sections.flatMap((section) =>
    roster.pupils.filter(
      (row) =>
        sameText(row['class_section'], section['section']) && sameNumber(row['class_studying_id'], section['class_id']),
    ),
  );
  return { ...roster, sections, pupils };
}

/** The sections that a member of staff teaches: as in "6-A,7-B", or 0 for none. */
export function taughtBy({ class: taught }: Row, sections: readonly Row[]): Row[] {
  const rows = String(taught ?? '')
    .split(',')
    .flatMap((pair) => {
      const [, cls, name] = /^(.*?)-(.*)$/.exec(pair) ?? [];
      return sections.find((row) => sameNumber(row['class_id'], cls) && sameText(row['section'], name)) ?? [];
    });
  return [...new Set(rows)];
}

/** The rows of each table that the roster fills. */
export function rosterTables(
  roster: Roster,
  classTables: readonly Table[],
  login: RosterLogin,
): [Table, unknown[][]][] {
  const sections = roster.sections.map((row) => sectionValues(row, login));
  return [
    ...classTables.map((table): [Table, unknown[][]] => [table, sections]),
    ['Student', roster.pupils.map((row) => pupilValues(row, login))],
    ['schoolteacherlist', roster.staff.map((row) => staffValues(row, login))],
  ];
}

// One value for each column, in the table's order.

const sectionValues = (row: Row, login: RosterLogin) =>
  newSection({ ...login, school: row['school_key_id'] }, row['class_id'], trimmed(row['section']));

/** A row of a table of class sections, with nothing synchronised yet. */
export const newSection = (
  { school, username, day }: Omit<RosterLogin, 'udise'>,
  classId: Code,
  section: Code,
  label: Code = 0,
) => [null, school, classId, section, label, username, ...[0, 0, 0, 0, 0, 0], day, 0, 0];

export const pupilValues = (
  row: Row,
  { school, username, udise, day }: RosterLogin,
  place: { latitude: Code; longitude: Code } = { latitude: 0, longitude: 0 },
) => [
  null,
  row['user_id'],
  row['name'],
  '',
  genderCode(row),
  row['phone_number'],
  row['unique_id_no'] ?? row['user_id'],
  username,
  row['class_studying_id'],
  `SCH#${school}`,
  `STU#${day}#1#${row['unique_id_no'] ?? row['user_id']}`,
  1, // present
  2,
  trimmed(row['class_section']),
  place.latitude,
  place.longitude,
  udise,
  row['id'],
];

export const staffValues = (row: Row, { school, username, udise }: RosterLogin) => [
  null,
  row['teacher_id'],
  row['teacher_name'],
  genderCode(row),
  row['mbl_nmbr'],
  row['category_id'],
  row['category_name'],
  row['Designation_id'],
  row['Designation'],
  school,
  username,
  udise,
  1, // present
  0,
];

/** 1 for a boy or man, 2 for everybody else; sources say it in words or as a code. */
const genderCode = ({ gender }: Row) => (/^(1|male)$/i.test(String(gender).trim()) ? '1' : '2');
export const trimmed = (section: Code) => String(section ?? '').trim();
/** Blanks count; a section may be called 1. */
const sameText = (a: Code, b: Code) => String(a) === String(b);
const sameNumber = (a: Code, b: Code) => Number(a) === Number(b);
