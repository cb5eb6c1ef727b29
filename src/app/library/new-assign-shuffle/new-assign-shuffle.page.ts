import { Component, computed, inject, input, signal } from '@angular/core';
import type { ShelfBookDeletion } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { Code, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { DialogController } from '../../core/ui/dialog-controller';
import { showFirstGap } from '../../core/ui/first-gap';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import AutoShelfCreationPage from '../auto-shelf-creation/auto-shelf-creation.page';
import { boysThenGirls } from '../../core/school/boys-first';
import { BookCopies, copiesByBook, countOf, firstId, isId, shelfIdOf } from '../common/books';
import { ClassPage } from '../common/class-page';
import { ClassSection, ClassShelfService, dashboardOf, ShelfReading } from '../common/class-shelf.service';
import { GenderIconComponent } from '../common/gender-icon.component';
import { ReasonService } from '../common/reason.service';
import { Fortnight } from './fortnight';
import {
  issuedRows,
  IssueRow,
  passedOn,
  pickedAgain,
  pupilRows,
  shufflesLeft,
  unlockDay,
  withCopy,
  withoutBookOf,
  withoutCopy,
} from './issue-list';

/** What the page shows of a class. */
interface IssueList {
  known: ShelfReading;
  rows: IssueRow[];
  /** Undefined while nothing may be picked: more books have to come to the shelf first. */
  free?: BookCopies[];
}

/** Picked before the teacher went to add books to the shelf, which leads away from this page. By teacher and class. */
const waitingPicks = new Map<string, readonly IssueRow[]>();

/** What the teacher wants with a pupil's book, as `AutoShelfCreationPage` closes. */
const REPLACE = 1;
const DELETE = 2;

/**
 * Gives each pupil of a class a book of its shelf, and passes the books on every fortnight until everybody has had them all.
 * The button below takes the next step: `assign` at first, then `shuffle`, and at last `closeCycle`.
 */
@Component({
  selector: 'app-new-assign-shuffle',
  imports: [UI, GenderIconComponent],
  templateUrl: './new-assign-shuffle.page.html',
  styleUrl: './new-assign-shuffle.page.css',
  providers: [Fortnight],
})
export default class NewAssignShufflePage extends ClassPage {
  private readonly ulorService = inject(UlorService);
  private readonly classShelf = inject(ClassShelfService);
  private readonly reasons = inject(ReasonService);
  private readonly dialogCtrl = inject(DialogController);
  private readonly fortnight = inject(Fortnight);

  /** With it the shelf lacks books: nothing can be picked before some are added. */
  readonly Delete = input<string>();

  /** What the server has of the class, as far as this page knows. */
  private readonly known = signal<ShelfReading>({});
  protected readonly rows = signal<readonly IssueRow[]>([]);
  /** The copies on the shelf that nobody has. */
  protected readonly free = signal<readonly BookCopies[] | undefined>(undefined);
  protected readonly options = computed(() =>
    (this.free() ?? []).map((book) => ({
      value: book.BookId,
      label: `${book.BookName} - ${book.BookCopies} pcs`,
    })),
  );
  /** Somebody has a book from the server. */
  protected readonly isIssued = signal(false);
  /** The new order waits to be saved. */
  protected readonly isShuffled = signal(false);
  /** Shuffles until the cycle is complete. */
  protected readonly left = computed(() => shufflesLeft(this.rows()));
  /** The fortnight isn't over; undefined until that is known. */
  protected readonly isLocked = this.fortnight.isRunning;

  protected readonly saved = new SavedRecord<ClassSection, IssueList>(
    (section) => this.read(section),
    ({ known, rows, free }, section) => {
      const mustWait = !free && rows.some(({ BookId }) => !BookId);
      const again = pickedAgain(rows, free ?? [], mustWait ? [] : this.takePicks(section));
      this.known.set(known);
      this.rows.set(again.rows);
      this.free.set(free && again.free);
      this.isIssued.set(rows.some(({ BookId }) => BookId));
      this.isShuffled.set(false);
    },
  );

  protected readonly isUnsaved = () =>
    this.saved.isKnown() && this.rows().some(({ BookId, isSaved }) => BookId && !isSaved);

  /** Something has changed meanwhile: what was picked stays where it still can. */
  private openAgain(section: ClassSection) {
    this.keepPicks(section);
    return this.open(section);
  }

  private async open(section: ClassSection) {
    this.fortnight.begin(section);
    await this.saved.read(section);
  }

  private readonly enter = onOpened(this.section, (section) => this.open(section));

  ionViewWillEnter() {
    if (this.isUnsaved()) this.takePicks(this.section()); // the page still has them
    this.enter();
  }

  /** Of a shuffle nothing is kept: it starts again from what is saved. */
  private keepPicks(section: ClassSection) {
    const picks = this.rows().filter(({ BookId, isSaved }) => BookId && !isSaved);
    if (!this.isShuffled()) waitingPicks.set(this.keyOf(section), [...picks, ...this.takePicks(section)]);
  }

  private takePicks(section: ClassSection): readonly IssueRow[] {
    const picks = waitingPicks.get(this.keyOf(section)) ?? [];
    waitingPicks.delete(this.keyOf(section));
    return picks;
  }

  private readonly keyOf = (section: ClassSection) => JSON.stringify(this.classShelf.of(section));

  private async read(section: ClassSection): Promise<IssueList | undefined> {
    const known = await this.classShelf.read(section);
    if (!known) return undefined;
    const { shelf, issue } = known;
    const mayPick = !this.Delete();

    if (issue) {
      const rows = issuedRows(issue);
      if (!mayPick) return { known, rows };
      const shuffle = firstId(issue, 'ShuffleId') || shelfIdOf(shelf ?? []);
      const free = await this.ulorService.GetBooksFromShelfDel(...this.classShelf.of(section), shuffle);
      return free && { known, rows, free: free.dataStatus ? copiesByBook(rowsOf(free)) : undefined };
    }

    if (!shelf) {
      this.alertService.refused({ message: known.refusal });
      return { known, rows: [] };
    }
    const pupils = await this.ulorService.StudentsListFrmMstr(section.SchlD, section.ClsID, section.Sectn);
    const free = mayPick ? copiesByBook(shelf) : undefined;
    return pupils && { known, rows: pupilRows(boysThenGirls(rowsOf(pupils))), free };
  }

  /** Whether the fortnight is over. If not, the user hears until when it lasts. */
  private async mayMoveBooks(): Promise<boolean> {
    const isLocked = await this.fortnight.isStillRunning(this.section());
    if (isLocked === undefined) this.alertService.refused(undefined);
    if (isLocked) {
      await this.reasons.confirm({
        header: 'Alert',
        subHeader: 'தாங்கள் இரண்டு வாரத்திற்கு ஒருமுறை மட்டுமே shuffle button-ஐ பயன்படுத்த முடியும்',
        message: ` You can't assign the books until this date ${this.unlockDay()}`,
        buttons: ['Ok'],
      });
    }
    return isLocked === false;
  }

  private unlockDay() {
    return unlockDay(this.known().issue?.find((row) => row.LastAssignDate)?.LastAssignDate);
  }

  protected pick(row: IssueRow, BookId: Code) {
    const book = this.free()?.find((book) => sameCode(book.BookId, BookId));
    if (!book) return;
    this.changeRow(row, { BookId: book.BookId, BookName: book.BookName });
    this.free.update((free) => free && withoutCopy(free, BookId));
  }

  protected async remove(row: IssueRow) {
    if (!row.isSaved) {
      this.free.update((free) => free && withCopy(free, row));
      return this.changeRow(row, { BookId: '', BookName: '' });
    }
    if (!(await this.mayMoveBooks())) return;
    const reason = await this.askReason(row);
    if (!reason) return;
    const { IndxId, SchlId, TchrId, ClsId, ClsSec, BookId } = row;
    const records = { IndxId, SchlId, TchrId, ClsId, ClsSec, BookId, ...reason };
    const outcome = await this.classShelf.save(this.section(), this.known(), () =>
      this.ulorService.DeleteBooksFrmShelf({ records }),
    );
    if (outcome === 'changed') await this.openAgain(this.section());
    if (outcome !== 'saved') return;
    this.known.update((known) => withoutBookOf(known, row));
    this.changeRow(row, { BookId: '', BookName: '', isSaved: false });
    this.free.set(undefined);
  }

  /** The reason for a delete; none for a book that is replaced; undefined when the user gives up. */
  private async askReason({ BookName }: IssueRow): Promise<Partial<ShelfBookDeletion> | undefined> {
    const modal = await this.dialogCtrl.create({
      component: AutoShelfCreationPage,
      componentProps: { image: '1' },
      cssClass: 'app-question',
    });
    await modal.present();
    const { data } = await modal.onDidDismiss();
    if (data === REPLACE) return {};
    if (data !== DELETE) return undefined;
    const isSure = await this.reasons.confirm({
      header: 'Delete',
      subHeader: `${BookName} - Book will be deleted from the shelf. Are you sure you want to delete ?`,
      buttons: ['Cancel', 'Submit'],
    });
    return isSure ? this.reasons.forDeleting(BookName) : undefined;
  }

  private changeRow(row: IssueRow, change: Partial<IssueRow>) {
    this.rows.update((rows) => rows.map((other) => (sameCode(other.id, row.id) ? { ...other, ...change } : other)));
  }

  protected readonly assign = async () => {
    const section = this.section();
    if (!this.rows().length || this.rows().some(({ BookId }) => !BookId)) {
      this.alertService.error('Please Fill the Book for Students');
      showFirstGap();
      return;
    }
    const { SchlId, TchrId, ClsId, ClsSec } = this.classShelf.owner(section);
    const shelfId = shelfIdOf(this.known().shelf ?? []);
    const records = this.rows().map((row) => ({
      IndxId: '',
      SchlId,
      TchrId,
      StudentId: row.id,
      ClsId,
      ClsSec,
      BookId: row.BookId,
      ShelfId: isId(row.ShelfId) ? row.ShelfId : shelfId,
      ShuffleId: countOf(row.ShuffleId) + 1,
    }));
    return this.saveAndLeave(section, () => this.ulorService.BooksAsgnToStud({ records }));
  };

  protected readonly shuffle = async () => {
    if (!(await this.mayMoveBooks())) return undefined;
    if (this.rows().every(({ BookId }) => BookId)) {
      this.rows.update(passedOn);
      this.isIssued.set(false);
      this.isShuffled.set(true);
      return this.assign();
    }
    if (!this.free()?.length) return this.addBook();
    return this.reasons.confirm({
      header: 'Add Books',
      subHeader:
        'மாணவர்களின் எண்ணிக்கையை விட புத்தகங்களின் எண்ணிக்கை குறைவாக உள்ளது. எனவே புத்தகத்தை மாணவர்களின் எண்ணிக்கைக்கு ஏற்ப சேர்த்துக் கொள்ளவும்',
      buttons: ['Ok'],
    });
  };

  protected readonly addBook = async () => {
    const isWanted = await this.reasons.confirm({
      header: 'Add Books',
      subHeader: 'Please add the book to continue the shuffle',
      buttons: ['Cancel', 'Submit'],
    });
    if (!isWanted) return;
    this.keepPicks(this.section());
    const queryParams = { ...this.section(), Delete: 1 };
    await this.nav.navigateForward(['/library-tabs/new-shelf-creation'], { queryParams });
  };

  protected readonly closeCycle = async () => {
    const section = this.section();
    const isSure = await this.reasons.confirm({
      header: 'Remarks',
      message: 'Your Shuffling Cycle is Completed, Kindly Create a New Shelf',
      buttons: ['Cancel', 'Submit'],
    });
    if (!isSure) return;
    const records = { IndxId: '', ...this.classShelf.owner(section), ShuffleId: this.rows().at(-1)?.ShuffleId };
    await this.saveAndLeave(section, () => this.ulorService.CloseBookShuffle({ records }));
  };

  private async saveAndLeave(section: ClassSection, send: Parameters<ClassShelfService['save']>[2]) {
    const outcome = await this.classShelf.save(section, this.known(), send);
    if (outcome === 'changed') await this.openAgain(section);
    if (outcome === 'saved') await this.leaveFor(dashboardOf(section), this.saved);
  }
}
