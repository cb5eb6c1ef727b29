import { Component, computed, inject, input, signal } from '@angular/core';
import type { FreeCopies, ShelfBookSave } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { Code, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { inSteps } from '../../core/ui/in-steps';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { countOf, isGone, shelfIdOf, sumOf } from '../common/books';
import { ClassPage } from '../common/class-page';
import { ClassSection, ClassShelfService, dashboardOf, ShelfReading } from '../common/class-shelf.service';
import { CountComponent } from '../common/count.component';
import { EntryStoreService, TakenBook } from './entry-store.service';
import { booksForClass, entryRow, EntryRow, found, refusalOf, withRecentCopies } from './shelf-entries';

interface Opened {
  /** No shelf yet; one that is shown; one that gets the copies that it lacks. */
  mode: 'create' | 'view' | 'add';
  known: ShelfReading;
  pupils: number;
  rows: EntryRow[];
  /** When the library's file was made. */
  time?: Code;
}

/** The class shelf: one copy for each pupil, chosen by hand from the school's books. */
@Component({
  selector: 'app-new-shelf-creation',
  imports: [UI, CountComponent],
  templateUrl: './new-shelf-creation.page.html',
  styleUrl: './new-shelf-creation.page.css',
})
export default class NewShelfCreationPage extends ClassPage {
  private readonly ulorService = inject(UlorService);
  private readonly classShelf = inject(ClassShelfService);
  private readonly store = inject(EntryStoreService);

  readonly Delete = input<string>();

  protected readonly opened = signal<Opened>({ mode: 'view', known: {}, pupils: 0, rows: [] });
  protected readonly term = signal('');
  protected readonly isMenuOpen = signal(false);

  protected readonly mode = computed(() => this.opened().mode);
  protected readonly pupils = computed(() => this.opened().pupils);
  protected readonly shelfCopies = computed(() => sumOf(this.opened().known.shelf ?? [], 'BookCopies'));
  /** How many copies may be taken. */
  protected readonly limit = computed(() => this.pupils() - (this.mode() === 'add' ? this.shelfCopies() : 0));
  protected readonly selected = computed(() => sumOf(this.opened().rows, 'SelectedBook'));
  protected readonly shown = computed(() => {
    const rows = found(this.opened().rows, this.term());
    return this.mode() === 'add' ? rows.filter(isFree) : rows;
  });
  protected readonly libraryCopies = computed(() => sumOf(this.shown(), 'AvailBookCopies'));
  protected readonly drawn = inSteps(this.shown, this.term);
  protected readonly isFree = isFree;

  protected readonly saved = new SavedRecord<ClassSection, Opened>(
    (section) => this.read(section),
    (opened, section) => {
      this.opened.set(opened);
      if (opened.mode !== 'view') this.store.begin(section, opened.rows);
    },
  );

  protected readonly isUnsaved = () => this.saved.isKnown() && this.mode() !== 'view' && this.selected() > 0;

  readonly ionViewWillEnter = onOpened(this.section, (section) => {
    this.term.set('');
    return this.saved.read(section);
  });

  ionViewWillLeave() {
    this.isMenuOpen.set(false);
  }

  private async read(section: ClassSection): Promise<Opened | undefined> {
    const [known, students] = await Promise.all([
      this.classShelf.read(section),
      this.ulorService.StudentsListFrmMstr(section.SchlD, section.ClsID, section.Sectn),
    ]);
    if (!known || !students) return undefined;
    if (!students.dataStatus) this.alertService.refused(students);
    const pupils = rowsOf(students).length;
    const { shelf } = known;
    const isFull = sumOf(shelf ?? [], 'BookCopies') >= pupils;
    if (shelf && (isFull || !sameCode(this.Delete(), 1))) {
      const rows = shelf.filter((row) => countOf(row.BookCopies)).map(entryRow);
      return { mode: 'view', known, pupils, rows };
    }
    const answer = await this.ulorService.libraryBookJson(section.SchlD);
    if (!answer) return undefined;
    const [{ Library_list, DateTime: time }] = answer;
    const books = booksForClass(rowsWithin(Library_list), section.ClsID);
    const current = books.length ? await this.withFreeCopies(section, books, time) : [];
    return current && { mode: shelf ? 'add' : 'create', known, pupils, rows: current.map(entryRow), time };
  }

  /** As they are now. The server refuses when nothing has changed since the file was made. */
  private async withFreeCopies<T extends FreeCopies>(
    section: ClassSection,
    books: T[],
    time: Code,
  ): Promise<T[] | undefined> {
    const recent = await this.ulorService.LibrRecentBooksForShelfCrtn(...this.classShelf.of(section), time);
    return recent && withRecentCopies(books, rowsOf(recent));
  }

  /** Gives what the field shows then. */
  protected readonly take = (typed: string, row: EntryRow): Code => {
    const copies = countOf(typed.replace(/\D/g, ''));
    const refusal = refusalOf(copies, row, this.selected() - countOf(row.SelectedBook), this.limit());
    if (refusal === 'students') {
      this.alertService.error('You are selecting more books than the number of students.');
    } else if (refusal) {
      this.alertService.warning(`Minimum Available Books ${row.AvailBookCopies}`);
    }
    const SelectedBook = refusal ? '' : copies || '';
    const changed = { ...row, SelectedBook } as EntryRow;
    this.opened.update((opened) => ({
      ...opened,
      rows: opened.rows.map((other) => (sameCode(other.BookId, row.BookId) ? changed : other)),
    }));
    void this.store.keep(this.section(), changed);
    return SelectedBook;
  };

  protected readonly save = () => (this.mode() === 'add' ? this.addBooks() : this.createShelf());

  private async createShelf() {
    const rows = (await this.store.taken(this.section())) ?? this.opened().rows;
    const copies = sumOf(rows, 'SelectedBook');
    if (!copies || copies !== this.pupils()) return this.alertService.error('Books not equal to total student');
    return this.send(this.recordsOf(rows), this.ulorService.CreateBooksShelf);
  }

  /** Counts and sends what the search shows. */
  private async addBooks() {
    const copies = sumOf(this.shown(), 'SelectedBook');
    if (!copies || copies !== this.limit()) {
      if (this.selected() === this.limit()) this.term.set(''); // only the search hides the others
      return this.alertService.error('Books not equal to add books');
    }
    const ShelfId = shelfIdOf(this.opened().known.shelf!);
    const records = this.recordsOf(this.shown()).map((record) => ({ ...record, ShelfId }));
    return this.send(records, this.ulorService.CreateDelBooksShelf);
  }

  private recordsOf(rows: readonly TakenBook[]): ShelfBookSave[] {
    const { TchrId, ClsId, ClsSec, SchlId } = this.classShelf.owner(this.section());
    return rows
      .filter((row) => countOf(row.SelectedBook))
      .map(({ BookId, SelectedBook }) => {
        return { IndxId: '', SchlId, TchrId, ClsId, ClsSec, BookId, BookCopies: SelectedBook };
      });
  }

  private async send(records: ShelfBookSave[], post: UlorService['CreateBooksShelf']) {
    const section = this.section();
    const { known, rows, time } = this.opened();
    let current: EntryRow[] | undefined;
    const chosen = async () => (current = await this.withFreeCopies(section, rows, time));
    const outcome = await this.classShelf.save(section, known, () => post({ records }), { chosen });
    if (outcome === 'taken') this.clearGone(section, current!);
    if (outcome === 'changed') {
      await this.saved.again();
      this.enterAgain(rows);
    }
    if (outcome === 'saved') await this.leaveFor(dashboardOf(section), this.saved);
  }

  /** The shelf may still lack copies, though not as many as before. */
  private enterAgain(entered: readonly EntryRow[]) {
    if (this.mode() === 'view') return;
    for (const { BookId, SelectedBook } of entered.filter((row) => row.SelectedBook)) {
      const row = this.shown().find((row) => sameCode(row.BookId, BookId));
      if (row) this.take(String(SelectedBook), row);
    }
  }

  /** Other classes choose from the same library: what they took meanwhile has to be chosen anew. */
  private clearGone(section: ClassSection, current: EntryRow[]) {
    const rows = current.map((row): EntryRow => (isGone(row) ? { ...row, SelectedBook: '' } : row));
    this.opened.update((opened) => ({ ...opened, rows }));
    this.store.begin(section, rows);
  }
}

function isFree(row: EntryRow): boolean {
  return countOf(row.AvailBookCopies) > 0;
}
