import { Component, computed, inject, signal } from '@angular/core';
import type { ShelfAssignment, ShelfBook, ShelfPupil, TaggedBook } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { onLateSave } from '../../core/ui/on-late-save';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { countOf, firstId, isId, sumOf } from '../common/books';
import { ClassPage } from '../common/class-page';
import { ClassSection, ClassShelfService, rowsIfAny, ShelfReading } from '../common/class-shelf.service';
import { ReasonService } from '../common/reason.service';
import { mismatchOf, surplusOf } from './reconciliation';

const CLOSE_REASONS = [
  'மாணவர்களின் விருப்பம்',
  'புத்தகங்களை புதுபிக்க',
  'புத்தகங்கள் சேதமடைந்ததால்',
  'சில புத்தகங்கள் திரும்ப பெறப்படாததால்',
  'மாணவர்கள் புதிய புத்தகங்களை ஆய்வு செய்ய',
].map((label) => ({ label, value: label }));

interface Answers {
  shelf: ResponseEnvelope<ShelfBook[]>;
  pupils: ResponseEnvelope<ShelfPupil[]>;
}

/** The library of a class section: brings its shelf in line with its pupils, and leads to the shelf and the issue. */
@Component({
  selector: 'app-new-dashboard',
  imports: [UI],
  templateUrl: './new-dashboard.page.html',
  styles: `
    footer {
      padding: 4px 20px 20px;
      font-size: 0.9375rem;
      line-height: 1.5;
    }
    footer p {
      margin: 10px 0 0;
    }
    .note {
      font-weight: 600;
      color: var(--ion-color-danger);
    }
  `,
})
export default class NewDashboardPage extends ClassPage {
  private readonly ulorService = inject(UlorService);
  private readonly classShelf = inject(ClassShelfService);
  private readonly reasons = inject(ReasonService);

  /** Undefined when the class has none. */
  private readonly shelf = signal<ShelfBook[] | undefined>(undefined);
  private readonly pupils = signal(0);
  private readonly mayClose = signal(false);
  /** Changes when the page is left, or reads anew: what was begun before has no more say then. */
  private visit?: object;
  private issue?: ShelfAssignment[];

  protected readonly saved = new SavedRecord<ClassSection, Answers>(
    async (section) => {
      const { SchlD, ClsID, Sectn } = section;
      const askPupils = () => this.ulorService.StudentsListFrmMstr(SchlD, ClsID, Sectn);
      const [shelf, first] = await Promise.all([
        this.ulorService.GetBooksFromShelf(...this.classShelf.of(section)),
        askPupils(),
      ]);
      // A class without pupils loses its shelf; but a busy server refuses the list, too.
      const pupils = first && !first.dataStatus ? await askPupils() : first;
      return shelf && pupils && { shelf, pupils };
    },
    ({ shelf, pupils }, section) => {
      this.shelf.set(rowsIfAny(shelf));
      this.pupils.set(rowsOf(pupils).length);
      this.mayClose.set(false);
      this.issue = undefined;
      this.visit = {};
      void this.bringInLine(section, this.visit, !!pupils.dataStatus);
    },
  );

  protected readonly tiles = computed<MenuTile[]>(() => {
    const shelf = this.shelf();
    const section = { ...this.section() };
    const tile = (menu: string, image: string, page: string, query = {}): MenuTile => {
      return { menu, image: `library/${image}`, url: `/library-tabs/${page}`, query: { ...section, ...query } };
    };
    const lacksCopies = shelf && sumOf(shelf, 'BookCopies') < this.pupils() ? { Delete: 1 } : {};
    const own = shelf
      ? [
          tile('Shelf Creation', 'Shelf.svg', 'new-shelf-creation', lacksCopies),
          tile('Book Issue', 'Assignment.svg', 'new-assign-shuffle', lacksCopies),
        ]
      : [tile('Shelf Creation', 'Shelf.svg', 'library-dashboard')];
    if (!this.mayClose()) return own;
    return [...own, { menu: 'Manual Shlef Close', image: 'library/Delete_Book.svg', action: this.closeByHand }];
  });

  readonly ionViewWillEnter = () => this.saved.read(this.section());

  constructor() {
    super();
    onLateSave(this.ionViewWillEnter);
  }

  ionViewWillLeave() {
    this.visit = undefined;
    this.saved.forget();
  }

  private async bringInLine(section: ClassSection, visit: object, hasPupils: boolean) {
    const isOver = () => visit !== this.visit;
    const place = this.classShelf.of(section);
    const tagging = hasPupils ? await this.ulorService.LibrGetAsignedBooksFrmTagging(...place) : undefined;
    if (isOver() || (hasPupils && !tagging)) return;
    const issued = await this.ulorService.GetAsignedBooksByStud(...place);
    if (isOver() || !issued) return;
    const issue = (this.issue = rowsIfAny(issued));
    if (!hasPupils) return void (issue || (await this.close(section, visit)));

    const shuffle = countOf(firstId(issue ?? [], 'ShuffleId'));
    // Without pupils or held books the lists can't tell which copy is one too many.
    if (this.pupils() && issue?.some(({ BookId }) => isId(BookId))) {
      if (shuffle > this.pupils() && (await this.close(section, visit))) return;
      if (!isOver()) await this.removeStrayCopies(section, visit, issue, tagging && rowsIfAny(tagging));
    }
    if (isOver() || !tagging?.dataStatus) return;
    const week = await this.ulorService.LibrCrntWkData(...place);
    if (!isOver() && week) this.mayClose.set(shuffle >= 1 && !isId(rowsOf(week)[0]?.Id));
  }

  private async removeStrayCopies(
    section: ClassSection,
    visit: object,
    issue: ShelfAssignment[],
    tagging?: TaggedBook[],
  ) {
    const shelf = this.shelf() ?? [];
    const { ClsId, ClsSec } = this.classShelf.owner(section);
    const hasSurplus = this.pupils() < sumOf(shelf, 'BookCopies');
    const records = hasSurplus
      ? surplusOf(shelf, issue)
      : tagging
        ? mismatchOf(shelf, issue, tagging, { ClsId, ClsSec })
        : [];
    if (!records.length) return;
    // Not twice, when the page was left and opened again meanwhile.
    const hasChanged = await this.classShelf.inTurn(section, async () => {
      const isStill = await this.classShelf.isStill(section, this.known());
      if (isStill === undefined || visit !== this.visit) return false;
      return !isStill || !!(await this.ulorService.LibrRemoveBksFrmShelf({ records }))?.dataStatus;
    });
    if (hasChanged) await this.loadShelf(section, visit);
  }

  protected readonly closeByHand = async () => {
    const { visit } = this;
    const section = this.section();
    const isSure = await this.reasons.confirm({
      header: 'Alert',
      subHeader: 'Shelf மற்றும் Shuffle மூடுதலில் நீங்கள் உறுதியாக இருக்கிறீர்களா?',
      buttons: ['Cancel', 'Ok'],
    });
    if (!isSure) return;
    const remarks = await this.reasons.choose(
      { header: 'Shelf & Shuffle Close Reason', buttons: ['Cancel', 'Submit'] },
      CLOSE_REASONS,
      'Please enter the valid information for delete',
    );
    if (remarks && visit && visit === this.visit) await this.hold(() => this.close(section, visit, remarks));
  };

  /** Without remarks when the cycle has come to its end by itself. */
  private async close(section: ClassSection, visit: object, Remarks?: string): Promise<boolean> {
    const records = { ...this.classShelf.owner(section), ...(Remarks && { Remarks }) };
    const isLeft = () => visit !== this.visit;
    const send = () => this.ulorService.LibrCloseShelfAndShuffle({ records });
    const outcome = await this.classShelf.save(section, this.known(), send, { isLeft });
    if (isLeft()) return true;
    if (outcome === 'saved') await this.loadShelf(section, visit);
    if (outcome === 'changed') await this.saved.again();
    return outcome === 'saved' || outcome === 'changed';
  }

  private known(): ShelfReading {
    return { shelf: this.shelf(), issue: this.issue };
  }

  private async loadShelf(section: ClassSection, visit: object) {
    const now = await this.classShelf.read(section);
    if (!now || visit !== this.visit) return;
    this.shelf.set(now.shelf);
    this.issue = now.issue;
    this.mayClose.set(false);
  }
}
