import { Component, computed, inject, signal } from '@angular/core';
import type { DeletedShelfBook } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { DELETE_REASONS, ReasonService } from '../common/reason.service';

/** How an entry is settled: `MasterDelete` says it to the server. */
const SETTLEMENTS = [
  { name: 'Delete', icon: 'trash', MasterDelete: '1' },
  { name: 'Remove', icon: 'close', MasterDelete: '2' },
];
const OWN_WORDS = 4;

/** The books that teachers deleted from their class shelves, for the school to settle. */
@Component({
  selector: 'app-shelf-delete-books',
  imports: [UI],
  templateUrl: './shelf-delete-books.page.html',
  styleUrl: './shelf-delete-books.page.css',
})
export default class ShelfDeleteBooksPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly reasons = inject(ReasonService);
  private readonly school = inject(UserSessionService).school();

  private readonly rows = signal<DeletedShelfBook[]>([]);
  /** Settled here, with or without an answer. */
  private readonly sent = new Set<Code>();
  protected readonly entries = computed(() =>
    this.rows().map((row) => ({
      id: row.IndxId,
      name: row.BookName,
      facts: [
        { label: 'Teacher Name', value: row.TeacherName },
        { label: 'Class', value: row.ClsId },
        { label: 'Section', value: row.ClsSection },
        { label: 'Reason', value: reasonOf(row) },
      ],
      buttons: SETTLEMENTS.map((settlement) => ({ ...settlement, run: () => this.settle(row, settlement) })),
    })),
  );

  protected readonly list = new SavedRecord(
    () => this.ulorService.DeletedBkListFrmShelf(this.school),
    (answer) => this.rows.set(rowsOf(answer)),
  );

  readonly ionViewWillEnter = () => this.list.read();

  constructor() {
    onLateSave(this.ionViewWillEnter);
  }

  private async settle(
    { IndxId, DeletedBookId, BookName }: DeletedShelfBook,
    { name, MasterDelete }: (typeof SETTLEMENTS)[number],
  ) {
    const question = { header: name, subHeader: 'Are you sure ?', message: BookName, buttons: ['No', 'Yes'] as const };
    if (!(await this.reasons.confirm(question))) return;
    await this.list.save(async () => {
      const stored = await this.list.stored();
      // A busy server has settled nothing. But after the last book there is no list, either.
      if (!stored || (!stored.dataStatus && !this.sent.has(IndxId))) return this.alertService.outcome(stored);
      if (!rowsOf(stored).some((row) => sameCode(row.IndxId, IndxId))) {
        this.alertService.warning('This book has been settled meanwhile');
        return true;
      }
      this.sent.add(IndxId);
      const records = { BookId: DeletedBookId, IndxId, MasterDelete };
      return this.alertService.outcome(await this.ulorService.DeleteMisdBkListFrmMastr({ records }));
    });
  }
}

const reasonOf = ({ Reason, ReasonText }: DeletedShelfBook) =>
  sameCode(Reason, OWN_WORDS) ? ReasonText : DELETE_REASONS.find(({ value }) => sameCode(value, Reason))?.label;
