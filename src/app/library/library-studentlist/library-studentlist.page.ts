import { Component, computed, inject, signal } from '@angular/core';
import type { AssignmentRow, BucketBookRow, SavedAssignmentRow } from '../../core/api/library';
import { AwsService } from '../../core/api/aws.service';
import { UlorService } from '../../core/api/ulor.service';
import { withQuery } from '../../core/http/address';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { onLateSave } from '../../core/ui/on-late-save';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { genderOf } from '../../core/school/boys-first';
import { ClassPage } from '../common/class-page';
import { ClassSection } from '../common/class-shelf.service';
import { GenderIconComponent } from '../common/gender-icon.component';
import { ReasonService } from '../common/reason.service';
import { assignmentRecord, bucketOf, firstRows, printOf, savedRows, shuffledRows } from './book-rotation';

/** Without a `result` before the first assignment. */
interface Opened extends ResponseEnvelope<SavedAssignmentRow[]> {
  bucket: BucketBookRow[];
  pupils: Row[];
}

/** Gives every pupil of a class a book out of the class's bucket, each time one that they have not had. */
@Component({
  selector: 'app-library-studentlist',
  imports: [UI, GenderIconComponent],
  templateUrl: './library-studentlist.page.html',
  styleUrl: './library-studentlist.page.css',
})
export default class LibraryStudentlistPage extends ClassPage {
  private readonly ulorService = inject(UlorService);
  private readonly awsService = inject(AwsService);
  private readonly session = inject(UserSessionService);
  private readonly reasons = inject(ReasonService);

  protected readonly backTo = computed(() => withQuery('/library-tabs/library-dashboard', { ...this.section() }));

  private readonly opened = signal<Opened>({ dataStatus: false, bucket: [], pupils: [] });
  protected readonly rows = signal<readonly AssignmentRow[]>([]);
  protected readonly isFirst = computed(() => !this.opened().result);
  protected readonly isShuffled = signal(false);
  /** The books that the teacher gave out, by pupil. */
  private readonly chosen = new Map<string, Code>();
  protected readonly isSubmitted = signal(false);
  protected readonly options = computed(() =>
    this.opened().bucket.map(({ BkId, BkNme }) => ({ value: BkId, label: String(BkNme) })),
  );

  protected readonly saved = new EditedRecord<ClassSection, Opened>({
    name: (section) => `assignment ${JSON.stringify(section)}`,
    ask: (section) => this.read(section),
    value: ({ result }) => printOf(result),
    isFinal: ({ result }) => this.isFirst() && !!result, // nobody gets a second first book
    show: (opened) => {
      const { bucket, result, pupils } = opened;
      const user = this.session.ulor_username();
      if (result) this.chosen.clear();
      this.opened.set(opened);
      this.rows.set(result ? savedRows(result, bucket, user) : firstRows(pupils, bucket, user, this.chosen));
      this.isShuffled.set(false);
      this.isSubmitted.set(false);
    },
    overtaken: 'The books of this class have changed meanwhile. This is how they stand now',
  });

  protected readonly isUnsaved = () => this.chosen.size > 0 || (this.isShuffled() && this.saved.isKnown());
  private readonly enter = onOpened(this.section, this.saved.read);

  ionViewWillEnter() {
    this.enter();
    // With the books that were missing: those given out before stay where they are.
    if (this.chosen.size && !this.saved.isKnown()) void this.saved.read(this.section());
  }

  constructor() {
    super();
    onLateSave(() => this.isUnsaved() || this.saved.again());
  }

  private async read({ SchlD, ClsID, Sectn }: ClassSection): Promise<Opened | undefined> {
    const [bucket, saved] = await Promise.all([
      this.ulorService.getSavedBookBucket(SchlD, ClsID, Sectn),
      this.ulorService.getSavedStudentbook(SchlD, ClsID, Sectn),
    ]);
    if (!bucket || !saved) return undefined;
    const books = bucketOf(rowsOf(bucket));
    if (saved.dataStatus) return { ...saved, result: rowsOf(saved), bucket: books, pupils: [] };
    const pupils = await this.awsService.getStudentList(4, SchlD, ClsID, Sectn);
    return pupils && { ...saved, result: undefined, bucket: books, pupils: Array.isArray(pupils) ? pupils : [] };
  }

  protected isGirl = ({ gender }: AssignmentRow) => genderOf(gender) === 'girl';

  protected titleOf({ BookId }: AssignmentRow): string {
    return this.options().find(({ value }) => sameCode(value, BookId))?.label ?? String(BookId);
  }

  protected choose(row: AssignmentRow, BookId: Code) {
    this.chosen.set(String(row.StuId), BookId);
    this.rows.update((rows) => rows.map((other) => (other === row ? { ...row, BookId } : other)));
  }

  protected shuffle() {
    const { result, bucket } = this.opened();
    this.rows.set(shuffledRows(result!, bucket, this.session.ulor_username()));
    this.isShuffled.set(true);
  }

  protected readonly save = async () => {
    this.isSubmitted.set(true);
    const lacking = this.rows().filter(({ BookId }) => !BookId).length;
    if (lacking) return this.addBooks(lacking);

    const records = this.rows().map((row) => assignmentRecord(row, this.opened().bucket.length));
    const sent = printOf(records.map(({ StuId, BookId, BkId }) => ({ StuId, CurBkId: BookId, BkId })));
    const isSaved = await this.saved.replace(sent, async ({ result }) => {
      const hasArrived = !!result && printOf(result) === sent; // by a save whose answer got lost
      const answer = hasArrived ? { dataStatus: true } : await this.ulorService.saveStudentBook({ records });
      return this.alertService.outcome(answer);
    });
    if (!isSaved) return;
    this.chosen.clear();
    await this.leaveFor(this.backTo(), this.saved);
  };

  private async addBooks(empty: number) {
    const isWanted = await this.reasons.confirm({
      header: 'Shelf Creation',
      message: `Need to add books for ${empty} ${empty === 1 ? 'student' : 'students'}`,
      buttons: ['Okay'],
      backdropDismiss: true,
    });
    if (!isWanted) return;
    const queryParams = { page: 1, ...this.section(), empty };
    await this.nav.navigateForward(['/library-tabs/create-bucket'], { queryParams });
    this.saved.forget();
  }
}
