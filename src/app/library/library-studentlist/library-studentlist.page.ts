import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AwsService } from '../../core/api/aws.service';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { withQuery } from '../../core/http/address';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { genderOf } from '../../core/school/boys-first';
import { ClassPage } from '../common/class-page';
import { ClassSection } from '../common/class-shelf.service';
import { GenderIconComponent } from '../common/gender-icon.component';
import { ReasonService } from '../common/reason.service';
import { AssignmentRow, assignmentRecord, bucketOf, firstRows, savedRows, shuffledRows } from './book-rotation';

interface Opened {
  bucket: Row[];
  /** Undefined before the first assignment. */
  saved?: Row[];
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
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly reasons = inject(ReasonService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  protected readonly backTo = computed(() => withQuery('/library-tabs/library-dashboard', { ...this.section() }));

  private readonly opened = signal<Opened>({ bucket: [], pupils: [] });
  protected readonly rows = signal<readonly AssignmentRow[]>([]);
  protected readonly isFirst = computed(() => !this.opened().saved);
  protected readonly isShuffled = signal(false);
  protected readonly isSubmitted = signal(false);
  protected readonly options = computed(() =>
    this.opened().bucket.map(({ BkId, BkNme }) => ({ value: BkId as Code, label: String(BkNme) })),
  );

  protected readonly saved = new SavedRecord<ClassSection, Opened>(
    (section) => this.read(section),
    (opened) => {
      const { bucket, saved, pupils } = opened;
      const user = this.session.ulor_username();
      this.opened.set(opened);
      this.rows.set(saved ? savedRows(saved, bucket, user) : firstRows(pupils, bucket, user));
      this.isShuffled.set(false);
      this.isSubmitted.set(false);
    },
  );

  ionViewWillEnter() {
    return this.saved.read(this.section());
  }

  private async read({ SchlD, ClsID, Sectn }: ClassSection): Promise<Opened | undefined> {
    const [bucket, saved] = await Promise.all([
      this.ulorService.getSavedBookBucket(SchlD, ClsID, Sectn),
      this.ulorService.getSavedStudentbook(SchlD, ClsID, Sectn),
    ]);
    if (!bucket || !saved) return undefined;
    const books = bucketOf(rowsOf(bucket));
    if (saved.dataStatus) return { bucket: books, saved: rowsOf(saved), pupils: [] };
    const pupils = await this.awsService.getStudentList(4, SchlD, ClsID, Sectn);
    return pupils && { bucket: books, pupils: Array.isArray(pupils) ? pupils : [] };
  }

  protected isGirl = ({ gender }: AssignmentRow) => genderOf(gender) === 'girl';

  protected titleOf({ BookId }: AssignmentRow): string {
    return this.options().find(({ value }) => sameCode(value, BookId))?.label ?? String(BookId);
  }

  protected choose(row: AssignmentRow, BookId: Code) {
    this.rows.update((rows) => rows.map((other) => (other === row ? { ...row, BookId } : other)));
  }

  protected shuffle() {
    const { saved, bucket } = this.opened();
    this.rows.set(shuffledRows(saved!, bucket, this.session.ulor_username()));
    this.isShuffled.set(true);
  }

  protected readonly save = async () => {
    const section = this.section();
    this.isSubmitted.set(true);
    const lacking = this.rows().filter(({ BookId }) => !BookId).length;
    if (lacking) return this.addBooks(lacking);

    // Another phone may have given out the books meanwhile, or a save of this one whose answer got lost.
    const stored = await this.saved.stored();
    if (stored && JSON.stringify(stored.saved) !== JSON.stringify(this.opened().saved)) {
      this.alertService.warning('The books of this class have changed meanwhile. This is how they stand now', 4000);
      return this.saved.again();
    }
    const records = this.rows().map((row) => assignmentRecord(row, this.opened().bucket.length));
    const answer = stored && (await this.ulorService.saveStudentBook({ records }));
    if (this.alertService.outcome(answer) && this.isInView()) {
      await this.nav.navigateBack(withQuery('/library-tabs/library-dashboard', { ...section }));
    }
  };

  private async addBooks(empty: number) {
    const isWanted = await this.reasons.confirm({
      header: 'Shelf Creation',
      message: `Need to add books for ${empty} ${empty === 1 ? 'student' : 'students'}`,
      buttons: ['Okay'],
      backdropDismiss: true,
    });
    const queryParams = { page: 1, ...this.section(), empty };
    if (isWanted) await this.nav.navigateForward(['/library-tabs/create-bucket'], { queryParams });
  }
}
