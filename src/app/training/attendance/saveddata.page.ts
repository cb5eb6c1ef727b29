import { Component, computed, inject, input, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { ResponseEnvelope, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText, today } from '../../core/ui/day';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { StoredFilesService } from '../stored-files.service';
import { TYPES_FILE } from './attendance';

/** Today's records of a trainer, with the codes to share, or of a participant. */
@Component({
  selector: 'app-saveddata',
  imports: [UI],
  template: `
    <app-page heading="View Saved Details" backTo="/tabs/training-attendance">
      <app-saved [of]="saved">
        <p class="app-note">Date: {{ day() }}</p>
        @for (card of cards(); track $index) {
          <ion-card>
            <dl class="app-facts long">
              <dt>Training Unique Code*</dt>
              <dd class="code">{{ card.code }}</dd>
              @if (isTrainer()) {
                <dd>Share the training unique code with participants to mark their attendance</dd>
              }
              @for (fact of card.facts; track fact[0]) {
                <dt>{{ fact[0] }}</dt>
                <dd>{{ fact[1] }}</dd>
              }
            </dl>
          </ion-card>
        }
        @if (isEmpty()) {
          <p class="app-empty">No Data Found</p>
        }
      </app-saved>
    </app-page>
  `,
  styles: `
    dl {
      padding-top: 16px;
    }
    .code {
      font-size: 1.75rem;
      font-weight: 700;
      letter-spacing: 0.08em;
    }
  `,
})
export default class SaveddataPage {
  private readonly ulorService = inject(UlorService);
  private readonly files = inject(StoredFilesService);
  private readonly user = inject(UserSessionService).ulor_username();

  /** 1 for a trainer's records. */
  readonly page = input<string>();
  protected readonly isTrainer = computed(() => sameCode(this.page(), 1));

  protected readonly day = signal('');
  protected readonly isEmpty = signal(false);
  protected readonly cards = signal<{ code: string; facts: [string, string][] }[]>([]);
  protected readonly saved = new SavedRecord<void, { types: Row[]; answer: ResponseEnvelope }>(
    async () => {
      const file = await this.files.getJson(TYPES_FILE);
      const answer = file && (await this.read());
      return answer && { types: file['result'] ?? [], answer };
    },
    ({ types, answer }) => this.show(types, answer),
  );

  readonly ionViewWillEnter = onOpened(this.page, () => {
    this.day.set(today('dd-MM-yyyy'));
    return this.saved.read();
  });

  private read() {
    return this.isTrainer()
      ? this.ulorService.getTrainnerData(this.user, today())
      : this.ulorService.getTrainingData(this.user);
  }

  private show(types: readonly Row[], answer: ResponseEnvelope) {
    const typeOf = (row: Row) => types.find(({ IndexId }) => sameCode(IndexId, row['TrainiType']))?.['TranNme'];
    const rows = rowsOf(answer).filter(
      (row) => this.isTrainer() || dayText(row['TrainiDate'], 'yyyy-MM-dd') === today(),
    );
    this.isEmpty.set(!answer.dataStatus);
    this.cards.set(
      rows.map((row) => ({
        code: row['TrainiCode'],
        facts: [
          ['UDISE code of training location', row['TrainiVenue']],
          ['Training Type', (this.isTrainer() ? typeOf(row) : row['TrNme']) ?? ''],
          ['Start Time', dayText(row['TrainiStartTime'], 'hh:mm a')],
          ['End Time', dayText(row['TrainiEndTime'], 'hh:mm a')],
        ],
      })),
    );
  }
}
