import { Activity } from '../../core/api/assessment';
import { Code, sameCode } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { AssessmentWindow, StoredScore } from '../framework/answers';
import { Recorded, recordedAs } from './recorded';

/** A pupil is scored in so many activities. */
export const MOST = 2;

export interface ActivityScore extends StoredScore {
  /** 0 is no activity. */
  project_id: number;
  /** 1 to 10, or 0 for none. */
  score: number;
  /** The key of the photo of the work. */
  fa_proof?: string;
  idx_id: Code;
}

export const activityScore = ({ project_id, score, fa_proof, idx_id }: StoredScore): ActivityScore => ({
  project_id: Number(project_id) || 0,
  score: Number(score) || 0,
  fa_proof: fa_proof || undefined,
  idx_id: idx_id ?? '',
});

/** The activities of the window's class, subject and term. */
export const activitiesOf = (activities: readonly Activity[], window: AssessmentWindow | undefined): PickerOption[] => [
  { value: 0, label: 'No Activity' },
  ...activities
    .filter(
      (row) =>
        sameCode(row.class, window?.class) &&
        sameCode(row.subject_id, window?.subject) &&
        sameCode(row.term_id, window?.term),
    )
    .map(({ id, activity_name }) => ({ value: Number(id), label: activity_name })),
];

export const isActivity = (score: StoredScore) => !!Number(score.project_id);

/** Two activities are a full record. */
export function recordOf(scores: readonly StoredScore[]): Recorded {
  const count = scores.filter(isActivity).length;
  return count >= MOST ? 'recorded' : count ? 'partial' : 'not recorded';
}

const WORDS: Record<Recorded, string> = { recorded: 'Assessed', partial: 'Partial', 'not recorded': 'not recorded' };

/** What the scores given now make of their pupil. */
export function scoredWith(scores: readonly ActivityScore[]) {
  const status = recordOf(scores);
  return {
    ...recordedAs(status),
    status_of_assessed: WORDS[status],
    scores: scores.map((score) => (isActivity(score) ? score : emptied(score))),
  };
}

/** Takes the place of a stored score: its id and photo stay. */
export const emptied = (score: ActivityScore): ActivityScore => ({ ...score, project_id: 0, score: 0 });
