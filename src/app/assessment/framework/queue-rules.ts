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
  /** A new result takes the place of a sent one too, not only of one that waits. */
  replacesSent?: boolean;
  /** The fields that are sent; without them the whole row, marked as being sent unless the queue is left by then. */
  sends?: readonly string[];
  /** The rows tell their place in the queue. */
  tellsPlace?: boolean;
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
    leaves: true,
  },
  remainguserformative: {
    operation: 'saveFromativeAssessmentDetails',
    batch: 5,
    tellsPlace: true,
    upload: 'saveFormativeJson',
  },
  remainguserformative_A: {
    operation: 'saveFromativeAssessment_A_Details',
    batch: 4,
    replacesSent: true,
    sends: SUBMISSION,
    scoreId: 'project_id',
    upload: 'saveSummativeJson',
  },
  remaingusercolastic: {
    operation: 'saveColasticAssessment_Details',
    batch: 4,
    replacesSent: true,
    sends: [...SUBMISSION, 'score'],
    scoreId: 'attribute_id',
    upload: 'saveSummativeJson',
  },
  remaingusersummative: {
    operation: 'saveSummativeAssessmentQueuDetails',
    batch: 4,
    upload: 'saveSummativeJson',
  },
  remaingusersummative_manual: {
    operation: 'summativeManualEtry',
    batch: 4,
    upload: 'saveSummativeJson',
  },
};
