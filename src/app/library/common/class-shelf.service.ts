import { inject, Injectable } from '@angular/core';
import type { ShelfAssignment, ShelfBook, ShelfOwner } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { withQuery } from '../../core/http/address';
import { Code, ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { ChosenBook, copiesByBook, isGone, isId } from './books';

/** A class section, as the pages hand it to each other in their address. */
export interface ClassSection {
  SchlD: string;
  ClsID: string;
  Sectn: string;
}

/** What the server has of a class: the shelf, and who holds which book. Undefined what there is none of. */
export interface ShelfReading {
  shelf?: ShelfBook[];
  issue?: ShelfAssignment[];
  /** Why there is no shelf, in the server's words. */
  refusal?: string;
}

interface SaveOptions {
  chosen?: () => Promise<readonly ChosenBook[] | undefined>;
  isLeft?: () => boolean;
  isQuiet?: () => boolean;
}

type Outcome = 'saved' | 'changed' | 'taken' | 'refused' | 'unanswered';

/** The class's library page. */
export const dashboardOf = ({ SchlD, ClsID, Sectn }: ClassSection) =>
  withQuery('/library-tabs/new-dashboard', { SchlD, ClsID, Sectn });

/** The shelf of a class section on the server. */
@Injectable({ providedIn: 'root' })
export class ClassShelfService {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly turns = inject(SaveTurns);

  /** What every reading asks for. */
  of({ SchlD, ClsID, Sectn }: ClassSection): [Code, Code, Code, Code] {
    return [SchlD, this.session.teacher_id(), ClsID, Sectn];
  }

  /** What every record carries. */
  owner({ SchlD, ClsID, Sectn }: ClassSection): ShelfOwner {
    return { SchlId: SchlD, TchrId: this.session.teacher_id(), ClsId: ClsID, ClsSec: Sectn };
  }

  /** Undefined when it is not known; only a refusal means that there is none. */
  async read(section: ClassSection): Promise<ShelfReading | undefined> {
    const [shelf, issue] = await Promise.all([
      this.ulorService.GetBooksFromShelf(...this.of(section)),
      this.ulorService.GetAsignedBooksByStud(...this.of(section)),
    ]);
    return shelf && issue && { shelf: rowsIfAny(shelf), issue: rowsIfAny(issue), refusal: shelf.message };
  }

  /** Names the chosen books whose copies another class has taken meanwhile; false when there are none. */
  private tellGone(books: readonly ChosenBook[]): boolean {
    const titles = books.filter(isGone).map((book) => book.BookName);
    if (titles.length) this.alertService.warning(`Taken by another class meanwhile: ${titles.join(', ')}`, 5000);
    return !!titles.length;
  }

  /**
   * Right before a save: whether the server still has what the page has read. Another phone may have been at it since, or a
   * save of this one whose answer got lost. Undefined when it can't be asked.
   */
  async isStill(section: ClassSection, known: ShelfReading): Promise<boolean | undefined> {
    let now = await this.read(section);
    if (now && !(now.shelf && now.issue)) now = await this.read(section); // a busy server refuses its lists, too
    return now && isSame(now, known);
  }

  /**
   * Sends what is to be saved, unless something has changed: then the page has to show what is there now. `chosen` reads
   * the books that go on the shelf with their free copies: what other classes have taken must be chosen anew. With
   * `isLeft` nothing is sent or said for a page that was left meanwhile; `isQuiet` says nothing of a success.
   */
  save(
    section: ClassSection,
    known: ShelfReading,
    send: () => Promise<ResponseEnvelope | undefined>,
    { chosen = async () => [], isLeft = () => false, isQuiet = () => false }: SaveOptions = {},
  ): Promise<Outcome> {
    return this.inTurn(section, async () => {
      const [isStill, books] = await Promise.all([this.isStill(section, known), chosen()]);
      if (isLeft()) return 'refused';
      if (isStill === false) {
        this.alertService.warning('The books of this class have changed meanwhile. This is how they stand now', 4000);
        return 'changed';
      }
      if (isStill && books && this.tellGone(books)) return 'taken';
      const answer = isStill && books ? await send() : undefined;
      if (isQuiet() && answer?.dataStatus) return 'saved';
      if (this.alertService.outcome(answer)) return 'saved';
      return answer ? 'refused' : 'unanswered';
    });
  }

  /** What changes a class's shelf waits for what is under way, also on a page that was left. */
  inTurn<T>(section: ClassSection, task: () => Promise<T>): Promise<T> {
    return this.turns.take(`shelf ${JSON.stringify(section)}`, task);
  }
}

/** Undefined for a refusal: there is no such list. */
export const rowsIfAny = <T>(answer: ResponseEnvelope<T[]>): T[] | undefined =>
  answer.dataStatus ? (rowsOf(answer) as T[]) : undefined;

const isSame = (some: ShelfReading, others: ShelfReading) => printOf(some) === printOf(others);

/** The copies on the shelf and in the pupils' hands, in whatever order and form they arrive. */
const printOf = ({ shelf, issue }: ShelfReading) =>
  JSON.stringify([
    shelf &&
      copiesByBook(shelf)
        .map(({ BookId, BookCopies }) => `${BookId}:${BookCopies}`)
        .sort(),
    issue
      ?.filter((row) => isId(row.BookId))
      .map((row) => `${row.StudentId}:${row.BookId}:${row.ShuffleId}`)
      .sort(),
  ]);
