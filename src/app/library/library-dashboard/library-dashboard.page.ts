import { Component, inject } from '@angular/core';
import type { ShelfAssignmentSave, ShelfPupil } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { Code, ResponseEnvelope, Row, rowsOf } from '../../core/http/envelope';
import { DialogController } from '../../core/ui/dialog-controller';
import { noBackButton } from '../../core/ui/no-back-button';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import AutoShelfCreationPage from '../auto-shelf-creation/auto-shelf-creation.page';
import { BookChoice, canRefresh, PupilBook } from '../auto-shelf-creation/book-choices';
import { countOf, oncePerBook, shelfIdOf, sumOf } from '../common/books';
import { ClassPage } from '../common/class-page';
import { ClassSection, ClassShelfService, dashboardOf, ShelfReading } from '../common/class-shelf.service';
import { ReasonService } from '../common/reason.service';
import { candidate, dealt, picked, setAside } from './deal';

/** For a class without a shelf: makes one by hand or, with the first issue, by itself. */
@Component({
  selector: 'app-library-dashboard',
  imports: [UI],
  template: `
    <app-page [heading]="'Shelf Creation (' + ClsID() + ' - ' + Sectn() + ')'" [backTo]="dashboard()">
      <app-tiles [perRow]="2" [tiles]="tiles" />
    </app-page>
  `,
})
export default class LibraryDashboardPage extends ClassPage {
  private readonly ulorService = inject(UlorService);
  private readonly classShelf = inject(ClassShelfService);
  private readonly reasons = inject(ReasonService);
  private readonly dialogCtrl = inject(DialogController);

  protected readonly tiles: readonly MenuTile[] = [
    { menu: 'Auto Shelf Creation & Assign', image: 'library/Auto.svg', action: () => this.createAll() },
    { menu: 'Manual Shelf Creation', image: 'library/Manual.svg', action: () => this.open('new-shelf-creation') },
  ];

  constructor() {
    super();
    noBackButton(); // the arrow is the way back
  }

  private open(page: string, query: Record<string, Code> = {}) {
    return this.nav.navigateForward([`/library-tabs/${page}`], { queryParams: { ...this.section(), ...query } });
  }

  private toDashboard(section: ClassSection) {
    return this.nav.navigateBack(dashboardOf(section));
  }

  private async createAll(): Promise<void> {
    const section = this.section();
    const begun = await this.begin(section);
    if (!begun || !this.isInView()) return;
    const { known, pupils, books } = begun;
    if (known.shelf) return void (await this.toDashboard(section));
    if (pupils.length > sumOf(books, 'AvailBookCopies')) {
      await this.reasons.confirm({
        header: 'Add Books',
        subHeader: 'Please add the book to continue the auto shelf creation',
        buttons: ['Ok'],
      });
      return void (await this.toDashboard(section));
    }

    let outcome: Awaited<ReturnType<typeof this.createShelf>> = 'unanswered';
    for (let offered = picked(books, pupils.length)!; outcome === 'unanswered';) {
      const chosen = await this.choose(offered, pupils.length);
      if (!chosen) return void (await this.open('new-shelf-creation'));
      outcome = await this.createShelf(section, known, chosen);
      if (!this.isInView()) return;
      offered = chosen; // stays for another try
    }
    if (outcome === 'taken') return this.createAll();
    if (outcome === 'changed') await this.toDashboard(section);
    if (outcome === 'saved') await this.issue(section, pupils);
  }

  /** Undefined once the user knows why it can't begin. */
  private async begin(section: ClassSection) {
    const known = await this.classShelf.read(section);
    if (!known) return this.refused(undefined);
    if (known.shelf) return { known, pupils: [], books: [] };
    const students = await this.ulorService.StudentsListFrmMstr(section.SchlD, section.ClsID, section.Sectn);
    if (!students?.dataStatus) return this.refused(students);
    const pupils = rowsOf(students);
    if (!pupils.length) return this.refused({ dataStatus: false, message: 'No Data Found' });
    const books = await this.readBooks(section);
    return books && { known, pupils, books };
  }

  private async readBooks(section: ClassSection): Promise<BookChoice[] | undefined> {
    const answer = await this.askForBooks(section);
    return answer?.dataStatus ? oncePerBook(rowsOf(answer), 'BookId').map(candidate) : this.refused(answer);
  }

  private askForBooks(section: ClassSection) {
    return this.ulorService.BooksForShelfCrtn(...this.classShelf.of(section), 1);
  }

  /** Other classes choose from the same library, and are offered the same books. What isn't offered any more is gone. */
  private async withFreeCopies(section: ClassSection, chosen: BookChoice[]): Promise<BookChoice[] | undefined> {
    const answer = await this.askForBooks(section);
    const copies = new Map(rowsOf(answer).map((row) => [String(row.BookId), row.AvailBookCopies]));
    return answer && chosen.map((row) => ({ ...row, AvailBookCopies: copies.get(String(row.BookId)) }));
  }

  private refused(answer: ResponseEnvelope | undefined): undefined {
    this.alertService.refused(answer);
  }

  /** The books that the teacher agrees to; undefined when they shall be chosen by hand. */
  private async choose(offered: BookChoice[], pupils: number): Promise<BookChoice[] | undefined> {
    for (;;) {
      const answer = await this.ask({ item: JSON.stringify(offered), id: '1', stud: pupils });
      if (answer !== '1001') return answer?.data;
      const others = canRefresh(offered, pupils) ? picked(setAside(offered), pupils) : undefined;
      if (others) offered = others;
      else this.alertService.error('No Available books is library');
    }
  }

  private async ask(componentProps: Row): Promise<any> {
    const component = AutoShelfCreationPage;
    const modal = await this.dialogCtrl.create({ component, componentProps, backdropDismiss: false });
    await modal.present();
    return (await modal.onDidDismiss()).data;
  }

  private createShelf(section: ClassSection, known: ShelfReading, books: BookChoice[]) {
    const { TchrId, ClsId, ClsSec } = this.classShelf.owner(section);
    const records = books
      .filter(({ SelectedBook }) => countOf(SelectedBook))
      .map(({ SchlId, BookId, SelectedBook }) => {
        return { IndxId: '', SchlId, TchrId, ClsId, ClsSec, BookId, BookCopies: SelectedBook };
      });
    const send = () => this.ulorService.CreateBooksShelf({ records });
    const chosen = () => this.withFreeCopies(section, books);
    return this.hold(() => this.classShelf.save(section, known, send, { chosen, isQuiet: this.isInView }));
  }

  private async issue(section: ClassSection, pupils: ShelfPupil[]) {
    const known = await this.classShelf.read(section);
    if (!known?.shelf) return this.refused(known && { dataStatus: false, message: known.refusal });
    if (!this.isInView()) return undefined;
    const { rows, left } = dealt(pupils, known.shelf);
    if (left) return this.open('new-assign-shuffle', left < 0 ? { Delete: 1 } : {});

    const { SchlId, TchrId, ClsId, ClsSec } = this.classShelf.owner(section);
    const ShelfId = shelfIdOf(known.shelf);
    for (let offered = rows; ;) {
      const answer = await this.ask({ item: JSON.stringify(offered), id: '2' });
      if (!answer) return this.open('new-assign-shuffle');
      const records = answer.data.map(({ id, BookId }: PupilBook): ShelfAssignmentSave => {
        return { IndxId: '', SchlId, TchrId, StudentId: id, ClsId, ClsSec, BookId, ShelfId, ShuffleId: 1 };
      });
      const send = () => this.ulorService.BooksAsgnToStud({ records });
      const outcome = await this.hold(() => this.classShelf.save(section, known, send));
      if (!this.isInView()) return undefined;
      if (outcome !== 'unanswered') return this.toDashboard(section);
      offered = answer.data; // stays for another try
    }
  }
}
