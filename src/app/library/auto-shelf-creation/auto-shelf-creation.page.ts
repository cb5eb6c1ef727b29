import { Component, computed, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, sameCode } from '../../core/http/envelope';
import { DialogComponent } from '../../core/ui/dialog.component';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { BookChoice, canRefresh, PupilBook, pupilBook, replaced, replacements } from './book-choices';

type Book = Pick<PupilBook, 'BookId' | 'BookName'>;

const optionsOf = (books: readonly Book[]) => books.map(({ BookId, BookName }) => ({ value: BookId, label: BookName }));

/**
 * What the teacher changes in an automatic choice: the books of the shelf (`id` 1) or who gets which (`id` 2). With an
 * `image` it only asks what is to happen to a pupil's book.
 */
@Component({
  selector: 'app-auto-shelf-creation',
  imports: [UI],
  templateUrl: './auto-shelf-creation.page.html',
  styleUrl: './auto-shelf-creation.page.css',
})
export default class AutoShelfCreationPage {
  private readonly alertService = inject(AlertService);
  private readonly dialog = viewChild.required(DialogComponent);

  /** The rows as JSON: the dialog changes its own. */
  readonly item = input('[]');
  readonly id = input<string>();
  /** The number of pupils. */
  readonly stud = input(0);
  readonly image = input<string>();

  protected readonly books = linkedSignal<BookChoice[]>(() => (this.id() === '1' ? JSON.parse(this.item()) : []));
  protected readonly pupils = linkedSignal<PupilBook[]>(() =>
    this.id() === '2' ? JSON.parse(this.item()).map(pupilBook) : [],
  );
  protected readonly listed = computed(() => this.books().filter((row) => row.SelectedBook || row.isChange));

  private readonly chosen = signal<readonly Code[]>([]);
  private readonly active = computed<BookChoice[]>(() => replacements(JSON.parse(this.item())));
  protected readonly activeOptions = computed(() =>
    optionsOf(this.active().filter(({ BookId }) => !this.chosen().some((id) => sameCode(id, BookId)))),
  );
  /** The books taken from pupils, one entry for each. */
  private readonly pool = signal<readonly Book[]>([]);
  protected readonly poolOptions = computed(() => optionsOf(this.pool()));

  protected close(result?: unknown, role = 'success') {
    return this.dialog().close(result, role);
  }

  protected takeOff(book: BookChoice) {
    this.books.update((rows) => rows.map((row) => (row === book ? { ...row, SelectedBook: '', isChange: true } : row)));
  }

  protected putInPlace(book: BookChoice, chosen: Code) {
    this.books.update((rows) => replaced(rows, book, chosen));
    this.chosen.update((ids) => [...ids, chosen]);
  }

  protected refresh() {
    if (canRefresh(this.books(), this.stud())) return this.close('1001');
    return this.alertService.error('No Available books is library');
  }

  protected takeFrom(pupil: PupilBook) {
    this.pool.update((books) => [...books, { BookId: pupil.BookId, BookName: pupil.BookName }]);
    this.change(pupil, { BookId: '', BookName: '' });
  }

  protected giveTo(pupil: PupilBook, id: Code) {
    const place = this.pool().findIndex(({ BookId }) => sameCode(BookId, id));
    if (place < 0) return;
    this.change(pupil, this.pool()[place]);
    this.pool.update((books) => books.toSpliced(place, 1));
  }

  private change(pupil: PupilBook, book: Book) {
    this.pupils.update((rows) => rows.map((row) => (row === pupil ? { ...row, ...book } : row)));
  }

  protected submit() {
    const isSelection = this.id() === '1';
    if (isSelection && this.books().filter((row) => row.SelectedBook).length !== this.stud()) {
      this.alertService.error('Please select books');
      showFirstGap();
      return;
    }
    if (this.pupils().some(({ BookId }) => !BookId)) {
      this.alertService.error('Please Fill the Book for Students');
      showFirstGap();
      return;
    }
    return this.close({ id: this.id(), data: isSelection ? this.books() : this.pupils() });
  }
}
