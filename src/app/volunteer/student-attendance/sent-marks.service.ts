import { inject, Injectable } from '@angular/core';
import { CentrePupil } from '../../core/api/volunteer';
import { ResponseEnvelope } from '../../core/http/envelope';
import { GraphqlService } from '../../core/http/graphql.service';
import { SaveTurns } from '../../core/http/save-turns';
import { UnansweredService } from '../../core/http/unanswered.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { CREATE_MARK, CREATE_SUMMARY, Mark, MarkContext, markRecord, summaryRecord } from './centre-marks';

/** What was sent of a pupil first. Until that is certain it may have arrived. */
interface SentMark {
  word: Mark['word'];
  isStored?: boolean;
}

/** Of one day, by pupil: one may be with two volunteers. */
interface SentMarks {
  day: string;
  marks: Record<string, SentMark | undefined>;
}

/** Outlives an expired login, as what got no answer does. */
const MARKS = 'unanswered/centreMarks';

/** The store takes a pupil's mark, and a centre's summary, once a day: it refuses what it has. */
@Injectable({ providedIn: 'root' })
export class SentMarksService {
  private readonly graphql = inject(GraphqlService);
  private readonly unanswered = inject(UnansweredService);
  private readonly store = inject(KeyValueStoreService);
  private readonly turns = inject(SaveTurns);

  /** The marks that the store has by now, in the order of the pupils; undefined where it has none yet. */
  send(
    pupils: readonly CentrePupil[],
    markOf: (pupil: CentrePupil) => Mark,
    context: MarkContext,
  ): Promise<(Mark['word'] | undefined)[]> {
    return this.turns.take(`centreMarks/${context.volunteer}`, async () => {
      const idOf = ({ UniqueId }: CentrePupil) => String(UniqueId);
      const own = Object.fromEntries(pupils.map((pupil) => [idOf(pupil), { word: markOf(pupil).word }]));
      let before: SentMarks['marks'] = {};
      await this.note(context, (known) => {
        before = known;
        return { ...own, ...known };
      });
      const sent = await Promise.all(
        pupils.map((pupil) => this.sendMark(pupil, markOf(pupil), context, before[idOf(pupil)])),
      );
      const now = Object.fromEntries(pupils.map((pupil, index) => [idOf(pupil), sent[index]]));
      await this.note(context, (known) => ({ ...known, ...now }));
      return sent.map((mark) => (mark?.isStored ? mark.word : undefined));
    });
  }

  /** In one step: another centre's marks may arrive meanwhile. */
  private note({ day }: MarkContext, change: (known: SentMarks['marks']) => SentMarks['marks']) {
    return this.store.update<SentMarks>(MARKS, (last) => ({ day, marks: change(last?.day === day ? last.marks : {}) }));
  }

  private async sendMark(pupil: CentrePupil, mark: Mark, context: MarkContext, before?: SentMark) {
    if (before?.isStored) return before;
    const createeattendanceinput = markRecord(pupil, mark, context);
    const answer = await this.graphql.ask('endpoint3', CREATE_MARK, { createeattendanceinput });
    if (answer?.dataStatus) return { word: mark.word, isStored: true };
    if (answer) return before && { ...before, isStored: true };
    return before ?? { word: mark.word };
  }

  async sendSummary(pupils: readonly CentrePupil[], context: MarkContext): Promise<ResponseEnvelope | undefined> {
    const { day, volunteer } = context;
    const kind = `centreSummary/${volunteer}`;
    const wasSent = (await this.unanswered.sent(kind)) === day;
    await this.unanswered.note(kind, day);
    const createeattendmoninput = summaryRecord(pupils, context);
    const answer = await this.graphql.ask('endpoint4', CREATE_SUMMARY, { createeattendmoninput });
    if (wasSent) return answer && { dataStatus: true };
    if (answer && !answer.dataStatus) await this.unanswered.settled(kind);
    return answer;
  }
}
