/*
 * Reads three totals of the school's books and shows each as a tile that opens the matching list.
 * The answer sets `counts`, from which `tiles` is computed; a picked tile passes its id, title and
 * count to the details page in the address. The reading runs on entering and again after a late
 * save.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { LibraryBookCounts } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';

/** How many books the school's library has, on class shelves and free. Each number leads to its books. */
@Component({
  selector: 'app-booklist',
  imports: [UI],
  template: `
    <app-page heading="Books List" [backStep]="goBack">
      <app-saved [of]="answer">
        @if (counts()) {
          <div class="app-choices">
            @for (tile of tiles(); track tile.id) {
              <app-choice-row [image]="tile.image" (picked)="open(tile)">
                {{ tile.title }}
                <b>{{ tile.count }}</b>
              </app-choice-row>
            }
          </div>
        } @else {
          <p class="app-empty">No Data Found</p>
        }
      </app-saved>
    </app-page>
  `,
  styles: `
    b {
      display: block;
      font-size: 1.5rem;
      line-height: 1.3;
    }
  `,
})
export default class BooklistPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);

  /** Carried along to the pages that this one opens. */
  readonly totalbook = input<string>();

  /** Undefined when the server has none. */
  protected readonly counts = signal<LibraryBookCounts | undefined>(undefined);
  /**
   * The ids go to the details page as its `id`, where 2 and 3 choose a narrower list, so they
   * can't be renumbered here alone.
   */
  protected readonly tiles = computed(() => {
    const { TotBookCnt, ShelfBkCnt, RemainBkCnt } = this.counts() ?? {};
    return [
      { id: 1, title: 'Total no of books in library', image: 'library/library.svg', count: TotBookCnt },
      { id: 2, title: 'Total no of books added in shelf', image: 'library/Shelf.svg', count: ShelfBkCnt },
      { id: 3, title: 'No of books available in library', image: 'library/Stock.svg', count: RemainBkCnt },
    ];
  });

  /**
   * Asks for page 1 because the request needs a page, though just the counts are used. An accepted
   * answer without a count row gives `{}`, which is truthy: the tiles appear without numbers. A
   * refusal gives undefined and the template says that there is no data.
   */
  protected readonly answer = new SavedRecord(
    () => this.ulorService.BooksFrmShelfCntAndDet(this.session.school(), 1),
    ({ dataStatus, result }) => this.counts.set(dataStatus ? (result?.BooksFrmShelfCount?.[0] ?? {}) : undefined),
  );

  /**
   * An arrow field keeps `this` when handed to `onLateSave` as a bare function, and it is set
   * before the constructor body runs.
   */
  readonly ionViewWillEnter = () => this.answer.read();

  constructor() {
    onLateSave(this.ionViewWillEnter);
  }

  protected open({ id, title, count }: { id: number; title: string; count: unknown }) {
    // Details start at page 1, whichever page was open there before.
    const queryParams = { id, title, count, totalbook: this.totalbook(), page: 1 };
    return this.nav.navigateForward(['/library-tabs/bookdetails'], { queryParams });
  }

  protected readonly goBack = () =>
    this.nav.navigateBack(['/library-tabs/book-stock'], { queryParams: { id: 1, totalbook: this.totalbook() } });
}
