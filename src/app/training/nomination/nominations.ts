import type { NominatedTeacher, ProgrammeNomination, TeacherNomination } from '../../core/api/training';
import { Code, Row, rowsWithin, sameCode } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** What has become of a nomination: changed here and not yet accepted, or as the server has it. */
export const UNSENT = 2;
export const ACCEPTED = 3;

export interface Nomination extends TeacherNomination {
  /** Was sent, and nobody answered: the server may have it. Only while the page shows it. */
  isMaybeSent?: boolean;
}

export interface TeacherRow {
  Designation: Code;
  teacher_id: Code;
  teacher_name: Code;
  gender: Code;
  Date: Code;
}

const nomination = (teacher: TeacherRow, more: Omit<Nomination, keyof TeacherRow | 'TeachId'>): Nomination => ({
  Designation: teacher.Designation,
  TeachId: teacher.teacher_id,
  teacher_name: teacher.teacher_name,
  gender: teacher.gender,
  Date: teacher.Date,
  ...more,
});

/** A row of the local table, and back. */
export const stored = (row: Row): Nomination => ({
  IndxID: row['IndxID'] ?? '',
  SchlId: row['SchlId'],
  TeachId: row['teacher_id'],
  teacher_name: row['TeachName'],
  Designation: row['Designation'],
  gender: row['gender'],
  Date: row['Date'],
  NomProgram: row['NomProgram'],
  isactive: Number(row['isactive']),
  Status: Number(row['Status']),
});

export const tableRow = (own: Nomination) => [
  null,
  own.IndxID,
  own.SchlId,
  own.TeachId,
  own.teacher_name,
  own.Designation,
  own.NomProgram,
  own.Status,
  own.gender,
  own.Date,
  own.isactive,
];

/** Those that the server has, out of its list by teachers. */
export const nominationsOf = (
  result: readonly NominatedTeacher[],
  staff: readonly TeacherRow[],
  programmes: readonly PickerOption[],
  SchlId: Code,
): Nomination[] =>
  staff.flatMap((teacher) => {
    const entry = result.find((row) => sameCode(row.teacher_id, teacher.teacher_id));
    return rowsWithin(entry?.NomProgram)
      .filter((item) => programmes.some(({ value }) => sameCode(value, item.nomination_program_type)))
      .map(({ id, nomination_program_type }) =>
        nomination(teacher, { IndxID: id, SchlId, NomProgram: nomination_program_type, isactive: 1, Status: ACCEPTED }),
      );
  });

const ofTeacher = (rows: readonly ProgrammeNomination[], teacher: Code) =>
  rows.filter((row) => sameCode(row.teacher_id, teacher));
const isActive = (row: ProgrammeNomination) => sameCode(row.isactive, 1);

/** A programme's nominations, out of the server's list of them. It may have several of one teacher. */
export const programmeNominations = (
  rows: readonly ProgrammeNomination[],
  staff: readonly TeacherRow[],
  SchlId: Code,
  NomProgram: Code,
): Nomination[] =>
  staff.flatMap((teacher) =>
    ofTeacher(rows, teacher.teacher_id).map((row) =>
      nomination(teacher, {
        IndxID: row.IndxID,
        SchlId,
        NomProgram,
        isactive: Number(row.isactive),
        Status: ACCEPTED,
      }),
    ),
  );

/** One that was sent without an answer has its id on the server: first of all that of a nomination that holds. */
export const withIds = (own: readonly Nomination[], rows: readonly ProgrammeNomination[]): Nomination[] =>
  own.map((one) => {
    const theirs = ofTeacher(rows, one.TeachId);
    return one.IndxID ? one : { ...one, IndxID: (theirs.find(isActive) ?? theirs[0])?.IndxID ?? '' };
  });

/**
 * What was changed here is sent as it is here, the rest as the server has it by now. Whoever is withdrawn is so from all that
 * the server has.
 */
export function toSend(own: readonly Nomination[], rows: readonly ProgrammeNomination[]): Nomination[] {
  const teachers = new Set(own.map(({ TeachId }) => String(TeachId)));
  return [...teachers].flatMap((teacher) => {
    const ours = withIds(own, rows).filter(({ TeachId }) => sameCode(TeachId, teacher));
    const theirs = ofTeacher(rows, teacher);
    const as = (row: ProgrammeNomination, isactive: number) => ({ ...ours[0], IndxID: row.IndxID, isactive });
    if (ours.every(({ Status }) => Status !== UNSENT)) return theirs.map((row) => as(row, Number(row.isactive)));
    const sent = ours.filter(({ IndxID, isactive }) => IndxID || isactive);
    if (ours.some(({ isactive }) => isactive)) return sent;
    const others = theirs.filter((row) => isActive(row) && !ours.some(({ IndxID }) => sameCode(IndxID, row.IndxID)));
    return [...sent, ...others.map((row) => as(row, 0))];
  });
}

/**
 * A tick sets one nomination, taking it back withdraws all that the teacher has. Only one that nobody else knows of leaves
 * nothing behind.
 */
export function changed(
  own: readonly Nomination[],
  teacher: TeacherRow,
  { SchlId, NomProgram, isNominated }: { SchlId: Code; NomProgram: Code; isNominated: boolean },
): Nomination[] {
  const isOther = ({ TeachId }: Nomination) => !sameCode(TeachId, teacher.teacher_id);
  const known = own.filter((one) => !isOther(one) && (one.IndxID || one.isMaybeSent));
  const change = ({ IndxID = '', isMaybeSent }: Partial<Nomination>, isactive: number): Nomination => ({
    ...nomination(teacher, { IndxID, SchlId, NomProgram, isactive, Status: UNSENT }),
    isDisabled: true,
    isMaybeSent,
  });
  const [first = {}, ...more] = known;
  return [...own.filter(isOther), ...(isNominated ? [change(first, 1), ...more] : known.map((one) => change(one, 0)))];
}
