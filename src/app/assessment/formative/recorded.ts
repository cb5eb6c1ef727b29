import { Code } from '../../core/http/envelope';
import { KnownResult, StoredScore } from '../framework/answers';
import { ClassPupil } from '../framework/open-class.service';
import { parsedList } from '../framework/records';
import { NOT_DONE, stateOf } from '../framework/results';

/** How far a pupil's scores make a record. */
export type Recorded = 'recorded' | 'partial' | 'not recorded';

const COLORS: Record<Recorded, string> = {
  recorded: 'assess-status-green',
  partial: 'partial',
  'not recorded': 'assess-status-red',
};

/** A pupil with scores counts as done, whatever they say. */
export const recordedAs = (status: Recorded) => ({
  isAssessed: true,
  isSkipped: false,
  skippedReason: '',
  status,
  color_class: COLORS[status],
});

/** "long_absent" as "Long absent". */
const inWords = (status: string) => status.charAt(0).toUpperCase() + status.slice(1).replace(/_+/g, ' ');

/** A pupil of the school's list in a window, with what is known of the scores. */
export function knownPupil(
  pupil: ClassPupil,
  assess_id: Code,
  known: KnownResult | undefined,
  recordOf: (scores: readonly StoredScore[]) => Recorded,
): ClassPupil {
  if (!known) return { ...pupil, ...NOT_DONE, assess_id };
  const scores = parsedList(known.scores);
  const away = known.status !== 'assessed' && stateOf(known.status);
  const state = away ? { ...away, status: known.status!, skippedReason: '' } : recordedAs(recordOf(scores));
  return { ...pupil, assess_id, scores, ...state, status_of_assessed: inWords(state.status) };
}
