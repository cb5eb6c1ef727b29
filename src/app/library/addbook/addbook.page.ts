import { Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { withQuery } from '../../core/http/address';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { SeenValues } from '../../core/http/seen-values';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { UI } from '../../core/ui/ui';
import { BookEntry, contentOf, entryOf, isOnShelf, ListedBook, OTHER_GENRE, problemOf } from './book-record';
import { BookRegister } from './book-register';
import { GradeComponent } from './grade.component';
import { NewBook } from './new-book';

/**
 * Adds books to the school's library, one after the other ("Add Books" in `book-stock`), or changes one that is there (its
 * edit button in `bookdetails`, which hands over the book and the place of its list).
 */
@Component({
  selector: 'app-addbook',
  imports: [UI, GradeComponent],
  templateUrl: './addbook.page.html',
  styleUrl: './addbook.page.css',
  providers: [BookRegister, NewBook],
})
export default class AddbookPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly register = inject(BookRegister);
  private readonly newBook = inject(NewBook);
  private readonly turns = inject(SaveTurns);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  // The book that is changed, as its list has it.
  /** 1 when there is one. */
  readonly edit = input<string>();
  /** Its id. */
  readonly index = input<string>();
  readonly bookname = input<string>();
  readonly copy = input<string>();
  readonly grade = input<string>();
  readonly genre = input<string>();
  readonly remarks = input<string>();
  readonly InShelf = input<string>();

  // The list in `bookdetails` that the user came from; it gets all this back.
  /** Which list: 1 all books, 2 those on class shelves, 3 those in the library. */
  readonly id = input<string>();
  /** Its heading. */
  readonly title = input<string>();
  /** How many books it has. */
  readonly count = input<string>();
  /** Only carried along. */
  readonly totalbook = input<string>();
  /** Which page of the list. */
  readonly page = input<string>();

  /** With it, the heading of that list is the heading here, too. No page hands it over. */
  readonly book = input<string>();

  protected readonly heading = computed(() => (this.book() && this.title()) || 'Edit Book');
  protected readonly messages = {
    required: 'Field is required',
    pattern: 'Invalid Format',
    maxlength: 'Invalid Format',
  };

  protected readonly form = new FormGroup({
    BkNam: new FormControl('', { nonNullable: true, validators: Validators.required }),
    Bkcps: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.pattern('[0-9]*'), Validators.maxLength(3)],
    }),
    BkGenre: new FormControl<Code>('', { nonNullable: true, validators: Validators.required }),
    ReMarks: new FormControl('', { nonNullable: true }),
    BkGrd: new FormControl<Code>('', { nonNullable: true, validators: Validators.required }),
  });
  private readonly chosenGenre = toSignal(this.form.controls.BkGenre.valueChanges);
  protected readonly asksRemarks = computed(() => sameCode(this.chosenGenre(), OTHER_GENRE));

  /** Which book the form was opened for. */
  private opened?: string;
  /** The book that is changed, as the school's list has it; nothing for a new one. */
  private listed?: ListedBook;
  /** Of that book: whether it is on a shelf, and its content. */
  private readonly seen = new SeenValues();
  /** Changed and saved, while the user was elsewhere: the address tells of the book as it was before. */
  private wasSavedAway = false;
  /** This form has sent its new book, with or without an answer. */
  private wasSent = false;

  protected readonly genres = signal<readonly PickerOption[]>([]);
  protected readonly genreList = new SavedRecord(
    () => this.ulorService.LibrBookGenreGet(),
    (answer) => {
      this.genres.set(rowsOf(answer).map(({ IndxId, BookGenre }) => ({ value: IndxId, label: BookGenre })));
      if (answer.dataStatus) this.showGenre();
    },
  );

  constructor() {
    const { BkGenre, Bkcps } = this.form.controls;
    BkGenre.valueChanges.pipe(takeUntilDestroyed()).subscribe((genre) => this.onGenre(genre));
    Bkcps.valueChanges.pipe(takeUntilDestroyed()).subscribe((copies) => {
      if (copies && Number(copies) === 0) Bkcps.setValue('');
    });
  }

  protected readonly isUnsaved = () => this.form.dirty;

  readonly ionViewWillEnter = onOpened(
    () => `${this.edit()} ${this.index()}`,
    (opened) => this.open(opened),
  );

  private async open(opened: string) {
    if (this.wasSavedAway && opened === this.opened) return;
    this.opened = opened;
    this.clear();
    if (sameCode(this.edit(), 1)) {
      this.show({
        BookId: this.index(),
        book_name: this.bookname(),
        book_copies: this.copy(),
        book_grade: this.grade(),
        book_genre: this.genre(),
        book_remarks: this.remarks(),
        InShelf: this.InShelf(),
      });
    }
    void this.register.readTotal();
    await this.genreList.read();
  }

  private show(book: ListedBook) {
    const { BkNam, BkGrd } = this.form.controls;
    this.listed = book;
    this.seen.show(book.BookId, [isOnShelf(book), contentOf(entryOf(book))]);
    this.form.reset({ BkNam: book.book_name, Bkcps: String(book.book_copies ?? ''), BkGrd: book.book_grade });
    for (const control of [BkNam, BkGrd]) control[isOnShelf(book) ? 'disable' : 'enable']();
    if (this.genres().length) this.showGenre();
  }

  private showGenre() {
    this.form.controls.BkGenre.setValue(this.listed?.book_genre ?? '');
    if (this.asksRemarks()) this.form.controls.ReMarks.setValue(this.listed?.book_remarks ?? '');
  }

  /** An empty form, for a new book. */
  private clear() {
    this.form.reset();
    this.form.enable();
    this.listed = undefined;
    this.register.total = '';
    this.wasSavedAway = false;
    this.wasSent = false;
  }

  /** What is entered stays, as a new book: the one that it was meant for isn't in the register any more. */
  private enterAnew() {
    this.listed = undefined;
    this.form.markAsDirty();
    for (const control of [this.form.controls.BkNam, this.form.controls.BkGrd]) control.enable();
  }

  private onGenre(genre: Code) {
    const { ReMarks } = this.form.controls;
    ReMarks.setValidators(sameCode(genre, OTHER_GENRE) ? Validators.required : null);
    ReMarks.reset();
  }

  protected readonly onSave = async () => {
    if (this.form.invalid) {
      this.form.markAllAsTouched();
      this.alertService.error('Please Fill all the Required Fields');
      showFirstGap();
      return;
    }
    const entry = this.form.getRawValue();
    const { listed, opened } = this;
    const problem = problemOf(entry, isOnShelf(listed) ? listed?.book_copies : undefined);
    if (problem) return this.alertService.error(problem);

    const isAccepted = await (listed
      ? this.turns.take(`library-book ${listed.BookId}`, () => this.change(entry, listed))
      : this.add(entry));
    if (!isAccepted) return;
    this.alertService.success('Book Details Saved Successfully');
    if (opened !== this.opened) return; // another book was opened meanwhile
    if (listed && !this.isInView()) {
      this.wasSavedAway = true;
      return this.form.markAsPristine();
    }
    this.clear();
    void this.register.readTotal();
    if (this.id() && this.isInView()) return this.goBack();
    return this.element.querySelector('ion-content')?.scrollToTop(); // for the next book
  };

  private async add(entry: BookEntry): Promise<boolean> {
    const answer = await this.newBook.save(entry, this.wasSent, (BookId) => {
      this.wasSent = true;
      return this.post(entry, BookId);
    });
    return this.isAccepted(answer);
  }

  /** Unless another phone has changed or deleted the book meanwhile, or a class has taken it on its shelf. */
  private async change(entry: BookEntry, listed: ListedBook): Promise<boolean> {
    const { BookId } = listed;
    this.seen.send(BookId, [isOnShelf(listed), contentOf(entry)]);
    const found = await this.register.find((book) => sameCode(book.BookId, BookId), Number(this.page()) || 1);
    if (!found) return this.isAccepted(undefined);
    const { book } = found;
    const isRefused = this.register.total === ''; // then the register doesn't tell what became of the book
    if (!book && !isRefused) {
      this.enterAnew();
      this.alertService.warning('This book was deleted meanwhile. Save again to add it as a new one.', 4000);
      return false;
    }
    if (book && this.seen.isFromElsewhere(BookId, [isOnShelf(book), contentOf(entryOf(book))])) {
      this.show(book);
      this.alertService.overtaken();
      return false;
    }
    return this.isAccepted(await this.post(entry, BookId));
  }

  private isAccepted(answer: ResponseEnvelope | undefined): boolean {
    if (!answer?.dataStatus) this.alertService.refused(answer);
    return !!answer?.dataStatus;
  }

  private post(entry: BookEntry, IndxId: Code) {
    const { BkNam, Bkcps, BkGenre, ReMarks, BkGrd } = entry;
    const record = {
      IndxId,
      SchlId: this.session.school(),
      CrtnUsr: this.session.ulor_username(),
      NumBks: this.register.total,
      ...{ BkNam, Bkcps, BkGenre, ReMarks, BkGrd },
    };
    return this.ulorService.savelibraryDetails({ records: [record] });
  }

  /** The page that the user came from. */
  protected readonly list = computed(() => {
    if (!this.id()) return '/library-tabs/book-stock';
    const [id, title, count, totalbook, page] = [this.id(), this.title(), this.count(), this.totalbook(), this.page()];
    return withQuery('/library-tabs/bookdetails', { id, title, count, totalbook, page });
  });

  private goBack = () => this.nav.navigateBack(this.list());

  protected readonly onCancel = () => {
    this.clear();
    return this.goBack();
  };
}
