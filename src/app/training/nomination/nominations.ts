import { Code, Row, sameCode } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** What has become of a nomination: changed here and not yet accepted, or as the server has it. */
export const UNSENT = 2;
export const ACCEPTED = 3;

/** As it is sent: one for each teacher of a programme. */
export interface Nomination {
  /** The server's; empty as long as it has none. */
  IndxID: Code;
  SchlId: Code;
  TeachId: Code;
  teacher_name: Code;
  Designation: Code;
  gender: Code;
  Date: Code;
  NomProgram: Code;
  isactive: number;
  Status: number;
  isDisabled?: true;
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
  result: readonly Row[],
  staff: readonly TeacherRow[],
  programmes: readonly PickerOption[],
  SchlId: Code,
): Nomination[] =>
  staff.flatMap((teacher) => {
    const entry = result.find((row) => sameCode(row['teacher_id'], teacher.teacher_id));
    const items: Row[] = entry?.['NomProgram'] ?? [];
    return items
      .filter((item) => programmes.some(({ value }) => sameCode(value, item['nomination_program_type'])))
      .map(({ id, nomination_program_type }) =>
        nomination(teacher, { IndxID: id, SchlId, NomProgram: nomination_program_type, isactive: 1, Status: ACCEPTED }),
      );
  });

/** The server may have several of one teacher: one that holds comes first. */
const rowOf = (rows: readonly Row[], teacher: Code) => {
  const own = rows.filter((row) => sameCode(row['teacher_id'], teacher));
  return own.find((row) => sameCode(row['isactive'], 1)) ?? own[0];
};

/** A programme's nominations, out of the server's list of them. */
export const programmeNominations = (
  rows: readonly Row[],
  staff: readonly TeacherRow[],
  SchlId: Code,
  NomProgram: Code,
): Nomination[] =>
  staff.flatMap((teacher) => {
    const row = rowOf(rows, teacher.teacher_id);
    const isactive = Number(row?.['isactive']);
    return row ? [nomination(teacher, { IndxID: row['IndxID'], SchlId, NomProgram, isactive, Status: ACCEPTED })] : [];
  });

/** One that was sent without an answer has its id on the server. */
export const withIds = (own: readonly Nomination[], rows: readonly Row[]): Nomination[] =>
  own.map((one) => (one.IndxID ? one : { ...one, IndxID: rowOf(rows, one.TeachId)?.['IndxID'] ?? '' }));

/** What was changed here is sent as it is here; the rest as the server has it by now. */
export const toSend = (own: readonly Nomination[], rows: readonly Row[]): Nomination[] =>
  withIds(own, rows).flatMap((one) => {
    if (one.Status === UNSENT) return one.IndxID || one.isactive ? [one] : [];
    const row = rowOf(rows, one.TeachId);
    return row ? [{ ...one, IndxID: row['IndxID'], isactive: Number(row['isactive']) }] : [];
  });

/** A tick or its taking back. Only a nomination that nobody else knows of leaves nothing behind. */
export function changed(
  own: readonly Nomination[],
  teacher: TeacherRow,
  { SchlId, NomProgram, isNominated }: { SchlId: Code; NomProgram: Code; isNominated: boolean },
): Nomination[] {
  const before = own.find(({ TeachId }) => sameCode(TeachId, teacher.teacher_id));
  const others = own.filter((one) => one !== before);
  const IndxID = before?.IndxID || '';
  const isMaybeSent = before?.isMaybeSent;
  if (!isNominated && !IndxID && !isMaybeSent) return others;
  const isactive = isNominated ? 1 : 0;
  return [
    ...others,
    { ...nomination(teacher, { IndxID, SchlId, NomProgram, isactive, Status: UNSENT }), isDisabled: true, isMaybeSent },
  ];
}
