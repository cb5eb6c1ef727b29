import { inject, Injectable } from '@angular/core';
import type { AttendanceMark } from '../api/attendance';
import { Code, ResponseEnvelope } from '../http/envelope';
import { GraphqlService } from '../http/graphql.service';
import { UserSessionService } from '../session/user-session.service';
import { GraphqlEndpoint } from '../settings/app-environment';

/** An index of the store that is read by group and day. */
export interface MarkIndex {
  endpoint: GraphqlEndpoint;
  query: string;
  fields: string;
  /** The store gives no more marks than this. */
  first: number;
  /** Where it isn't that of the login. */
  school?: Code;
}

export const MARK_FIELDS = 'ATT_EPK ATT_ESK CLASS EDate EUser LAT LOG PRST_ABST SECTION UDISE_CODE ATT_EPK1';

/** The store tells no more of the day's marks of a class: a large one may have others. */
export const MOST_MARKS = 300;

const DAY_MARKS: MarkIndex = {
  endpoint: 'endpoint9',
  query: 'queryEATTENDANCESByattendancedetailsidx',
  fields: MARK_FIELDS,
  first: MOST_MARKS,
};

/** The department's store of the day's attendance, of pupils and staff. */
@Injectable({ providedIn: 'root' })
export class AttendanceStoreService {
  private readonly graphql = inject(GraphqlService);
  private readonly session = inject(UserSessionService);

  /**
   * The school's marks of a day for a class, by its id, or for a group of staff, as "TEA". All sections and families of
   * marks come together; a refusal means that there are none. Undefined when the store could not be asked.
   */
  async marks<Mark extends object = AttendanceMark>(
    group: Code,
    day: string,
    index = DAY_MARKS,
  ): Promise<Mark[] | undefined> {
    const answer = await this.ask<Mark>(group, day, index);
    return answer && (answer.dataStatus ? answer.result! : []);
  }

  /** The same as an answer, for who tells of a refusal. */
  async ask<Mark extends object = AttendanceMark>(
    group: Code,
    day: string,
    index = DAY_MARKS,
  ): Promise<ResponseEnvelope<Mark[]> | undefined> {
    const { endpoint, query, fields, first, school = this.session.school() } = index;
    const answer = await this.graphql.ask<Record<string, { items?: Mark[] | null } | null>>(
      endpoint,
      `query MyQuery($ATT_EPK1: String!, $EDate: String!, $first: Int!) {
        ${query}(ATT_EPK1: $ATT_EPK1, EDate: $EDate, first: $first) { items { ${fields} } }
      }`,
      { ATT_EPK1: `SCH#${school}#${group}`, EDate: day, first },
    );
    return answer && { ...answer, result: answer.result?.[query]?.items ?? [] };
  }
}

/** What a mark's key says, as in "RTE#2026-03-05#1#4101000072". */
export function partsOf(mark: Pick<AttendanceMark, 'ATT_ESK'>) {
  const [family, kind, , person] = String(mark.ATT_ESK).split('#');
  return { family, kind, person };
}
