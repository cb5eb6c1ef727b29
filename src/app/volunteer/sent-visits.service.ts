import { inject, Injectable } from '@angular/core';
import { Code, ResponseEnvelope, Row, sameCode } from '../core/http/envelope';
import { UnansweredService } from '../core/http/unanswered.service';

/** What tells a visit from others: it has no id. */
export interface Visit {
  /** As "yyyy-MM-dd". */
  day: string;
  phone?: Code;
  answers: readonly string[];
  /** Their keys in the storage. */
  photos: readonly string[];
}

interface Way {
  /** The visits that the server has. */
  list: () => Promise<ResponseEnvelope | undefined>;
  read: (row: Row) => Visit;
  post: () => Promise<ResponseEnvelope | undefined>;
}

/** As the server says it of a new visit. */
export const INSERTED = 'Inserted successfully';

/** Sends visits. One that got no answer is looked for on the server before it is sent again. */
@Injectable({ providedIn: 'root' })
export class SentVisitsService {
  private readonly unanswered = inject(UnansweredService);

  /** Nobody's answer also when it can't be known whether the visit has arrived. */
  async send(kind: string, visit: Visit, { list, read, post }: Way): Promise<ResponseEnvelope | undefined> {
    const sent = await this.unanswered.sent<Visit>(kind);
    if (sent && isAnsweredAlike(sent, visit)) {
      const answer = await list();
      if (!answer) return undefined;
      if ([answer.result ?? []].flat().some((row: Row) => isSame(sent, read(row)))) {
        await this.unanswered.settled(kind);
        return { dataStatus: true, message: INSERTED };
      }
    }
    return this.unanswered.send(kind, visit, post);
  }
}

const same = (some: unknown, others: unknown) => JSON.stringify(some) === JSON.stringify(others);

/** Who answers anew, after the app was closed, takes new photos. */
export const isAnsweredAlike = (one: Visit, other: Visit) =>
  one.day === other.day && same(one.answers, other.answers) && one.photos.length === other.photos.length;

/** On one day several volunteers may be visited with the same answers. */
export const isSame = (one: Visit, other: Visit) =>
  isAnsweredAlike(one, other) &&
  same(one.photos, other.photos) &&
  (one.phone ? sameCode(one.phone, other.phone) : !!one.photos.length);
