import { inject, Injectable } from '@angular/core';
import type { LibraryBookRow } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { Code, rowsWithin } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { BOOKS_OF_A_PAGE } from '../common/books';

/** All books of the school. The server hands them out page by page. */
@Injectable()
export class BookRegister {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);

  /** How many books the school has, as the latest reading tells. Empty when that isn't known. */
  total: Code = '';

  /** Tells whether the server answered. */
  async readTotal(): Promise<boolean> {
    return !!(await this.readPage(1));
  }

  /**
   * The first book that fits, looked for from a page on, then on all of them. No `book` when none does; nothing at all when
   * that can't be known.
   */
  async find(fits: (book: LibraryBookRow) => boolean, firstPage = 1): Promise<{ book?: LibraryBookRow } | undefined> {
    for (let page = firstPage; ; page++) {
      const books = await this.readPage(page);
      if (!books) return undefined;
      const book = books.find(fits);
      if (book) return { book };
      if (books.length !== BOOKS_OF_A_PAGE) return firstPage > 1 ? this.find(fits) : {};
    }
  }

  private async readPage(page: number): Promise<LibraryBookRow[] | undefined> {
    const answer = await this.ulorService.BooksFrmShelfCntAndDet(this.session.school(), page);
    if (!answer) return undefined;
    // Past the last page it may be refused.
    if (answer.dataStatus || page === 1) this.total = answer.result?.BooksFrmShelfCount?.[0]?.TotBookCnt ?? '';
    return rowsWithin(answer.result?.BooksFrmShelfDetails);
  }
}
