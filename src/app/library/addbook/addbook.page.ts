import { Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import type { LibraryBookRow, LibraryBooks } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { withQuery } from '../../core/http/address';
import { SavedRecord } from '../../core/http/saved-record';
import { UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { UI } from '../../core/ui/ui';
import {
  BookEntry,
  isBook,
  isOnShelf,
  isSameBook,
  isSameEntry,
  ListedBook,
  OTHER_GENRE,
  problemOf,
} from './book-record';
import { GradeComponent } from './grade.component';

const NEW_BOOK = 'library-book';
/** The server hands its lists out by the hundred. */
const FULL_PAGE = 100;

/** In place of an answer: the form shows what the list has now. */
const SHOWN: ResponseEnvelope = { dataStatus: false };
const DELETED: ResponseEnvelope = {
  dataStatus: false,
  message: 'This book was deleted meanwhile. Save again to add it as a new one.',
};

/** A new book on its way, with the total before it, and its id once that was found. */
type SentBook = BookEntry & { total: Code; id: Code };

/** Adds a book to the school's register, or changes one that is in it. */
@Component({
  selector: 'app-addbook',
  imports: [UI, GradeComponent],
  templateUrl: './addbook.page.html',
  styleUrl: './addbook.page.css',
})
export default class AddbookPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly unanswered = inject(UnansweredService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  /** 1 for a book that is there already; the next ones tell of it. */
  readonly edit = input<string>();
  readonly index = input<string>();
  readonly bookname = input<string>();
  readonly copy = input<string>();
  readonly grade = input<string>();
  readonly genre = input<string>();
  readonly remarks = input<string>();
  readonly InShelf = input<string>();
  /** The list that the user came from. */
  readonly id = input<string>();
  readonly title = input<string>();
  readonly count = input<string>();
  readonly totalbook = input<string>();
  readonly page = input<string>();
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
  /** The book as the school's list has it; nothing for a new one. */
  private listed?: ListedBook;
  /** Changed, though nobody has answered. */
  private sent?: BookEntry;
  /** Changed and saved, while the user was elsewhere: the address tells of the book as it was before. */
  private isSaved = false;
  /** How many books the school has; empty when that isn't known. */
  private total: Code = '';
  /** This book was sent, and nobody answered: whatever is changed now is changed in it. */
  private isUnanswered = false;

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
    if (this.isSaved && opened === this.opened) return;
    this.opened = opened;
    this.begin();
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
    void this.listPage(1);
    await this.genreList.read();
  }

  private show(book: ListedBook) {
    const { BkNam, BkGrd } = this.form.controls;
    this.listed = book;
    this.form.reset({ BkNam: book.book_name, Bkcps: String(book.book_copies ?? ''), BkGrd: book.book_grade });
    for (const control of [BkNam, BkGrd]) control[isOnShelf(book) ? 'disable' : 'enable']();
    if (this.genres().length) this.showGenre();
  }

  private showGenre() {
    this.form.controls.BkGenre.setValue(this.listed?.book_genre ?? '');
    if (this.asksRemarks()) this.form.controls.ReMarks.setValue(this.listed?.book_remarks ?? '');
  }

  /** With an empty form, for a new book. */
  private begin() {
    this.form.reset();
    this.form.enable();
    this.listed = undefined;
    this.sent = undefined;
    this.total = '';
    this.isSaved = false;
    this.isUnanswered = false;
  }

  /** The same entry, for a book that isn't in the register any more. */
  private beginAnew() {
    this.listed = undefined;
    this.sent = undefined;
    this.form.markAsDirty();
    for (const control of [this.form.controls.BkNam, this.form.controls.BkGrd]) control.enable();
  }

  private onGenre(genre: Code) {
    const { ReMarks } = this.form.controls;
    ReMarks.setValidators(sameCode(genre, OTHER_GENRE) ? Validators.required : null);
    ReMarks.reset();
  }

  private async listPage(page: number): Promise<ResponseEnvelope<LibraryBooks> | undefined> {
    const answer = await this.ulorService.BooksFrmShelfCntAndDet(this.session.school(), page);
    // Past the last page it may be refused.
    if (answer && (answer.dataStatus || page === 1))
      this.total = answer.result?.BooksFrmShelfCount?.[0]?.TotBookCnt ?? '';
    return answer;
  }

  /** The first of the school's books that fits: null when none does, undefined when that can't be known. */
  private async find(fits: (row: LibraryBookRow) => boolean, first = 1): Promise<LibraryBookRow | null | undefined> {
    for (let page = first; ; page++) {
      const answer = await this.listPage(page);
      if (!answer) return undefined;
      const rows = rowsWithin(answer.result?.BooksFrmShelfDetails);
      const row = rows.find(fits);
      if (row) return row;
      if (rows.length !== FULL_PAGE) return first > 1 ? this.find(fits) : null;
    }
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

    const kind = listed ? `${NEW_BOOK} ${listed.BookId}` : NEW_BOOK;
    const save = () => (listed ? this.change(entry, listed) : this.add(entry));
    const answer = await this.unanswered.inTurn(kind, entry, save);
    if (answer === SHOWN) return this.alertService.overtaken();
    if (answer === DELETED) return this.alertService.warning(DELETED.message!, 4000);
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.alertService.success('Book Details Saved Successfully');
    if (opened !== this.opened) return; // another book was opened meanwhile
    if (listed && !this.isInView()) {
      this.isSaved = true;
      return this.form.markAsPristine();
    }
    this.begin();
    void this.listPage(1);
    if (this.id() && this.isInView()) return this.goBack();
    return this.element.querySelector('ion-content')?.scrollToTop(); // for the next book
  };

  /** Unless another phone has changed the book meanwhile, or a class has taken it on its shelf. */
  private async change(entry: BookEntry, listed: ListedBook): Promise<ResponseEnvelope | undefined> {
    const now = await this.find((row) => sameCode(row.BookId, listed.BookId), Number(this.page()) || 1);
    if (now === undefined) return undefined;
    if (!now && this.total !== '') {
      this.beginAnew();
      return DELETED;
    }
    const isOwn = !now || isSameBook(now, listed) || [this.sent, entry].some((own) => own && isBook(now, own));
    if (now && (!isOwn || isOnShelf(now) !== isOnShelf(listed))) {
      this.show(now);
      return SHOWN;
    }
    this.sent = entry;
    return this.post(entry, listed.BookId);
  }

  private post(entry: BookEntry, IndxId: Code) {
    const { BkNam, Bkcps, BkGenre, ReMarks, BkGrd } = entry;
    const record = {
      IndxId,
      SchlId: this.session.school(),
      CrtnUsr: this.session.ulor_username(),
      NumBks: this.total,
      ...{ BkNam, Bkcps, BkGenre, ReMarks, BkGrd },
    };
    return this.ulorService.savelibraryDetails({ records: [record] });
  }

  /** A new book has no id: after a save without an answer the school's list tells whether it is there. */
  private async add(entry: BookEntry): Promise<ResponseEnvelope | undefined> {
    const sent = await this.unanswered.sent<SentBook>(NEW_BOOK);
    const isSame = !!sent && isSameEntry(sent, entry);
    let id: Code = '';
    if (sent && (isSame || this.isUnanswered)) {
      id = sent.id || (await this.idOf(sent));
      if (id === undefined) return undefined;
      if (id && !sent.id && isSame) {
        await this.unanswered.settled(NEW_BOOK);
        return { dataStatus: true };
      }
    }
    const record: SentBook = { ...entry, total: this.total, id };
    const answer = await this.unanswered.send(NEW_BOOK, record, () => this.post(entry, id));
    this.isUnanswered = !answer;
    return answer;
  }

  /** The id in the school's list; empty when the book isn't there, undefined when that can't be known. */
  private async idOf(sent: SentBook): Promise<Code> {
    const answer = await this.listPage(1);
    if (answer && sent.total !== '' && sameCode(this.total, sent.total)) return '';
    const row = answer && (await this.find((row) => isBook(row, sent)));
    return row === undefined ? undefined : (row?.BookId ?? '');
  }

  protected readonly list = computed(() => {
    if (!this.id()) return '/library-tabs/book-stock';
    const [id, title, count, totalbook, page] = [this.id(), this.title(), this.count(), this.totalbook(), this.page()];
    return withQuery('/library-tabs/bookdetails', { id, title, count, totalbook, page });
  });

  private goBack = () => this.nav.navigateBack(this.list());

  protected readonly onCancel = () => {
    this.begin();
    return this.goBack();
  };
}
