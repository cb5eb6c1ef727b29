import { inject, Injectable } from '@angular/core';
import type { CampaignBook, CampaignMessage } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { JsonService } from '../../core/school/json.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';

const MESSAGE = 'LumeroDraskelMessage';
const BOOKS = 'LumeroDraskel';
/** The class whose books are kept. */
const BOOKS_CLASS = 'LumeroDraskelClass';

/** The reading campaign's lists that the device keeps. What is fetched anew takes their place once it has arrived. */
@Injectable({ providedIn: 'root' })
export class CampaignListsService {
  private readonly ulorService = inject(UlorService);
  private readonly jsonService = inject(JsonService);
  private readonly kept = inject(KeyValueStoreService);

  /** The department's note to all, with the reasons why a pupil takes no part. */
  async message(): Promise<CampaignMessage | undefined> {
    return (await this.kept.getData<CampaignMessage>(MESSAGE)) ?? this.fetchMessage();
  }

  async fetchMessage(): Promise<CampaignMessage | undefined> {
    const file = await this.jsonService.LumeroDraskelMessage();
    if (file) await this.kept.set(MESSAGE, file);
    return file === null ? {} : file;
  }

  /** The campaign's books for a class. */
  async books(classId: Code): Promise<ResponseEnvelope<CampaignBook[]> | undefined> {
    const [books, keptFor] = await Promise.all([
      this.kept.getData<CampaignBook[]>(BOOKS),
      this.kept.getData<Code>(BOOKS_CLASS),
    ]);
    return books && sameCode(keptFor, classId) ? { dataStatus: true, result: books } : this.fetchBooks(classId);
  }

  async fetchBooks(classId: Code): Promise<ResponseEnvelope<CampaignBook[]> | undefined> {
    const answer = await this.ulorService.ClassWiseBookListShow({ class_id: classId });
    if (!answer?.dataStatus) return answer;
    await this.kept.removeKey(BOOKS_CLASS); // whenever the app ends, the books are never taken for another class's
    await this.kept.set(BOOKS, rowsOf(answer));
    await this.kept.set(BOOKS_CLASS, classId);
    return answer;
  }
}
