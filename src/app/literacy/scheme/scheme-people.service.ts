import { inject, Injectable } from '@angular/core';
import { LiteracyLearnerRecord, LiteracyVolunteerRecord } from '../../core/api/literacy';
import { UlorService } from '../../core/api/ulor.service';
import { ResponseEnvelope, Row, rowsOf } from '../../core/http/envelope';
import { Field } from '../../core/questions/record-form';
import { People } from '../common/people.service';
import { LEARNER_QUESTIONS } from './learner-questions';
import { VOLUNTEER_QUESTIONS } from './volunteer-questions';

export type Kind = 1 | 2;
export const LEARNER = 1;
export const VOLUNTEER = 2;

/** The scheme's people by their kind. */
@Injectable({ providedIn: 'root' })
export class SchemePeopleService {
  private readonly ulorService = inject(UlorService);

  readonly list: Record<Kind, (schoolId: any) => Promise<ResponseEnvelope | undefined>> = {
    [LEARNER]: (schoolId) => this.ulorService.learnerGet(schoolId),
    [VOLUNTEER]: (schoolId) => this.ulorService.volunteersGet(schoolId),
  };

  readonly questions: Record<Kind, readonly Field[]> = {
    [LEARNER]: LEARNER_QUESTIONS,
    [VOLUNTEER]: VOLUNTEER_QUESTIONS,
  };

  readonly people: Record<Kind, People> = {
    [LEARNER]: { ...this.saving(LEARNER), name: 'LearnerName', phone: 'ContactNumber' },
    [VOLUNTEER]: { ...this.saving(VOLUNTEER), name: 'VlntrName', phone: 'MblNumber' },
  };

  private saving(kind: Kind) {
    return {
      key: `literacy/${kind}`,
      id: 'IndexId',
      school: 'SchoolId',
      age: 'Dob',
      listed: async ({ SchoolId }: Row) => {
        const answer = await this.list[kind](SchoolId);
        return answer && rowsOf(answer);
      },
      post: (record: Row) =>
        this.ulorService.learnersSave(kind, { records: record as LiteracyLearnerRecord | LiteracyVolunteerRecord }),
    };
  }
}
