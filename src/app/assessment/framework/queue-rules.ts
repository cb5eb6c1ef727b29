import { QUEUE_KEYS, QueueKey } from '../../core/storage/key-value-store.service';
import { ClassPupil } from './open-class.service';

/** How a queue of results is kept and sent. */
export interface QueueRules {
  /** The record of the opened class whose pupils these results are. */
  record: ClassKey;
  operation:
    | 'saveBaselineAssessmentQueueDetails'
    | 'saveFromativeAssessmentDetails'
    | 'saveFromativeAssessment_A_Details'
    | 'saveColasticAssessment_Details'
    | 'saveSummativeAssessmentQueuDetails'
    | 'summativeManualEtry';
  /** How many rows the menu sends together. */
  batch: number;
  /** What a page that records sends: at most `size` rows, once `from` wait or one of them corrects a stored score. */
  page: { size: number; from: number };
  /**
   * Which results of the same pupil and window a new one takes the place of: those that wait, unless it says otherwise.
   * With "none" only a refused one goes; all are sent, and the last says how the pupil stands.
   */
  replaces?: 'all' | 'none';
  /** The fields that are sent; without them the whole row, marked as being sent unless the queue is left by then. */
  sends?: readonly (keyof ClassPupil)[];
  /** The rows tell their place in the queue. */
  tellsPlace?: boolean;
  /** By what the server's ids of stored scores find their score. */
  scoreId?: 'project_id' | 'attribute_id';
  /** Uploads a batch that the server did not accept. Without it the rows wait for the next time. */
  upload?: Upload;
  /** The same for a batch that a page sends, where it differs. */
  pageUpload?: Upload;
  /** Rows leave the queue once they are sent. */
  leaves?: boolean;
  /** The menu sends it without a word. */
  quiet?: boolean;
}

type Upload = 'saveFormativeJson' | 'saveSummativeJson';

/** The records by which a class selection hands a class to the pages that assess it. */
export type ClassKey =
  | 'Baselineassessment'
  | 'Formativeassessmenta'
  | 'Formativeassessmenta_A'
  | 'Colasticassessment'
  | 'Summativeassessmenta';

const STATE = ['user_id', 'assess_id', 'isAssessed', 'isSkipped'] as const;
const TEACHER = ['skippedReason', 'academic_id', 'teacher_id', 'status_of_assessed'] as const;

export const QUEUES: Record<QueueKey, QueueRules> = {
  remainguser: {
    record: 'Baselineassessment',
    operation: 'saveBaselineAssessmentQueueDetails',
    batch: Infinity,
    page: { size: Infinity, from: 4 },
    leaves: true,
  },
  remainguserformative: {
    record: 'Formativeassessmenta',
    operation: 'saveFromativeAssessmentDetails',
    batch: 5,
    page: { size: 5, from: 5 },
    replaces: 'none',
    tellsPlace: true,
    upload: 'saveFormativeJson',
    quiet: true,
  },
  remainguserformative_A: {
    record: 'Formativeassessmenta_A',
    operation: 'saveFromativeAssessment_A_Details',
    batch: 4,
    page: { size: 5, from: 5 },
    replaces: 'all',
    sends: [...STATE, 'scores', ...TEACHER],
    scoreId: 'project_id',
    upload: 'saveSummativeJson',
    pageUpload: 'saveFormativeJson',
  },
  remaingusercolastic: {
    record: 'Colasticassessment',
    operation: 'saveColasticAssessment_Details',
    batch: 4,
    page: { size: 5, from: 5 },
    replaces: 'all',
    sends: [...STATE, 'score', 'scores', ...TEACHER],
    scoreId: 'attribute_id',
    upload: 'saveSummativeJson',
    pageUpload: 'saveFormativeJson',
  },
  remaingusersummative: {
    record: 'Summativeassessmenta',
    operation: 'saveSummativeAssessmentQueuDetails',
    batch: 4,
    page: { size: 5, from: 5 },
    replaces: 'none',
    upload: 'saveSummativeJson',
  },
  remaingusersummative_manual: {
    record: 'Summativeassessmenta',
    operation: 'summativeManualEtry',
    batch: 4,
    page: { size: 5, from: 1 },
    upload: 'saveSummativeJson',
  },
};

/** Where results of the class wait, and those that were sent are kept. */
export const queuesOf = (record: ClassKey) => QUEUE_KEYS.filter((key) => QUEUES[key].record === record);
