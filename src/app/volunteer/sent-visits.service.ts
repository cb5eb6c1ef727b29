import { inject, Injectable } from '@angular/core';
import { AlertService } from '../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsWithin, sameCode } from '../core/http/envelope';
import { UnansweredService } from '../core/http/unanswered.service';
import { dayText } from '../core/ui/day';

/** What tells a visit from others: it has no id. */
export interface Visit {
  /** As "yyyy-MM-dd". */
  day: string;
  phone?: Code;
  answers: readonly string[];
  /** Their keys in the storage. */
  photos: readonly string[];
}

interface Way<Row> {
  /** The visits that the server has. */
  list: () => Promise<ResponseEnvelope<Row[]> | undefined>;
  read: (row: Row) => Visit;
  post: () => Promise<ResponseEnvelope | undefined>;
}

/** Nothing when the server refuses to tell: only these words mean that there are none. */
export const knownVisits = <Row>(answer: ResponseEnvelope<Row[]> | undefined) =>
  answer?.dataStatus || answer?.message === 'No Data Found' ? answer : undefined;

/** As the server says it of a new visit. */
export const INSERTED = 'Inserted successfully';

/** Sends visits. One that got no answer is looked for on the server before it is sent again. */
@Injectable({ providedIn: 'root' })
export class SentVisitsService {
  private readonly unanswered = inject(UnansweredService);
  private readonly alertService = inject(AlertService);

  /** Who has left a visit that was still being sent may enter it again, with new photos: it is one visit all the same. */
  send<Row>(kind: string, visit: Visit, way: Way<Row>): Promise<ResponseEnvelope | undefined> {
    const record = { ...visit, photos: visit.photos.length };
    return this.unanswered.inTurn(kind, record, () => this.sendNow(kind, visit, way));
  }

  private async sendNow<Row>(kind: string, visit: Visit, { list, read, post }: Way<Row>) {
    const sent = await this.unanswered.sent<Visit>(kind);
    if (sent) {
      const known = knownVisits(await list());
      const hasArrived = known && rowsWithin(known.result).some((row) => isSame(sent, read(row)));
      if (!known && !(await this.isAgain(sent))) return NOT_AGAIN;
      if (hasArrived && (isAnsweredAlike(sent, visit) || !(await this.isAnother(sent)))) {
        await this.unanswered.settled(kind);
        return { dataStatus: true, message: INSERTED };
      }
    }
    return this.unanswered.send(kind, visit, post);
  }

  /** The server doesn't tell which visits it has. */
  private isAgain({ day }: Visit): Promise<boolean> {
    const text =
      `Your visit of ${dayText(day, 'dd/MM/yyyy')} was sent, but no answer came. ` +
      'It may have arrived. Submit it again?';
    return this.alertService.confirm('Submit again?', text, 'Yes', 'No', { backdropDismiss: false });
  }

  /** What has arrived can't be changed. */
  private isAnother({ day }: Visit): Promise<boolean> {
    const text =
      `Your visit of ${dayText(day, 'dd/MM/yyyy')} has arrived with the answers you gave then. ` +
      'Submit these as another visit?';
    return this.alertService.confirm('Submitted already', text, 'Yes', 'No', { backdropDismiss: false });
  }
}

const NOT_AGAIN: ResponseEnvelope = { dataStatus: false, message: 'Not submitted again. Your answers are still here.' };

const same = (some: unknown, others: unknown) => JSON.stringify(some) === JSON.stringify(others);

/** Who answers anew, after the app was closed, takes new photos. */
const isAnsweredAlike = (one: Visit, other: Visit) =>
  one.day === other.day && same(one.answers, other.answers) && one.photos.length === other.photos.length;

/** On one day several volunteers may be visited with the same answers. */
export const isSame = (one: Visit, other: Visit) =>
  isAnsweredAlike(one, other) &&
  same(one.photos, other.photos) &&
  (one.phone && other.phone ? sameCode(one.phone, other.phone) : !!one.photos.length);
