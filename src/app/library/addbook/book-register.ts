import { inject, Injectable } from '@angular/core';
import type { LibraryBookRow } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { BOOKS_OF_A_PAGE } from '../common/books';

/** All books of the school. The server hands them out page by page. */
@Injectable()
export class BookRegister {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);

  /** How many books the school has, as the latest reading tells. Empty when that isn't known. */
  total: Code = '';

  /**
   * The first book that fits, looked for on the page where it was seen last, then on all of them. An empty one when none
   * does: only a register that was read to its end tells that. Nothing when it can't be known.
   */
  async find(fits: (book: LibraryBookRow) => boolean, seenOn = 1): Promise<Partial<LibraryBookRow> | undefined> {
    const seen = seenOn > 1 ? (await this.read(seenOn))?.rows.find(fits) : undefined;
    if (seen) return seen;
    for (let page = 1; ; page++) {
      const { rows, all } = (await this.read(page)) ?? {};
      const book = rows?.find(fits);
      if (book || !all) return book;
      if (all.length < BOOKS_OF_A_PAGE || sameCode(this.total, page * BOOKS_OF_A_PAGE)) return {};
    }
  }

  /** A page of all books. `rows` has that page of the server's other lists, too: there a book may stand further up. */
  async read(page = 1) {
    const answer = await this.ulorService.BooksFrmShelfCntAndDet(this.session.school(), page);
    if (!answer) return undefined;
    const { dataStatus, result } = answer;
    // Past the last page it may be refused.
    if (dataStatus || page === 1) this.total = result?.BooksFrmShelfCount?.[0]?.TotBookCnt ?? '';
    const { BooksFrmShelfDetails: all, NoOfBooksAddedInShelf, NoOfBooksAvailableLibrary } = result ?? {};
    const rows = [all, NoOfBooksAddedInShelf, NoOfBooksAvailableLibrary].flatMap(rowsWithin);
    return { dataStatus, all: Array.isArray(all) ? all : undefined, rows };
  }
}
