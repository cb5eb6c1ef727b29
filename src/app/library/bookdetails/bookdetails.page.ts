/*
 * Shows the school's books one page at a time and lets the user search that page, turn it, and
 * edit or delete a book. Entering reads through `list`, turning goes through `turnTo`, and both
 * hand their answer to `show`, which sets the page number and rows and empties the search. `shown`
 * follows `books` until `find` narrows it. Deleting asks for a confirmation and a reason, then
 * reads the page again before it sends anything.
 */
import { Component, ElementRef, inject, input, linkedSignal, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { LibraryBookRow, LibraryBooks } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { ResponseEnvelope, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { inSteps } from '../../core/ui/in-steps';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { BOOKS_OF_A_PAGE } from '../common/books';
import { ReasonService } from '../common/reason.service';
import { bandOf, booksIn, found } from './book-rows';

/** The school's books, page by page: to be found, changed and deleted. */
@Component({
  selector: 'app-bookdetails',
  imports: [UI],
  templateUrl: './bookdetails.page.html',
  styleUrl: './bookdetails.page.css',
})
export default class BookdetailsPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly reasons = inject(ReasonService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  /** Which list: 2 the books on class shelves, 3 those in the library, else all. */
  readonly id = input<string>();
  readonly title = input<string>();
  readonly count = input<string>();
  readonly totalbook = input<string>();
  readonly page = input<string>();

  /** The phone's back button leads to the same address: then the page is as it was. */
  protected readonly PageCount = linkedSignal(() => Number(this.page()) || 1);
  /** The page's books; undefined when the server has none. */
  protected readonly books = signal<readonly LibraryBookRow[] | undefined>([]);
  protected readonly search = signal('');
  /**
   * Starts over with all rows whenever `books` changes, so a narrowed list does not outlive its
   * page.
   */
  protected readonly shown = linkedSignal(() => this.books() ?? []);
  protected readonly drawn = inSteps(this.shown, this.shown);
  protected readonly pagination = signal(false);
  protected readonly bandOf = bandOf;
  protected readonly isFree = ({ InShelf }: LibraryBookRow) => sameCode(InShelf, 0);
  private asked = 0;

  /**
   * `show` must run first, because `isFull` counts the rows it has just set. Opened on page 1 with
   * 40 rows, `pagination` is false; on page 2 with 40 rows it is true. `turnTo` leaves it alone,
   * so it holds while the user turns to a short last page.
   */
  protected readonly list = new SavedRecord<number>(
    (page) => this.ask(page),
    (answer, page) => {
      this.show(answer, page);
      this.pagination.set(this.isFull() || page > 1);
    },
  );

  constructor() {
    onLateSave(() => this.turnTo(this.PageCount()));
  }

  ionViewWillEnter() {
    // Outdates a turn that is still under way, so that its late answer can't replace what this
    // reading brings.
    this.asked++;
    return this.list.read(this.PageCount());
  }

  private ask(page: number) {
    return this.ulorService.BooksFrmShelfCntAndDet(this.session.school(), page);
  }

  private show({ dataStatus, result }: ResponseEnvelope<LibraryBooks>, page: number) {
    this.PageCount.set(page);
    // A refusal still counts as a page: its number is set and its rows are undefined, so
    // `previous` can lead back from it.
    this.books.set(dataStatus ? booksIn(result, this.id()) : undefined);
    this.search.set('');
    this.element.querySelector('ion-content')?.scrollToTop();
  }

  /**
   * A full page may have another after it. If the last one has exactly 100 rows, `next` asks once
   * more; should that be refused, `books` is undefined and the following `next` ends in `atEnd`.
   */
  private readonly isFull = () => this.books()?.length === BOOKS_OF_A_PAGE;
  protected readonly next = () => (this.isFull() ? this.turnTo(this.PageCount() + 1) : this.atEnd());
  protected readonly previous = () => (this.PageCount() > 1 ? this.turnTo(this.PageCount() - 1) : this.atEnd());
  private readonly atEnd = () => this.alertService.error('No data found');

  private async turnTo(page: number) {
    // `PageCount` moves when an answer is shown, not when it is asked for. Two quick taps on
    // `next` from page 1 thus both ask for page 2, and the first answer is dropped because its
    // turn is 1 while `asked` is 2. Without any answer, the old page and number stay.
    const turn = ++this.asked;
    const answer = await this.ask(page);
    if (turn !== this.asked) return;
    if (answer) this.show(answer, page);
    else this.alertService.refused(answer);
  }

  protected find(text: string) {
    this.search.set(text);
    // Searches all rows of the page instead of those still shown, so a shorter text brings rows
    // back.
    this.shown.set(found(this.books() ?? [], text));
  }

  protected async delete({ BookId, book_name }: LibraryBookRow) {
    const subHeader = `${book_name} - Book will be deleted from the library.`;
    if (!(await this.reasons.confirm({ header: 'Delete', subHeader, buttons: ['Cancel', 'Submit'] }))) return;
    const reason = await this.reasons.forDeleting(book_name, { others: true });
    if (!reason) return;
    await this.list.save(async () => {
      // The dialogs may have stood open for long, so the page is read anew. The book must still be
      // in this list, on this page and free; otherwise no deletion is sent.
      const now = await this.ask(this.PageCount());
      if (!now?.dataStatus) return this.alertService.outcome(now);
      if (!booksIn(now.result, this.id())?.some((row) => sameCode(row.BookId, BookId) && this.isFree(row))) {
        // It is on a shelf by now, or deleted, if only by a try whose answer got lost.
        this.alertService.warning('The books have changed meanwhile. This is how they stand now', 4000);
        return true;
      }
      const records = { BookId, ...reason };
      return this.alertService.outcome(await this.ulorService.DelBookFromMastr({ records }));
    });
  }

  protected edit(book: LibraryBookRow) {
    // `page` is the page shown now, which may differ from the one in the address after turning.
    const queryParams = {
      edit: 1,
      id: this.id(),
      bookname: book.book_name,
      copy: book.book_copies,
      grade: book.book_grade,
      genre: book.book_genre,
      remarks: book.book_remarks,
      index: book.BookId,
      totalbook: this.totalbook(),
      InShelf: book.InShelf,
      title: this.title(),
      count: this.count(),
      page: this.PageCount(),
    };
    return this.nav.navigateForward(['/library-tabs/school/addbook'], { queryParams });
  }

  protected readonly goBack = () => {
    const queryParams = { totalbook: this.totalbook(), page: this.page() };
    return this.nav.navigateBack(['/library-tabs/school/booklist'], { queryParams });
  };
}
