import { Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { withQuery } from '../../core/http/address';
import { EditedRecord } from '../../core/http/edited-record';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { UI } from '../../core/ui/ui';
import { BookEntry, isOnShelf, ListedBook, OTHER_GENRE, problemOf, valueOf } from './book-record';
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
  private readonly session = inject(UserSessionService);
  private readonly leadBack = leadBack();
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

  /** The book that is changed, as the school's list has it; an empty one while a new one is entered. */
  private listed: ListedBook = {};
  /** This form has sent its new book, with or without an answer. */
  private wasSent = false;
  protected readonly saved = new EditedRecord<Code, ResponseEnvelope<ListedBook>>({
    name: (BookId) => `library-book ${BookId}`,
    ask: async (BookId) => {
      const result = BookId ? await this.find(BookId) : {};
      return result && { dataStatus: true, result };
    },
    value: ({ result = {} }) => valueOf(result),
    show: ({ result = {} }) => this.show(result),
    mayRenew: () => this.alertService.confirm('Edit Book', 'This book was deleted meanwhile. Add it as a new one?'),
  });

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
    () => {
      this.open(
        sameCode(this.edit(), 1)
          ? {
              BookId: this.index(),
              book_name: this.bookname(),
              book_copies: this.copy(),
              book_grade: this.grade(),
              book_genre: this.genre(),
              book_remarks: this.remarks(),
              InShelf: this.InShelf(),
            }
          : {},
      );
      return this.genreList.read();
    },
  );

  private open(book: ListedBook) {
    this.saved.know(book.BookId ?? '', { dataStatus: true, result: book });
    void this.register.read(); // for the number of books
  }

  private show(book: ListedBook) {
    const { BkNam, BkGrd } = this.form.controls;
    this.listed = book;
    this.wasSent = false;
    this.form.reset({ BkNam: book.book_name, Bkcps: String(book.book_copies ?? ''), BkGrd: book.book_grade });
    for (const control of [BkNam, BkGrd]) control[isOnShelf(book) ? 'disable' : 'enable']();
    if (this.genres().length) this.showGenre();
  }

  private showGenre() {
    this.form.controls.BkGenre.setValue(this.listed.book_genre ?? '');
    if (this.asksRemarks()) this.form.controls.ReMarks.setValue(this.listed.book_remarks ?? '');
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
    const { listed } = this;
    const problem = problemOf(entry, isOnShelf(listed) ? listed.book_copies : undefined);
    if (problem) return this.alertService.error(problem);

    const isSaved = await this.saved.replace(valueOf(listed, entry), async ({ result }) => {
      const answer = await (result?.BookId ? this.post(entry, result.BookId) : this.add(entry));
      if (!answer?.dataStatus) this.alertService.refused(answer);
      return !!answer?.dataStatus;
    });
    if (!isSaved) return;
    this.alertService.success('Book Details Saved Successfully');
    if (listed !== this.listed) return; // another book was opened meanwhile
    this.form.markAsPristine();
    if (this.id()) return this.leadBack(this.list());
    this.open({}); // for the next book
    return this.element.querySelector('ion-content')?.scrollToTop();
  };

  private add(entry: BookEntry) {
    const isCorrection = this.wasSent;
    return this.newBook.save(entry, isCorrection, (BookId) => {
      this.wasSent = true;
      return this.post(entry, BookId);
    });
  }

  /** Since it was listed, a class may have taken it on its shelf. */
  private find(BookId: Code) {
    return this.register.find((book) => sameCode(book.BookId, BookId), Number(this.page()) || 1);
  }

  private post(entry: BookEntry, IndxId: Code) {
    const { BkNam, Bkcps, BkGenre, ReMarks, BkGrd } = entry;
    const record = {
      IndxId,
      SchlId: this.session.school(),
      CrtnUsr: this.session.ulor_username(),
      NumBks: this.register.total,
      BkNam,
      Bkcps,
      BkGenre,
      ReMarks,
      BkGrd,
    };
    return this.ulorService.savelibraryDetails({ records: [record] });
  }

  /** The page that the user came from. */
  protected readonly list = computed(() => {
    if (!this.id()) return '/library-tabs/book-stock';
    const [id, title, count, totalbook, page] = [this.id(), this.title(), this.count(), this.totalbook(), this.page()];
    return withQuery('/library-tabs/bookdetails', { id, title, count, totalbook, page });
  });

  protected readonly onCancel = () => {
    this.form.markAsPristine();
    return this.leadBack(this.list());
  };
}
