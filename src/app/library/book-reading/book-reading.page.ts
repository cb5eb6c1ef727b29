import { Component, computed, inject, input, linkedSignal, OnInit, signal, viewChild } from '@angular/core';
import type { CampaignBook, CampaignMessage, PupilReading, PupilReadingRow } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { DialogComponent } from '../../core/ui/dialog.component';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { CampaignListsService } from '../campaign/campaign-lists.service';
import { isWithBooks, LONG_ABSENT, NOT_APPLICABLE, READING_LEVELS } from '../campaign/reading-levels';
import { CountComponent } from '../common/count.component';
import { SectionReadingsService } from '../campaign/section-readings.service';
import {
  BookLine,
  booksOfLevel,
  isSameReading,
  largestCount,
  OTHER_REASON,
  problemOf,
  Reading,
  recordOf,
  savedReading,
  textsOf,
  withCheck,
} from './reading-record';

/** A pupil's reading level in a term, with the books read or why there are none. */
@Component({
  selector: 'app-book-reading',
  imports: [UI, CountComponent],
  templateUrl: './book-reading.page.html',
  styleUrl: './book-reading.page.css',
})
export default class BookReadingPage implements OnInit {
  private readonly ulorService = inject(UlorService);
  private readonly readings = inject(SectionReadingsService);
  private readonly lists = inject(CampaignListsService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly dialog = viewChild.required(DialogComponent);

  readonly Term = input<Code>();
  readonly Class = input<Code>();
  readonly Section = input<Code>();
  /** Levels with books can only be saved in a term that has it. */
  readonly Edit = input<Code>();
  /** The pupil with the saved record, as JSON. */
  readonly View = input<string>();
  readonly Student = input<Code>();
  readonly StudName = input<Code>();

  protected readonly heading = computed(() => {
    const teacher = this.session.ulor_username();
    return this.Student() ? `${teacher} ( ${this.Class()} - ${this.Section()} ) - ${this.StudName()}` : `${teacher}`;
  });
  private readonly pupil = linkedSignal<Partial<PupilReadingRow>>(() => JSON.parse(this.View() ?? '{}'));

  protected readonly levels = READING_LEVELS;
  protected readonly level = linkedSignal(() => savedReading(this.pupil()).level);
  protected readonly takesBooks = computed(() => isWithBooks(this.level()));
  protected readonly count = linkedSignal(() => savedReading(this.pupil()).count);
  protected readonly notApplicable = linkedSignal(() => savedReading(this.pupil()).notApplicable);
  protected readonly reason = linkedSignal(() => savedReading(this.pupil()).reason);
  protected readonly asksReason = computed(
    () =>
      this.level() === LONG_ABSENT || (this.level() === NOT_APPLICABLE && sameCode(this.notApplicable(), OTHER_REASON)),
  );
  protected readonly isNotApplicable = computed(() => this.level() === NOT_APPLICABLE);

  /** Undefined while there is no list for the class. */
  protected readonly books = signal<readonly CampaignBook[] | undefined>(undefined);
  protected readonly lines = linkedSignal<BookLine[]>(() =>
    booksOfLevel(this.books() ?? [], this.level(), this.pupil()['book_id']),
  );
  protected readonly reasons = signal<{ label: string; value: Code }[]>([]);

  protected readonly bookList = new SavedRecord<Code, ResponseEnvelope<CampaignBook[]>>(
    (cls) => this.lists.books(cls),
    (answer) => this.books.set(answer.dataStatus ? rowsOf(answer) : undefined),
  );
  protected readonly reasonList = new SavedRecord<void, CampaignMessage>(
    () => this.lists.message(),
    ({ notapplicable }) => this.reasons.set(rowsWithin(notapplicable).map(({ id, label }) => ({ label, value: id }))),
  );

  protected readonly record = new EditedRecord<void, ResponseEnvelope<Partial<PupilReadingRow>>>({
    name: () => `reading ${this.Term()} ${this.Student()}`,
    ask: async () => {
      const answer = await this.readings.read({ Term: this.Term(), Class: this.Class(), Section: this.Section() });
      const result = rowsOf(answer).find(({ id }) => sameCode(id, this.Student()));
      return result && { dataStatus: true, result }; // who was listed is still there: a refusal tells nothing
    },
    value: ({ result = {} }) => textsOf(result),
    show: ({ result = {} }) => this.pupil.set(result),
  });

  ngOnInit() {
    if (!this.Student()) return; // opened by its address
    this.record.know(undefined, { dataStatus: true, result: this.pupil() });
    this.reasonList.read();
    this.bookList.read(this.Class());
  }

  protected readonly refresh = async () => {
    const answer = await this.lists.fetchBooks(this.Class());
    if (answer?.dataStatus) await this.bookList.read(this.Class());
    else this.alertService.refused(answer);
  };

  protected choose(level: number) {
    this.level.set(level);
    if (isWithBooks(level)) this.notApplicable.set(undefined);
  }

  protected readonly enterCount = (entry: string) => {
    const digits = entry.replace(/\D/g, '').replace(/^0+/, ''); // a server tells "05" as 5
    const largest = largestCount(this.books() ?? [], this.level()!);
    const isTooLarge = Number(digits) > largest;
    if (isTooLarge) this.alertService.error(`Maximum count is ${largest}`);
    this.count.set(isTooLarge ? '' : digits);
    return this.count();
  };

  protected check({ id }: BookLine, isChecked: boolean) {
    this.lines.update((lines) => withCheck(lines, id, isChecked));
  }

  private readonly reading = (): Reading => ({
    level: this.level(),
    count: this.count(),
    books: this.lines(),
    notApplicable: this.notApplicable(),
    reason: this.reason(),
  });

  protected readonly isUnsaved = () => {
    const saved = savedReading(this.pupil(), this.books());
    return !isSameReading(recordOf(this.reading()), recordOf(saved));
  };

  protected readonly submit = async () => {
    const problem = problemOf(this.reading(), this.pupil());
    if (problem) {
      this.alertService.error(problem);
      showFirstGap();
      return;
    }
    const record = recordOf(this.reading());
    const isSaved = await this.record.replace(textsOf(record), async ({ result }) =>
      this.alertService.outcome(await this.post(result?.IndxId, record)),
    );
    if (isSaved) await this.dialog().close(record, 'submit');
  };

  private post(id: Code, record: PupilReading) {
    return this.ulorService.LDStudLevelCountStore({
      records: {
        id,
        term: this.Term(),
        school_id: this.session.school_key_id(),
        student_id: this.Student(),
        class_id: this.Class(),
        created_by: this.session.ulor_username(),
        section: this.Section(),
        ...record,
      },
    });
  }
}
