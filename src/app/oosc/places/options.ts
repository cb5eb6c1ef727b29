import { Code, Row } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** Names by their character codes: capitals come before small letters. Equal ones keep their order. */
export const byLabel = <T extends PickerOption>(options: readonly T[]): T[] =>
  options.toSorted((a, b) => Number(a.label > b.label) - Number(a.label < b.label));

/** One option for each value, in the order of the rows; of rows with one value the last one counts. */
export function optionsOf(rows: readonly Row[], label: string, value: string, more: Record<string, string> = {}) {
  const options = new Map<string, PickerOption & Record<string, Code>>();
  for (const row of rows) {
    const further = Object.entries(more).map(([field, column]) => [field, row[column]]);
    const option = { label: String(row[label] ?? ''), value: row[value], ...Object.fromEntries(further) };
    options.set(String(row[value]), option);
  }
  return [...options.values()];
}
