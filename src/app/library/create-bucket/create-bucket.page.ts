import { Component, computed, inject, input, signal } from '@angular/core';
import type { BucketBookRow, BucketBookSave, ClassBook } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { withQuery } from '../../core/http/address';
import { Code, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { inSteps } from '../../core/ui/in-steps';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { countOf, oncePerBook, sumOf } from '../common/books';
import { ClassPage } from '../common/class-page';
import { ClassSection, dashboardOf } from '../common/class-shelf.service';
import { CountComponent } from '../common/count.component';
import { bucketLine, BucketLine, byTitle, isNumber, withQuantities } from './bucket-lines';
import { ClassStrengthService } from './class-strength.service';

interface Opened {
  /** What the class has already. */
  bucket: BucketBookRow[];
  total: Code;
  books: ClassBook[];
}

/** The class's bucket of books, as many as it has pupils; or, in top-up mode, the books that it still lacks. */
@Component({
  selector: 'app-create-bucket',
  imports: [UI, CountComponent],
  templateUrl: './create-bucket.page.html',
  styleUrl: './create-bucket.page.css',
})
export default class CreateBucketPage extends ClassPage {
  private readonly ulorService = inject(UlorService);
  private readonly strengths = inject(ClassStrengthService);
  private readonly session = inject(UserSessionService);
  private readonly turns = inject(SaveTurns);

  readonly page = input<string>();
  readonly empty = input<string>();
  protected readonly isTopUp = computed(() => sameCode(this.page(), 1));
  /** The page that sent the user, or the class's library. */
  protected readonly backTo = computed(() =>
    this.isTopUp() ? withQuery('/tabs/school/library-studentlist', { ...this.section() }) : dashboardOf(this.section()),
  );

  /** Undefined until it is known. */
  protected readonly strength = signal<number | undefined>(undefined);
  private readonly bucket = signal<readonly BucketBookRow[]>([]);
  /** Nothing can be changed here then. */
  protected readonly isSaved = computed(() => !this.isTopUp() && !!this.bucket().length);
  protected readonly total = signal(0);
  private readonly lines = signal<readonly BucketLine[]>([]);
  protected readonly drawn = inSteps(this.lines, () =>
    this.lines()
      .map(({ BkId }) => BkId)
      .join(),
  );
  private readonly typed = signal<ReadonlyMap<string, number>>(new Map());
  protected readonly typedTotal = computed(() => [...this.typed().values()].reduce((sum, count) => sum + count, 0));
  private readonly addedLines = signal<readonly BucketLine[]>([]);
  protected readonly isUnsaved = () => this.saved.isKnown() && (!!this.typedTotal() || !!this.addedLines().length);
  private readonly added = computed(() => oncePerBook(this.addedLines(), 'BkId'));
  protected readonly isAddedShown = signal(false);
  /** What the class has, or is to get; saved lines name the title otherwise. */
  protected readonly chosen = computed<readonly Pick<BucketBookSave, 'BkNam' | 'BkQty'>[]>(() =>
    this.isAddedShown() ? this.added() : this.bucket().map((line) => ({ ...line, BkNam: line.BkNme })),
  );
  protected readonly toList = () => this.isAddedShown.set(false);

  protected readonly sumOf = sumOf;
  protected readonly isNumber = isNumber;
  protected readonly term = signal('');
  private books: ClassBook[] = [];
  private counter = 1;

  protected readonly saved = new SavedRecord<ClassSection, Opened>(
    (section) => this.read(section),
    ({ bucket, total, books }) => {
      this.typed.set(new Map());
      this.addedLines.set([]);
      this.bucket.set(bucket);
      this.total.set(countOf(total));
      this.counter = 1;
      this.show(books);
    },
  );

  readonly ionViewWillEnter = onOpened(this.section, (section) => {
    this.isAddedShown.set(false);
    this.strength.set(undefined);
    void this.readStrength(section);
    return this.saved.read(section);
  });

  private async readStrength(section: ClassSection): Promise<number | undefined> {
    const strength = await this.strengths.of(section);
    if (section === this.section()) this.strength.set(strength);
    return strength;
  }

  private async read(section: ClassSection): Promise<Opened | undefined> {
    const saved = await this.readBucket(section);
    if (!saved) return undefined;
    const bucket = rowsOf(saved);
    if (bucket.length && !this.isTopUp()) return { bucket, total: 0, books: [] };
    const answer = await this.readBooks(section, 1);
    return answer && { bucket, ...answer };
  }

  private readBucket({ SchlD, ClsID, Sectn }: ClassSection) {
    return this.ulorService.getSavedBookBucket(SchlD, ClsID, Sectn);
  }

  private async readBooks({ SchlD, ClsID }: ClassSection, counter: number) {
    const answer = await this.ulorService.getClassLibraryBookList(ClsID, counter, SchlD);
    const { TtlBks, data } = (answer?.dataStatus && answer.result) || {};
    return answer && { total: TtlBks, books: rowsWithin(data) };
  }

  private show(books: readonly ClassBook[]) {
    this.books = byTitle(books);
    this.search('');
  }

  /** Within the books loaded last; the lines come without their quantities. */
  protected search(text: string) {
    this.term.set(text);
    const term = text.trim().toLowerCase();
    const { SchlD: SchlId, ClsID: Cls, Sectn: Sec } = this.section();
    const owner = { SchlId, TchId: this.session.ulor_username(), Cls, Sec };
    const found = this.books.filter((book) => String(book.BkName).toLowerCase().includes(term));
    this.lines.set(found.map((book) => bucketLine(book, owner)));
  }

  /** Past the last books the first ones come again. */
  protected readonly loadMore = async () => {
    const section = this.section();
    const next = this.counter + 1;
    let answer = await this.readBooks(section, next);
    const isPast = answer && !answer.books.length;
    if (isPast) answer = await this.readBooks(section, 1);
    if (section !== this.section()) return;
    if (!answer) return this.alertService.refused(answer);
    if (!isPast) this.counter = next;
    if (!answer.books.length) return;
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

  protected readonly reset = () => {
    this.addedLines.set([]);
    this.isAddedShown.set(false);
    this.counter = 0;
    return this.loadMore();
  };

  protected readonly save = async () => {
    const section = this.section();
    const wanted = this.isTopUp() ? countOf(this.empty()) : (this.strength() ?? (await this.readStrength(section)));
    if (wanted === undefined) return this.alertService.refused(undefined);
    const copies = sumOf(this.added(), 'BkQty');
    if (!copies || copies !== wanted) {
      const text = this.isTopUp() ? 'Invalid Book Count' : 'Student strength not matched to book count';
      return this.alertService.error(text);
    }
    await this.turns.take(`bucket ${JSON.stringify(section)}`, () => this.send(section, this.added()));
  };

  private async send(section: ClassSection, records: readonly BucketLine[]) {
    let stored = await this.readBucket(section);
    if (stored && !stored.dataStatus) stored = await this.readBucket(section); // a busy server refuses its list, too
    if (!stored || (!stored.dataStatus && this.bucket().length)) return this.alertService.refused(stored);
    // Another phone may have filled it meanwhile, or a save of this one whose answer got lost.
    if (sumOf(rowsOf(stored), 'BkQty') !== sumOf(this.bucket(), 'BkQty')) {
      this.alertService.warning('The bucket of this class has been saved already', 4000);
      this.isAddedShown.set(false);
      return this.isTopUp() ? this.leaveFor(this.backTo(), this.saved) : this.saved.again();
    }
    const answer = await this.ulorService.saveBucketCreation({ records });
    return this.alertService.outcome(answer) ? this.leaveFor(this.backTo(), this.saved) : undefined;
  }
}
