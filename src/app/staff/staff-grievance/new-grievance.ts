import { inject, Injectable } from '@angular/core';
import type { Grievance, GrievanceAnswer } from '../../core/api/staff';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, rowsOf } from '../../core/http/envelope';
import { SENT_BEFORE, UnansweredService } from '../../core/http/unanswered.service';
import { CHANGED, contentOf, DOCUMENTS, isOpen, SUBMITTED } from './grievance-records';
import { GrievanceService } from './grievance.service';

/** What `UnansweredService` remembers. */
const NEW = 'grievance';
/** Required, and its key is never given twice: by it a grievance is found again. */
const DOCUMENT = DOCUMENTS[0];

/** A grievance that the platform has. */
type StoredGrievance = Pick<Grievance, 'IndexId' | 'GrievanceStatus'> & Partial<Grievance>;

/** What was entered, as the record that takes the place of `stored`. */
type RecordOver = (stored: Partial<Grievance>) => Grievance;

/**
 * Did my grievance arrive? When nobody answered the save of a new one, the next save looks for it on the platform:
 *
 * - It isn't there: it is sent.
 * - It is there as it was entered: nothing is sent.
 * - It is there, and the same form was corrected since: that is written over it, unless the office has taken it up.
 * - It is there, and a form was filled in anew since: the user hears of it, and can save the new one after that.
 */
@Injectable()
export class NewGrievance {
  private readonly grievances = inject(GrievanceService);
  private readonly alertService = inject(AlertService);
  private readonly unanswered = inject(UnansweredService);
  /** This form has sent it, with or without an answer. */
  private wasSent = false;

  async send(record: Grievance, recordOver: RecordOver): Promise<GrievanceAnswer | undefined> {
    const before = await this.unanswered.sent<{ record: Grievance }>(NEW);
    return this.unanswered.add(NEW, record, {
      rows: () => this.grievances.list(),
      id: 'IndexId',
      isSent: (stored, sent) => stored[DOCUMENT] === sent[DOCUMENT],
      post: () => {
        this.wasSent = true;
        return this.grievances.saveStaffGrievance({ records: record });
      },
      correct: async (stored) => {
        if (contentOf(before!.record) === contentOf(record)) return acceptedAs(stored);
        if (this.wasSent) return this.sendOver(stored.IndexId, recordOver);
        await this.unanswered.settled(NEW);
        return SENT_BEFORE;
      },
    });
  }

  /** Writes what was entered over what the platform has, unless the office has taken that up. */
  async sendOver(IndexId: Code, recordOver: RecordOver): Promise<GrievanceAnswer | undefined> {
    const listed = await this.grievances.stored(IndexId);
    if (!listed?.dataStatus) return listed;
    const [stored = { IndexId, GrievanceStatus: SUBMITTED }]: StoredGrievance[] = rowsOf(listed);
    if (!isOpen(stored)) {
      this.alertService.warning(CHANGED, 4000);
      return acceptedAs(stored);
    }
    const answer = await this.grievances.saveStaffGrievance({ records: recordOver(stored) });
    return answer && { ...answer, Grno: answer.Grno ?? stored.GrNo };
  }
}

/** What the platform answers when it takes a grievance. */
const acceptedAs = ({ IndexId, GrNo }: StoredGrievance): GrievanceAnswer => ({
  dataStatus: true,
  IndxID: IndexId,
  Grno: GrNo,
});
