import { Code, Row, rowsWithin, sameCode } from '../core/http/envelope';
import { taughtBy } from '../core/school/roster';

export const OWN_STAFF = ['teacherlist', 'non_teaching_staff_list'];
const ALL_STAFF = [...OWN_STAFF, 'Deputation_teacherlist'];

const byClassId = (a: Row, b: Row) => Number(a['class_id']) - Number(b['class_id']);
const isPrePrimary = (classId: Code) => Number(classId) > 12;

/** A member of staff in the school's file. */
export const staffMember = (file: Row, teacher: Code, lists = ALL_STAFF): Row | undefined =>
  lists.flatMap((list) => rowsWithin(file[list])).find((row) => sameCode(row['teacher_id'], teacher));

export const teachesNone = ({ class: taught }: Row) => !taught || sameCode(taught, 0);

/** The sections that somebody teaches, from class 1 to 12. */
export const ownSections = (file: Row, member: Row | undefined): Row[] =>
  taughtBy(member ?? {}, rowsWithin(file['classlist']))
    .filter((row) => !isPrePrimary(row['class_id']))
    .toSorted(byClassId);

/** All sections of a school from class 1 to 12, in the order that the school gives its classes. */
export const schoolSections = (file: Row): Row[] =>
  rowsWithin(file['class_info'])
    .filter((row) => !['lkg', 'ukg', 'prkg'].includes(row['class']))
    .toSorted(byClassId)
    .flatMap((row) =>
      rowsWithin(file['classlist']).filter((section) => Number(section['class_id']) === Number(row['class'])),
    );

/** What the schemes page gets for somebody without classes: the bus passes of the whole school. */
export const withoutClass = (school: Code) => ({
  schemeId: 13,
  school_key_id: school,
  schemeType: 'Bus Pass',
  class_id: 0,
});
