import { Code } from '../../core/http/envelope';
import { Answers, codeOf } from '../../core/questions/answers';
import { Options } from '../../core/questions/question';

/** A row of the file of reasons: one whole way through the tree, which ends where its texts do. */
export interface NeverEnrolledRow {
  id: Code;
  reason: string;
  sub_reason: string;
  type: string | null;
  sub_type: string | null;
}

const NOT_OFFERED = 'TO BE VALIDATED';
export const DENIAL = 'Denial of admission in School';
export const OUTBOUND = 'Outbound (The child migrated and has gone out)';
export const INBOUND = 'Inbound (The Child migrated and has come in)';
export const OTHERS = 'Others, please specify';

/** Each text once, in the order of the file, and not the empty ones. */
const texts = (rows: readonly NeverEnrolledRow[], level: 'reason' | 'sub_reason' | 'type'): Options =>
  [...new Set(rows.map((row) => row[level]))].flatMap((text) => (text ? [{ label: text, value: text }] : []));

/** What can be chosen after the answers so far, and the row that they lead to, once they have come to an end. */
export function wayThrough(tree: readonly NeverEnrolledRow[], answers: Answers) {
  const text = (control: string) => codeOf(answers[control]) || undefined;
  const ofReason = tree.filter(({ reason }) => reason === text('DrpOutRsn'));
  const ofSubReason = ofReason.filter(({ sub_reason }) => sub_reason === text('DrpOutSubRsn'));
  const ofType = ofSubReason.filter(({ type }) => type === text('DrpOutRsnTyp'));
  const subType = answers['DrpOutRsnsubTyp']?.label;
  const types = text('DrpOutSubRsn') === DENIAL ? [] : texts(ofSubReason, 'type');
  const isMigration = [OUTBOUND, INBOUND].includes(String(text('DrpOutRsnTyp')));
  const ends = isMigration ? ofType.filter(({ sub_type }) => subType && sub_type === subType) : ofType;
  return {
    reasons: texts(tree, 'reason').filter(({ value }) => value !== NOT_OFFERED),
    subReasons: texts(ofReason, 'sub_reason'),
    types,
    leaf: (types.length ? ends : ofSubReason)[0]?.id ?? '',
  };
}
