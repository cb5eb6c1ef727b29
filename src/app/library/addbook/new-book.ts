import { inject, Injectable } from '@angular/core';
import { Code, ResponseEnvelope, sameCode } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';
import { BookEntry, contentOf, entryOf } from './book-record';
import { BookRegister } from './book-register';

/** What `UnansweredService` remembers. */
const NEW_BOOK = 'library-book';

/** A new book that was sent. */
interface SentBook extends BookEntry {
  /** How many books the school had before. */
  total: Code;
  /** Once it was found in the register, to be corrected there. */
  BookId: Code;
}

/**
 * Did my new book arrive? When no answer came, only the register can tell. The next save looks there, and then:
 *
 * - The same book is entered, and it is there: it is saved, and nothing is sent.
 * - It was corrected since, and it is there: the correction is sent for that book.
 * - It isn't there: what is entered is sent as a new book.
 * - The register can't be read: nothing is sent.
 *
 * A book of another name, entered in a fresh form, is sent as a new one without a look.
 */
@Injectable()
export class NewBook {
  private readonly unanswered = inject(UnansweredService);
  private readonly register = inject(BookRegister);

  /** `isCorrection`: the same form has sent its book before. `post` gets the id of the book in the register, if it is there. */
  async save(entry: BookEntry, isCorrection: boolean, post: Post): Promise<ResponseEnvelope | undefined> {
    const before = await this.unanswered.sent<SentBook>(NEW_BOOK);
    if (!before || !(isCorrection || sameCode(before.BkNam, entry.BkNam))) return this.send(entry, '', post);

    const BookId = before.BookId || (await this.idOf(before));
    if (BookId === undefined) return undefined;
    const isSaved = BookId && !before.BookId && contentOf(before) === contentOf(entry); // a correction may have got lost, too
    if (!isSaved) return this.send(entry, BookId, post);
    await this.unanswered.settled(NEW_BOOK);
    return { dataStatus: true };
  }

  private send(entry: BookEntry, BookId: Code, post: Post) {
    const sent: SentBook = { ...entry, total: this.register.total, BookId };
    return this.unanswered.send(NEW_BOOK, sent, () => post(BookId));
  }

  /** Empty when the book isn't in the register, undefined when that can't be known. */
  private async idOf(sent: SentBook): Promise<Code> {
    const now = await this.register.read();
    if (!now) return undefined;
    // None has come since. A school without books is refused its list.
    if (sameCode(this.register.total, sent.total) && (sent.total !== '' || !now.dataStatus)) return '';
    const found = await this.register.find((book) => contentOf(entryOf(book)) === contentOf(sent));
    return found && (found.BookId ?? '');
  }
}

type Post = (BookId: Code) => Promise<ResponseEnvelope | undefined>;
