import type { FormDefinition } from '../../core/api/forms';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { completedKeys, namesIn } from '../record/dynamic-form.service';

export type FormStatus = 'Completed' | 'Pending' | 'Not Completed';

export interface RecordRow {
  record: Row;
  key: Code;
  status: FormStatus;
  headline?: Field;
  details: Field[];
}

interface Field {
  label: string;
  value: Code;
}

const ORDER: readonly FormStatus[] = ['Completed', 'Pending', 'Not Completed'];

/** In "udise_code" each word is capitalised, and blanks stand between them. */
const labelOf = (field: string) => field.replaceAll('_', ' ').replace(/\b[a-z]/g, (letter) => letter.toUpperCase());

/**
 * The records with their status: those that were sent, then those begun on this device. None when it isn't known what was
 * sent.
 */
export function recordRows(records: readonly Row[], form: FormDefinition, begun: readonly Code[]): RecordRow[] {
  const hidden = namesIn(form.hide_parameters);
  const completed = completedKeys(form);
  if (!completed) return [];
  const isAmong = (keys: readonly Code[], key: Code) => keys.some((other) => sameCode(other, key));
  const statusOf = (key: Code): FormStatus => {
    if (isAmong(completed, key)) return 'Completed';
    return isAmong(begun, key) ? 'Pending' : 'Not Completed';
  };
  return records
    .map((record): RecordRow => {
      const key = record[form.db_pk];
      const status = statusOf(key);
      const fields = Object.entries({ ...record, form_status: status })
        .filter(([name]) => !hidden.includes(name))
        .map(([name, value]) => ({ label: labelOf(name), value: value ?? '-' }));
      // A row is known by its third field; the first, fourth and fifth are shown nowhere.
      return { record, key, status, headline: fields[2], details: fields.filter((_, i) => i === 1 || i > 4) };
    })
    .toSorted((a, b) => ORDER.indexOf(a.status) - ORDER.indexOf(b.status));
}

/** `last` is the key of the record that was opened last. */
export function mayOpen(status: FormStatus, { form_restriction: rule }: FormDefinition, last: Code): boolean {
  const isAbsent = rule === undefined || rule === null;
  if ((last === '' || last === 0) && (isAbsent || sameCode(rule, 1))) return status === 'Not Completed';
  if (isAbsent || sameCode(rule, 0)) return true;
  return status === 'Pending' || (sameCode(rule, 1) && status === 'Not Completed');
}
