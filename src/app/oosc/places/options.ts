import { Code, Row } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** Names by their character codes: capitals come before small letters. Equal ones keep their order. */
export const byLabel = <T extends PickerOption>(options: readonly T[]): T[] =>
  options.toSorted((a, b) => Number(a.label > b.label) - Number(a.label < b.label));

/** One option for each value, in the order of the rows; of rows with one value the last one counts. */
export function optionsOf(
  rows: readonly Row[],
  label: string,
  value: string,
  more: (row: Row) => Record<string, Code> = () => ({}),
) {
  const options = new Map<string, PickerOption & Record<string, Code>>();
  for (const row of rows) {
    options.set(String(row[value]), { label: String(row[label] ?? ''), value: row[value], ...more(row) });
  }
  return [...options.values()];
}
