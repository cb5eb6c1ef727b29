import type { Applicable } from '../../core/api/forms';
import { Row, sameCode } from '../../core/http/envelope';

/** Whether a section or question is meant for the record. One that says nothing of it is meant for none. */
export function applies({ applicable_for, applicable_value }: Applicable, conditions: Row): boolean {
  if (applicable_for === '' || applicable_value === '') return true;
  return !!applicable_for && applicable_for in conditions && sameCode(conditions[applicable_for], applicable_value);
}
