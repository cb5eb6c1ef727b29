import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { CentreQuestion } from '../../core/api/volunteer';
import { rowsOf } from '../../core/http/envelope';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { QUESTION_GROUP } from './centre-visit';

/** Where the questions are kept until the next login. */
const KEPT = 'HvbCenterVolunteer';

/** What is asked at every centre. */
@Injectable({ providedIn: 'root' })
export class CentreQuestionsService {
  private readonly ulorService = inject(UlorService);
  private readonly store = inject(KeyValueStoreService);

  async read(): Promise<readonly CentreQuestion[] | undefined> {
    const kept = await this.store.getData<CentreQuestion[]>(KEPT);
    if (kept?.length) return kept;
    const answer = await this.ulorService.HvbCenterVolunJson(QUESTION_GROUP);
    const questions = rowsOf(answer);
    if (questions.length) this.store.insertData_Replace(KEPT, questions);
    return answer && questions;
  }
}
