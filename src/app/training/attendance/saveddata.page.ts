import { Component, computed, inject, input, signal } from '@angular/core';
import type { AttendedTraining, TrainerSession, TrainingType } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { KeptList } from '../../core/http/kept-list';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText, today } from '../../core/ui/day';
import { onLateSave } from '../../core/ui/on-late-save';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { StoredFilesService } from '../stored-files.service';
import { TYPES_FILE } from './attendance';

/** Of a trainer it has the type's code, of a participant its name. */
type SavedSession = AttendedTraining & Partial<Pick<TrainerSession, 'TrainiType'>>;

/** Nothing is asked without the file of the types. */
interface Read {
  types?: readonly TrainingType[];
  answer?: ResponseEnvelope<SavedSession[]>;
}

/** Today's records of a trainer, with the codes to share, or of a participant. */
@Component({
  selector: 'app-saveddata',
  imports: [UI],
  template: `
    <app-page
      heading="View Saved Details"
      backTo="/tabs/training-attendance"
      [ofDay]="day()"
      (newDay)="ionViewWillEnter()"
    >
      <p class="app-note">Date: {{ dayText(day()) }}</p>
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
      } @empty {
        <app-saved [of]="saved.record">
          @if (isEmpty()) {
            <p class="app-empty">No Data Found</p>
          }
        </app-saved>
      }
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

  protected readonly day = signal(today());
  protected readonly dayText = dayText;
  protected readonly isEmpty = signal(false);
  private readonly types = signal<readonly TrainingType[]>([]);
  protected readonly saved = new KeptList<[page: string | undefined, day: string], Read, SavedSession>(
    async () => {
      const file = await this.files.getJson(TYPES_FILE);
      if (!file?.['result']) return file && {};
      const answer = await this.read();
      return answer && { types: file['result'], answer };
    },
    ({ types = [], answer }) => {
      this.types.set(types);
      this.isEmpty.set(!!answer && !answer.dataStatus);
      return rowsOf(answer).filter((row) => this.isTrainer() || dayText(row.TrainiDate, 'yyyy-MM-dd') === today());
    },
  );
  protected readonly cards = computed(() => this.saved.rows().map((row) => this.cardOf(row)));

  readonly ionViewWillEnter = onOpened(this.page, (page) => {
    this.day.set(today());
    return this.saved.read(page, today());
  });

  constructor() {
    onLateSave(() => this.saved.record.again());
  }

  private read(): Promise<ResponseEnvelope<SavedSession[]> | undefined> {
    return this.isTrainer()
      ? this.ulorService.getTrainnerData(this.user, today())
      : this.ulorService.getTrainingData(this.user);
  }

  private cardOf(row: SavedSession) {
    const type = this.types().find(({ IndexId }) => sameCode(IndexId, row.TrainiType))?.TranNme;
    const facts: [string, Code][] = [
      ['UDISE code of training location', row.TrainiVenue],
      ['Training Type', this.isTrainer() ? type : row.TrNme],
      ['Start Time', dayText(row.TrainiStartTime, 'hh:mm a')],
      ['End Time', dayText(row.TrainiEndTime, 'hh:mm a')],
    ];
    return { code: row.TrainiCode, facts };
  }
}
