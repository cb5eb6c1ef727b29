import { Component, computed, inject, input, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { withQuery } from '../../core/http/address';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { countOf, sumOf } from '../common/books';
import { ChoosingPage } from '../common/class-page';
import { ClassSection, dashboardOf } from '../common/class-shelf.service';
import { CountComponent } from '../common/count.component';
import { bucketLine, BucketLine, byTitle, isNumber, oncePerBook, withQuantities } from './bucket-lines';
import { ClassStrengthService } from './class-strength.service';

interface Opened {
  strength?: number;
  /** What the class has already; then nothing can be changed here. */
  bucket?: Row[];
  total: Code;
  books: Row[];
}

/** The class's bucket of books, as many as it has pupils; or, in top-up mode, the books that it still lacks. */
@Component({
  selector: 'app-create-bucket',
  imports: [UI, CountComponent],
  templateUrl: './create-bucket.page.html',
  styleUrl: './create-bucket.page.css',
})
export default class CreateBucketPage extends ChoosingPage {
  private readonly ulorService = inject(UlorService);
  private readonly strengths = inject(ClassStrengthService);
  private readonly session = inject(UserSessionService);

  readonly page = input<string>();
  readonly empty = input<string>();
  protected readonly isTopUp = computed(() => sameCode(this.page(), 1));
  /** The page that sent the user, or the class's library. */
  protected override readonly backTo = computed(() =>
    this.isTopUp() ? withQuery('/tabs/school/library-studentlist', { ...this.section() }) : dashboardOf(this.section()),
  );

  protected readonly strength = signal<number | undefined>(undefined);
  protected readonly bucket = signal<readonly Row[] | undefined>(undefined);
  protected readonly total = signal(0);
  protected readonly lines = signal<readonly BucketLine[]>([]);
  private readonly typed = signal<ReadonlyMap<string, number>>(new Map());
  protected readonly typedTotal = computed(() => [...this.typed().values()].reduce((sum, count) => sum + count, 0));
  private readonly addedLines = signal<readonly BucketLine[]>([]);
  protected readonly isUnsaved = computed(() => !!this.typedTotal() || !!this.addedLines().length);
  protected readonly added = computed(() => oncePerBook(this.addedLines()));
  protected readonly isAddedShown = signal(false);
  /** What the class has, or is to get; saved lines name the title otherwise. */
  protected readonly chosen = computed<readonly Row[]>(() =>
    this.isAddedShown() ? this.added() : (this.bucket() ?? []).map((line) => ({ ...line, BkNam: line['BkNme'] })),
  );
  protected readonly toList = () => this.isAddedShown.set(false);

  protected readonly sumOf = sumOf;
  protected readonly isNumber = isNumber;
  private books: Row[] = [];
  private counter = 1;
  /** How many copies the class had before a save that nobody answered. */
  private unanswered?: number;

  protected readonly saved = new SavedRecord<ClassSection, Opened>(
    (section) => this.read(section),
    ({ strength, bucket, total, books }) => {
      this.strength.set(strength);
      this.bucket.set(bucket);
      this.total.set(countOf(total));
      this.show(books);
    },
  );

  protected open() {
    this.counter = 1;
    this.unanswered = undefined;
    this.typed.set(new Map());
    this.addedLines.set([]);
    this.isAddedShown.set(false);
    return this.saved.read(this.section());
  }

  private async read(section: ClassSection): Promise<Opened | undefined> {
    const [strength, bucket] = await Promise.all([
      this.strengths.of(section),
      this.isTopUp() ? { dataStatus: false } : this.readBucket(section),
    ]);
    if (!bucket || strength === undefined) return undefined;
    if (bucket.dataStatus) return { strength, bucket: rowsOf(bucket), total: 0, books: [] };
    const answer = await this.readBooks(section, 1);
    return answer && { strength, total: answer.total, books: answer.books };
  }

  private readBucket({ SchlD, ClsID, Sectn }: ClassSection) {
    return this.ulorService.getSavedBookBucket(SchlD, ClsID, Sectn);
  }

  private async readBooks({ SchlD, ClsID }: ClassSection, counter: number) {
    const answer = await this.ulorService.getClassLibraryBookList(ClsID, counter, SchlD);
    const { TtlBks = 0, data = [] } = (answer?.dataStatus && answer.result) || {};
    return answer && { total: TtlBks as Code, books: data as Row[] };
  }

  private show(books: readonly Row[]) {
    this.books = byTitle(books);
    this.search('');
  }

  /** Within the books loaded last; the lines come without their quantities. */
  protected search(text: string) {
    const term = text.trim().toLowerCase();
    const { SchlD: SchlId, ClsID: Cls, Sectn: Sec } = this.section();
    const owner = { SchlId, TchId: this.session.ulor_username(), Cls, Sec };
    const found = this.books.filter((book) => String(book['BkName']).toLowerCase().includes(term));
    this.lines.set(found.map((book) => bucketLine(book, owner)));
  }

  /** Past the last books the first ones come again. */
  protected readonly loadMore = async () => {
    const section = this.section();
    this.counter += 1;
    let answer = await this.readBooks(section, this.counter);
    if (!answer?.books.length) answer = await this.readBooks(section, 1);
    if (!answer?.books.length || section !== this.section()) return;
    this.total.set(countOf(answer.total));
    this.show(answer.books);
  };

  protected readonly take = (typed: string, line: BucketLine): string => {
    const isTooMany = Number(typed) > countOf(line.BkCpy);
    if (isTooMany) this.alertService.error('Book quantity not greater than book copies');
    const BkQty = isTooMany ? '' : typed;
    this.lines.update((lines) => lines.map((other) => (other.BkId === line.BkId ? { ...other, BkQty } : other)));
    this.typed.update((quantities) => withQuantities(quantities, this.lines(), line.BkId));
    return BkQty;
  };

  protected add() {
    const lines = this.lines().filter(({ BkQty }) => BkQty && isNumber(BkQty));
    this.addedLines.update((added) => [...added, ...lines]);
    this.alertService.success('Books Added Successfully');
  }

  protected readonly reset = async () => {
    this.addedLines.set([]);
    this.isAddedShown.set(false);
    this.counter = 1;
    const answer = await this.readBooks(this.section(), 1);
    if (answer?.books.length) this.show(answer.books);
  };

  protected readonly save = async () => {
    const section = this.section();
    const records = this.added();
    const copies = sumOf(records, 'BkQty');
    const wanted = this.isTopUp() ? countOf(this.empty()) : this.strength();
    if (!copies || copies !== wanted) {
      const text = this.isTopUp() ? 'Invalid Book Count' : 'Student strength not matched to book count';
      return this.alertService.error(text);
    }

    const stored = await this.readBucket(section);
    if (!stored) return this.alertService.refused(stored);
    if (!this.isTopUp() && stored.dataStatus) {
      this.alertService.warning('The bucket of this class has been saved already', 4000);
      this.isAddedShown.set(false);
      return this.saved.again();
    }
    const before = sumOf(rowsOf(stored), 'BkQty');
    const hasArrived = this.unanswered !== undefined && before >= this.unanswered + copies;
    const answer = hasArrived
      ? { dataStatus: true, message: 'Saved successfully' }
      : await this.ulorService.saveBucketCreation({ records });
    this.unanswered = answer ? undefined : before;
    if (this.alertService.outcome(answer)) await this.leaveFor(this.backTo());
  };
}
