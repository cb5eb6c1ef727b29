import { Code } from '../../core/http/envelope';
import { ClassPupil } from '../framework/open-class.service';
import { KnownResult, NOT_DONE, stateOf } from '../framework/results';
import { listOf } from '../framework/records';
import { StoredScore } from '../framework/scores';

export const NO_ACTIVITY = { id: 0, activity_name: 'No Activity' };

export interface ActivityScore extends StoredScore {
  /** 0 for no activity. */
  project_id: number;
  score?: number;
  /** The key of the photo of the work. */
  fa_proof?: string;
}

export const isActivity = ({ project_id }: Pick<ActivityScore, 'project_id'>) => Number(project_id) !== 0;

const STATES = [
  { status: 'not recorded', status_of_assessed: 'not recorded', color_class: 'assess-status-red' },
  { status: 'partial', status_of_assessed: 'Partial', color_class: 'partial' },
  { status: 'recorded', status_of_assessed: 'Assessed', color_class: 'assess-status-green' },
];

/** What a pupil's scores say: two activities are a full record. Without any the pupil counts as done too. */
export const recordedWith = (scores: readonly ActivityScore[]) => ({
  ...STATES[Math.min(scores.filter(isActivity).length, 2)],
  isAssessed: true,
  isSkipped: false,
  skippedReason: '',
});

/** A pupil of the school's list as the class list shows it. */
export function withActivities(pupil: ClassPupil, assess_id: Code, known: KnownResult | undefined): ClassPupil {
  if (!known) return { ...pupil, ...NOT_DONE, assess_id };
  const scores = listOf<ActivityScore>(known['scores']);
  const skipped = known.status === 'assessed' ? undefined : stateOf(known.status);
  return {
    ...pupil,
    assess_id,
    scores,
    ...recordedWith(scores),
    ...(skipped && { ...skipped, status: known.status }),
    skippedReason: known['skippedReason'] ?? '',
  };
}
