/*
 * Plays the library endpoints that change a school's stock of books and confirm deliveries. The
 * registers, class shelves and rows of deleted shelf books come from the books room, and the
 * handlers here edit them in place. The delivery list and its receipts are this room's own data.
 * Books are found by id across the registers of all schools, so the two helpers at the top of open
 * carry the update and both ways of deleting.
 */
import type {
  BookReceipt,
  BookReceiptChange,
  BookReceiptSave,
  DeletedShelfBook,
  DeletedShelfBookSettlement,
  DeliveredBook,
  LibraryBookDeletion,
  LibraryBookSave,
} from '../../src/app/core/api/library.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import { newId, ok, refuse, room, save } from '../department/room.ts';
import { schools } from '../core/school.ts';
import { books } from './books.ts';

/**
 * Ids come as numbers in some records and as text in others, so they are compared as text: 301 and
 * '301' are the same book.
 */
const same = (a: Code, b: Code) => String(a) === String(b);

const sent = [
  ['நீல வானம்', 'Kavimani N'],
  ['The Weaver and the Moon', 'Meera D'],
  ['கடலோரக் கிராமத்துச் சிறுவர்களும் அவர்கள் கண்டெடுத்த பழைய கலங்கரை விளக்கமும்', 'Ilango P'],
  ['Numbers All Around Us', 'Joseph S'],
  ['பறவைகளின் மொழி', 'Sivakami R'],
  ['Letters to a Young Scientist', 'Banu K'],
  ['எங்கள் ஊர் ஆறு', 'Thangaraj M'],
  ['First Steps in Electricity', 'Farook A'],
] as const;

/** What the school does with its register: books come, change and go, and deliveries are confirmed. */
export const stock = room({
  data(of) {
    // At the start only the second school has receipts; for another school /LibBookRcvdGetBySchl
    // refuses until one is saved.
    const town = of(schools)[1];
    return {
      /** The books that the department sent to every school. */
      master: sent.map(([BookTittle, AuthorName], index) => ({ IndxId: 301 + index, BookTittle, AuthorName })),
      /** The town has told what arrived; the second book didn't. */
      receipts: sent.map(([BookTittle], index): BookReceipt => ({
        ...{ IndxId: 901 + index, BookId: String(301 + index), BookTittle, SchoolId: town.id },
        ...{ StckRcvdYN: index === 1 ? '2' : 1, DfctvBksPrsnce: index === 2 ? '1' : 2 },
      })),
    };
  },

  open({ ulor, of }, data) {
    const library = of(books);
    // Gives the register array itself, not a copy, so a splice on it really removes the book. An
    // unknown id gives a new empty array, which lets callers search the result without a check.
    const registerHolding = (BookId: Code) =>
      Object.values(library.registers).find((register) => register.some((book) => same(book.BookId, BookId))) ?? [];
    const takeOut = (BookId: Code) => {
      const register = registerHolding(BookId);
      // For an unknown id the register is the empty fallback, place is -1 and nothing is removed.
      const place = register.findIndex((book) => same(book.BookId, BookId));
      if (place >= 0) register.splice(place, 1);
    };

    ulor.post('/SaveLibrBookDetails', ({ body }) => {
      // Only the first record of the list is read.
      const [{ IndxId, SchlId, BkNam, Bkcps, BkGenre, ReMarks, BkGrd }]: LibraryBookSave[] = body.records;
      // Number turns a text such as '12' into 12, so the register holds numbers whatever type the
      // form sends.
      const about = {
        name: BkNam,
        copies: Number(Bkcps),
        grade: Number(BkGrd),
        genre: Number(BkGenre),
        remarks: ReMarks,
      };
      const known = registerHolding(IndxId).find((book) => same(book.BookId, IndxId));
      // A known book is overwritten in place and keeps its BookId and its register. A book without
      // an id is new: it gets a fresh id, and the school's register is created if this is its
      // first book.
      if (known) Object.assign(known, about);
      else if (!IndxId) (library.registers[String(SchlId)] ??= []).push({ BookId: newId(), ...about });
      return ok();
    });
    ulor.post('/LibrDelBookFromMastr', ({ body }) => {
      const { BookId }: LibraryBookDeletion = body.records;
      // A register that was found contains the book, so a length of 0 can only mean that the id is
      // unknown.
      if (!registerHolding(BookId).length) return refuse('This book is not in the library');
      // This check must come before takeOut, or the shelf would keep a copy whose book is in no
      // register.
      if (library.shelves.some(({ copies }) => copies.some((row) => same(row.BookId, BookId)))) {
        return refuse('This book stands on a class shelf');
      }
      takeOut(BookId);
      return ok([], { message: 'Book Deleted Successfully' });
    });

    ulor.get('/LibrDeletedBkListFrmShelf', ({ query }) => {
      const rows = library.deleted.filter((row) => same(row.SchlId, query['SchlId']));
      if (!rows.length) return refuse('No Data Found');
      // The name is looked up at each request and isn't kept in the deleted row, so it is
      // undefined once the book has left the register.
      return ok(
        rows.map((row): DeletedShelfBook => ({
          ...row,
          BookName: registerHolding(row.DeletedBookId).find((book) => same(book.BookId, row.DeletedBookId))?.name,
        })),
      );
    });
    ulor.post('/LibrDeleteMisdBkListFrmMastr', ({ body }) => {
      const { BookId, IndxId, MasterDelete }: DeletedShelfBookSettlement = body.records;
      // Settling removes the row, so a second request for the same IndxId finds nothing and is
      // refused.
      const place = library.deleted.findIndex((row) => same(row.IndxId, IndxId));
      if (place < 0) return refuse('Already settled');
      library.deleted.splice(place, 1);
      // The row goes in either case; only the text '1' also takes the book out of the register,
      // and the message follows the same test.
      if (MasterDelete === '1') takeOut(BookId);
      return ok([], { message: MasterDelete === '1' ? 'Book Deleted Successfully' : 'Book Removed Successfully' });
    });

    ulor.get('/LibBookRcvdGetBySchl', ({ query }) => {
      const rows = data.receipts.filter((row) => same(row.SchoolId, query['SchlId']));
      return rows.length ? ok(rows) : refuse('No Data Found');
    });
    ulor.get('/LibBookMaster', ({ query }) => {
      const school = of(schools).find(({ id }) => same(id, query['SchoolId']));
      // Master rows belong to no school, so each answer gets the id of the school that asked, on a
      // copy.
      return school
        ? ok(data.master.map((row): DeliveredBook => ({ ...row, SchoolId: school.id })))
        : refuse('No Data Found');
    });
    ulor.post('/LibBookRcvd', ({ body }) => {
      for (const record of body.records as BookReceiptSave[]) {
        // The title comes from the master list and is put after the spread, so it replaces a title
        // in the request. BookId '302' gives 'The Weaver and the Moon'.
        const BookTittle = data.master.find(({ IndxId }) => same(IndxId, record.BookId))?.BookTittle;
        save(data.receipts, { ...record, BookTittle }, 'IndxId');
      }
      return ok([], { message: 'Saved Successfully' });
    });
    ulor.post('/LibBookRcvdUpdate', ({ body }) => {
      // Changes are stored as they come, without the lookup of the title that /LibBookRcvd does.
      for (const record of body.records as BookReceiptChange[]) save(data.receipts, record, 'IndxId');
      return ok([], { message: 'Updated Successfully' });
    });
  },
});
