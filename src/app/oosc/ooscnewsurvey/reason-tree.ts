import { Code, Row, sameCode } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { Answers, codeOf } from '../../core/questions/answers';

/** A row of the file of reasons: a reason, a sub-reason and perhaps a type. */
export interface DropoutReasonRow extends Row {
  id: Code;
  reason_type: string;
  reason_type_id: Code;
  sub_reason: string | null;
  sub_reason_id: Code;
  type: Code;
  subreason_type: string | null;
}

/** `reasontype_id` is the id of the option's row. */
export interface ReasonOption extends PickerOption {
  reasontype_id?: Code;
}

/** One for each text, in the order in which it first occurs; its codes are those of its last row. */
function distinct(rows: readonly DropoutReasonRow[], label: string, value: string, rowId?: string): ReasonOption[] {
  const options = new Map<string, ReasonOption>();
  for (const row of rows) {
    const text = row[label] ?? '';
    options.set(text, { label: text, value: row[value], ...(rowId && { reasontype_id: row[rowId] }) });
  }
  return [...options.values()];
}

export const reasonsIn = (tree: readonly DropoutReasonRow[]) => distinct(tree, 'reason_type', 'reason_type_id', 'id');

/** None when no row of the reason names one. */
export function subReasonsOf(tree: readonly DropoutReasonRow[], reason: Code): ReasonOption[] {
  const rows = tree.filter((row) => sameCode(row.reason_type_id, reason));
  return rows.some((row) => row.sub_reason) ? distinct(rows, 'sub_reason', 'sub_reason_id', 'id') : [];
}

export function typesOf(tree: readonly DropoutReasonRow[], subReason: Code): ReasonOption[] {
  const rows = sameCode(subReason, '') ? [] : tree.filter((row) => sameCode(row.sub_reason_id, subReason));
  return rows.some((row) => row.type && row.subreason_type) ? distinct(rows, 'subreason_type', 'id') : [];
}

/** How far the tree goes below what was chosen. */
export const depthOf = (tree: readonly DropoutReasonRow[], { ReasonId, SubReasonId }: Answers): Answers => ({
  hasSubReasons: subReasonsOf(tree, codeOf(ReasonId)).length > 0,
  hasTypes: typesOf(tree, codeOf(SubReasonId)).length > 0,
});
