import type { BusPassApplicant, BusPassClassRow } from '../../core/api/schemes';
import { sameCode } from '../../core/http/envelope';

/** The bus-pass applications of a class section. */
export interface ApprovalLine {
  classId: number;
  section: string;
  applied: number;
  pending: number;
  isApproved: boolean;
}

/** One line for each class section, however many rows the server has of it. */
export function approvalLines(rows: readonly BusPassClassRow[]): ApprovalLine[] {
  const sections = Map.groupBy(rows, (row) => `${row.class_studying_id}-${row.class_section}`);
  return [...sections.values()]
    .map((rows) => ({
      classId: parseInt(String(rows[0].class_studying_id)),
      section: String(rows[0].class_section ?? ''),
      applied: sum(rows, 'total_appli'),
      pending: sum(rows, 'pending_appli_recived'),
      isApproved: rows.every(({ status }) => Number(status) > 0),
    }))
    .toSorted((a, b) => a.classId - b.classId || a.section.localeCompare(b.section));
}

const sum = (rows: readonly BusPassClassRow[], field: 'total_appli' | 'pending_appli_recived') =>
  rows.reduce((total, row) => total + (parseInt(String(row[field])) || 0), 0);

export const applicantsOf = ({ classId, section }: ApprovalLine, applicants: readonly BusPassApplicant[]) =>
  applicants.filter((row) => sameCode(row.class_studying_id, classId) && sameCode(row.class_section, section));
