import { RowRules } from '../../core/http/edited-record';
import { Row, sameCode } from '../../core/http/envelope';

/** One of a saved person. Each is edited by itself: what another phone has changed in the others stays. */
export interface EditedField {
  name: string;
  value: unknown;
  /** By the user, since it was shown. */
  isChanged?: boolean;
}

export const FIELD_RULES: RowRules<EditedField> = {
  id: ({ name }) => name,
  value: ({ value }) => value,
  isChanged: ({ isChanged }) => !!isChanged,
  over: (own) => own,
};

export const fieldsOf = (record: Row): EditedField[] =>
  Object.entries(record).map(([name, value]) => ({ name, value }));

export const recordOf = (fields: readonly EditedField[]): Row =>
  Object.fromEntries(fields.map(({ name, value }) => [name, value]));

/** As they are now. What was sent once counts as changed, also when it is taken back. */
export const changedTo = (answers: Row, fields: readonly EditedField[]): EditedField[] =>
  fields.map(({ name, value, isChanged }) => ({
    name,
    value: answers[name],
    isChanged: isChanged || !sameCode(value as string, answers[name]),
  }));
