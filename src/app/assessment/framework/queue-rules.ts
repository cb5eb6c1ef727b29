import { QueueKey } from '../../core/storage/key-value-store.service';

/** How a queue of results is kept and sent. */
export interface QueueRules {
  operation:
    | 'saveBaselineAssessmentQueueDetails'
    | 'saveFromativeAssessmentDetails'
    | 'saveFromativeAssessment_A_Details'
    | 'saveColasticAssessment_Details'
    | 'saveSummativeAssessmentQueuDetails'
    | 'summativeManualEtry';
  /** How many rows go out together. */
  batch: number;
  /** A new result takes the place of the one that waits for the same pupil and window. */
  replaces: boolean;
  /** The fields that are sent; without them the whole row. */
  sends?: readonly string[];
  /** Whole rows that tell their place in the queue. */
  marked?: boolean;
  /** Rows that the server names in `failures` leave the queue. */
  dropsFailures: boolean;
  /** By what the server's ids of stored scores find their score. */
  scoreId?: 'project_id' | 'attribute_id';
  /** Uploads a batch that the server did not accept. Without it the rows wait for the next time. */
  upload?: 'saveFormativeJson' | 'saveSummativeJson';
  /** Rows leave the queue once they are sent. */
  leaves?: boolean;
}

const SUBMISSION = [
  'user_id',
  'assess_id',
  'isAssessed',
  'isSkipped',
  'scores',
  'skippedReason',
  'academic_id',
  'teacher_id',
  'status_of_assessed',
] as const;

export const QUEUES: Record<QueueKey, QueueRules> = {
  remainguser: {
    operation: 'saveBaselineAssessmentQueueDetails',
    batch: Infinity,
    replaces: true,
    dropsFailures: false,
    leaves: true,
  },
  remainguserformative: {
    operation: 'saveFromativeAssessmentDetails',
    batch: 5,
    replaces: false,
    marked: true,
    dropsFailures: true,
    upload: 'saveFormativeJson',
  },
  remainguserformative_A: {
    operation: 'saveFromativeAssessment_A_Details',
    batch: 4,
    replaces: true,
    sends: SUBMISSION,
    dropsFailures: true,
    scoreId: 'project_id',
    upload: 'saveSummativeJson',
  },
  remaingusercolastic: {
    operation: 'saveColasticAssessment_Details',
    batch: 4,
    replaces: true,
    sends: SUBMISSION,
    dropsFailures: true,
    scoreId: 'attribute_id',
    upload: 'saveSummativeJson',
  },
  remaingusersummative: {
    operation: 'saveSummativeAssessmentQueuDetails',
    batch: 4,
    replaces: false,
    dropsFailures: false,
    upload: 'saveSummativeJson',
  },
  remaingusersummative_manual: {
    operation: 'summativeManualEtry',
    batch: 4,
    replaces: false,
    dropsFailures: false,
    upload: 'saveSummativeJson',
  },
};
