/*
 * Handles the life of a class shelf, from its first books through issues and shuffles to its
 * closing. It has no store of its own: the data is what the books room gives, with its registers,
 * shelves and deletions. A request is first matched to a shelf by school, class and section, and
 * the handlers then change that shelf object in place. Copies on the shelf and issues to pupils
 * are separate lists, so a route that takes a book away has to deal with both.
 */
import type {
  ShelfAssignment,
  ShelfAssignmentSave,
  ShelfBook,
  ShelfBookDeletion,
  ShelfBookSave,
  ShelfOwner,
  ShelfRemoval,
  TaggedBook,
} from '../../src/app/core/api/library.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import { findSchool, pupilsOf, schools } from '../core/school.ts';
import { newId, ok, refuse, room, type Call } from '../department/room.ts';
import { books, type Shelf } from './books.ts';

/**
 * In days.
 */
const FORTNIGHT = 14;

/** The class shelves: made, issued, shuffled, corrected and closed. The server adds and takes off what it is told to. */
export const shelves = room({
  data: (of) => of(books),
  open({ ulor, of }, data) {
    // Gives null for a book that the register doesn't list. The shelf's school must have a
    // register.
    const titleOf = ({ SchlId }: Shelf, id: number) =>
      data.registers[SchlId].find(({ BookId }) => BookId === id)?.name ?? null;
    const pupils = (shelf: Shelf) => pupilsOf(findSchool(of(schools), shelf.SchlId)!, shelf.ClsId, shelf.ClsSec);
    // School and class are compared as numbers, so '7' finds class 7, but the section must match
    // as it is. The result is the shelf itself and not a copy, which the changing routes rely on.
    const find = (SchlId: Code, cls: Code, section: Code) =>
      data.shelves.find(
        (shelf) => shelf.SchlId === Number(SchlId) && shelf.ClsId === Number(cls) && shelf.ClsSec === section,
      );
    // Queries name the class `Cls` and `Sec`, records `ClsId` and `ClsSec`; hence two ways to the
    // same search.
    const asked = ({ query }: Call) => find(query['SchlId'], query['Cls'], query['Sec']);
    const named = (record: ShelfOwner) => find(record.SchlId, record.ClsId, record.ClsSec);
    const owner = ({ SchlId, TchrId, ClsId, ClsSec }: Shelf): ShelfOwner => ({
      SchlId,
      TchrId,
      ClsId: String(ClsId),
      ClsSec,
    });

    // The first record alone decides the shelf, so a request needs at least one record and all of
    // them must be for the same class.
    const add = (records: ShelfBookSave[]) => {
      let shelf = named(records[0]);
      if (!shelf) {
        const { SchlId, TchrId, ClsId, ClsSec } = records[0];
        const place = { SchlId: Number(SchlId), TchrId: Number(TchrId), ClsId: Number(ClsId), ClsSec: String(ClsSec) };
        // With no issues and an empty `assigned`, the routes for issued books and for the current
        // fortnight refuse until the first issue.
        shelf = { ShelfId: newId(), ...place, copies: [], issues: [], ShuffleId: 0, assigned: '' };
        data.shelves.push(shelf);
      }
      for (const { BookId, BookCopies } of records) {
        const known = shelf.copies.find((row) => row.BookId === Number(BookId));
        // Copies add up: a book with 2 copies on the shelf and 1 in the record ends with 3, in one
        // row.
        if (known) known.BookCopies += Number(BookCopies);
        else shelf.copies.push({ BookId: Number(BookId), BookCopies: Number(BookCopies) });
      }
      return ok([], { message: 'Books Added to Shelf Successfully' });
    };

    const takeOff = (shelf: Shelf, BookId: Code, count: Code) => {
      const row = shelf.copies.find((row) => row.BookId === Number(BookId));
      // The count stops at 0: taking 3 from 1 leaves 0. The row stays on the shelf even then, and
      // a book that isn't there is passed over.
      if (row) row.BookCopies = Math.max(0, row.BookCopies - Number(count));
    };

    const close = (record: ShelfOwner) => {
      const shelf = named(record);
      if (!shelf) return refuse('No shelf found for this class');
      // The issues are part of the shelf and go with it. A later `add` for the class starts a new
      // shelf with a new id.
      data.shelves.splice(data.shelves.indexOf(shelf), 1);
      return ok([], { message: 'Shelf Closed Successfully' });
    };

    ulor.get('/LibrGetBooksFromShelf', (call) => {
      const shelf = asked(call);
      if (!shelf) return refuse('No Data Found');
      return ok(
        shelf.copies.map(({ BookId, BookCopies }, place): ShelfBook => ({
          ...owner(shelf),
          BookId,
          BookName: titleOf(shelf, BookId),
          BookCopies: String(BookCopies),
          ShelfId: place ? shelf.ShelfId : 0, // an older row came without
        })),
      );
    });

    ulor.post('/LibrCreateBooksShelf', ({ body }) => add(body.records));
    ulor.post('/LibrCreateDelBooksShelf', ({ body }) => add(body.records));

    ulor.get('/LibrGetAsignedBooksByStud', (call) => {
      const shelf = asked(call);
      if (!shelf?.issues.length) return refuse('No Data Found');
      // Goes by the pupils in the class now and not by the issues. Who came later gets a row with
      // BookId '0' and no issue id, and who left is not listed.
      return ok(
        pupils(shelf).map((pupil): ShelfAssignment => {
          const issue = shelf.issues.find(({ StudentId }) => StudentId === pupil.id);
          return {
            IndxId: issue?.IndxId ?? null,
            StudentId: pupil.id,
            StudentName: pupil.name,
            Gender: pupil.gender === 'Male' ? '1' : '2',
            BookId: String(issue?.BookId ?? 0),
            BookName: issue?.BookId ? titleOf(shelf, issue.BookId) : null,
            ...owner(shelf),
            TchrId: issue ? shelf.TchrId : null,
            ShuffleId: issue ? String(shelf.ShuffleId) : null,
            ShelfId: issue ? shelf.ShelfId : null,
            LastAssignDate: shelf.assigned,
          };
        }),
      );
    });

    ulor.get('/LibrGetAsignedBooksFrmTagging', (call) => {
      const shelf = asked(call);
      if (!shelf?.issues.length) return refuse('No Data Found');
      const { SchlId, TchrId } = shelf;
      // Lists the issues as they stand, so it includes pupils who have left the class and rows
      // with BookId 0.
      return ok(shelf.issues.map(({ StudentId, BookId }): TaggedBook => ({ StudentId, BookId, SchlId, TchrId })));
    });

    ulor.get('/LibrCrntWkData', (call) => {
      const shelf = asked(call);
      if (!shelf?.assigned) return refuse('No Data Found');
      // The time is cut off, so only whole days count. A shelf issued 5 days ago answers with its
      // id, one issued 15 days ago with '0'; day 14 itself already gives '0'.
      const days = (Date.parse(data.today()) - Date.parse(shelf.assigned.slice(0, 10))) / 86_400_000;
      return ok([{ Id: days < FORTNIGHT ? shelf.ShelfId : '0' }]);
    });

    /** `ShfId` is the number of the shuffle, once there is one. */
    ulor.get('/LibrGetBooksFromShelfDel', (call) => {
      const shelf = asked(call);
      // For shelf 700 with shuffle 3, `ShfId` must be 3; before the first shuffle the number is 0
      // and the shelf's own id is expected.
      if (!shelf || Number(call.query['ShfId']) !== (shelf.ShuffleId || shelf.ShelfId)) return refuse('No Data Found');
      // Only books held by pupils still in the class count as taken. If a book's single copy was
      // issued to someone who left, 1 - 0 leaves it free.
      const present = new Set(pupils(shelf).map(({ id }) => id));
      const held = shelf.issues.filter(({ StudentId }) => present.has(StudentId));
      const free = shelf.copies
        .map(({ BookId, BookCopies }) => ({
          BookId,
          BookName: titleOf(shelf, BookId),
          BookCopies: BookCopies - held.filter((issue) => issue.BookId === BookId).length,
        }))
        .filter(({ BookCopies }) => BookCopies > 0);
      return free.length ? ok(free) : refuse('No Data Found');
    });

    ulor.post('/LibrBooksAsgnToStud', ({ body }) => {
      const records: ShelfAssignmentSave[] = body.records;
      const shelf = named(records[0]);
      if (!shelf) return refuse('No shelf found for this class');
      // The new list replaces all earlier issues, so the request must name every pupil who is to
      // hold a book. Copies on the shelf don't change by issuing.
      shelf.issues = records.map(({ StudentId, BookId }) => ({
        IndxId: newId(),
        StudentId: Number(StudentId),
        BookId: Number(BookId),
      }));
      // The caller sets the number of the shuffle; it is not counted up here.
      shelf.ShuffleId = Number(records[0]['ShuffleId']);
      shelf.assigned = `${data.today()} 10:15:00`;
      return ok([], { message: 'Books Assigned Successfully' });
    });

    ulor.post('/LibrDeleteBooksFrmShelf', ({ body, user }) => {
      const { IndxId, BookId, ClsId, ClsSec, SchlId, Reason, ReasonText = '' }: ShelfBookDeletion = body.records;
      const shelf = named(body.records);
      const issue = shelf?.issues.find((row) => row.IndxId === Number(IndxId));
      // Both checks come before the first change, so a refused request leaves the shelf as it was.
      if (!shelf || !issue) return refuse('This book is not on the shelf');
      takeOff(shelf, BookId, 1);
      // The issue stays with BookId 0, so the pupil is still listed with an issue id but without a
      // book.
      issue.BookId = 0;
      // Without a reason the book leaves the shelf but no deletion is noted for the school.
      if (Reason) {
        data.deleted.push({
          IndxId: newId(),
          SchlId,
          DeletedBookId: Number(BookId),
          TeacherName: user['teacher_name'],
          ClsId,
          ClsSection: ClsSec,
          Reason,
          ReasonText,
        });
      }
      return ok([], { message: 'Book Deleted Successfully' });
    });

    ulor.post('/LibrRemoveBksFrmShelf', ({ body }) => {
      for (const record of body.records as ShelfRemoval[]) {
        const shelf = named(record);
        if (!shelf) return refuse('No shelf found for this class');
        takeOff(shelf, record.BookId, record.BookCopies);
        // Here the pupil's issue goes altogether, unlike in the deletion above, which keeps the
        // row with BookId 0.
        shelf.issues = shelf.issues.filter(({ StudentId }) => StudentId !== record.StudentId);
      }
      return ok([], { message: 'Books Removed Successfully' });
    });

    ulor.post('/LibrCloseBookShuffle', ({ body }) => close(body.records));
    ulor.post('/LibrCloseShelfAndShuffle', ({ body }) => close(body.records));
  },
});
