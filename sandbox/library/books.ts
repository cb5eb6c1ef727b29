import type {
  DeletedShelfBook,
  FreeCopies,
  LibraryBookRow,
  LibraryBooks,
  LibraryFile,
  ShelfChoice,
  ShelfPupil,
} from '../../src/app/core/api/library.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import { day } from '../department/dates.ts';
import { ok, refuse, room } from '../department/room.ts';
import { findSchool, pupilsOf, schools, type Pupil, type School } from '../core/school.ts';
import { titles } from './titles.ts';

export interface Book {
  BookId: number;
  name: string;
  copies: number;
  /** The grade band that it suits, 1 to 4. */
  grade: number;
  genre: number;
  remarks: string;
}

export interface Shelf {
  ShelfId: number;
  SchlId: number;
  TchrId: number;
  ClsId: number;
  ClsSec: string;
  /** How many copies of each book stand on it. */
  copies: { BookId: number; BookCopies: number }[];
  /** Who holds which book; empty before the first issue. */
  issues: Issue[];
  ShuffleId: number;
  /** Of the last issue or shuffle. */
  assigned: string;
}

export interface Issue {
  IndxId: number;
  StudentId: number;
  /** 0 when the pupil holds none. */
  BookId: number;
}

const genres = ['Stories', 'Science', 'History', 'Poems', 'Travel', 'Biography', 'Drama', 'Folk tales', 'Art'];
/** The genre that needs remarks. */
const OTHER_GENRE = 11;

const register = ({ id }: School): Book[] =>
  Object.entries(titles)
    .flatMap(([grade, names]) => names.map((name) => ({ name, grade: Number(grade) })))
    .map((book, index) => ({
      BookId: id * 1000 + index + 1,
      ...book,
      // Most titles are there once or a few times; of some the last copy is gone.
      copies: [3, 1, 2, 5, 1, 0, 4, 1, 12, 2][index % 10],
      genre: index % 13 === 12 ? OTHER_GENRE : (index % genres.length) + 1,
      remarks: index % 13 === 12 ? 'Gift of the village library' : '',
    }));

interface Plan {
  section: string;
  TchrId: number;
  /** Days since the last issue. */
  issued: number;
  ShuffleId: number;
  /** Copies more or less than there are pupils. */
  surplus?: number;
}

const plans: Plan[] = [
  { section: '7-A', TchrId: 1003, issued: 5, ShuffleId: 3 }, // in the middle of a fortnight
  { section: '7-B', TchrId: 1003, issued: 15, ShuffleId: 1 }, // due for a shuffle
  { section: '8-A', TchrId: 1003, issued: 20, ShuffleId: 2, surplus: 1 }, // a pupil left, the book came back
  { section: '5-A', TchrId: 1002, issued: 16, ShuffleId: 1, surplus: -1 }, // a pupil came
];

const bandOf = (classId: number) =>
  classId > 12 ? undefined : classId > 10 ? 4 : classId > 8 ? 3 : classId > 5 ? 2 : 1;

export const booksFor = (books: readonly Book[], classId: unknown) => {
  const band = bandOf(Number(classId));
  return band ? books.filter(({ grade }) => grade === band) : [...books];
};

function shelfOf(school: School, books: Book[], plan: Plan, index: number): Shelf {
  const [classId, section] = plan.section.split('-');
  const pupils = pupilsOf(school, classId, section);
  const surplus = plan.surplus ?? 0;
  // Each class takes its own stretch of the books.
  const titles = booksFor(books, classId).filter(({ copies }) => copies > 0);
  const copies = titles
    .slice(index * 18, index * 18 + pupils.length + surplus)
    .map(({ BookId }) => ({ BookId, BookCopies: 1 }));
  return {
    ShelfId: 700 + index,
    SchlId: school.id,
    TchrId: plan.TchrId,
    ClsId: Number(classId),
    ClsSec: section,
    copies,
    issues: copies.map(({ BookId }, place) => ({
      IndxId: 9000 + index * 100 + place,
      StudentId: pupils[place]?.id ?? school.id * 10000 + 9999, // who left is not in the school's list any more
      BookId,
    })),
    ShuffleId: plan.ShuffleId,
    assigned: `${day(-plan.issued)} 10:15:00`,
  };
}

/** With its school. */
export type KeptDeletion = DeletedShelfBook & { SchlId: Code };

/** What teachers took off their shelves with a reason, until the school has settled it. */
const deletedBooks = (school: School, books: Book[]): KeptDeletion[] =>
  ['1', '2', '3', '4'].map((Reason, index) => ({
    IndxId: 31 + index,
    SchlId: school.id,
    DeletedBookId: booksFor(books, 6 + index)[index * 3].BookId,
    TeacherName: school.staff[2].teacher_name,
    ClsId: 6 + index,
    ClsSection: 'A',
    Reason,
    ReasonText: Reason === '4' ? 'மழையில் நனைந்துவிட்டது' : '',
  }));

/** The school libraries: the register of books, the class shelves and what was deleted from them. */
export const books = room({
  data(of) {
    const [school, ...others] = of(schools);
    const own = register(school);
    return {
      registers: Object.fromEntries([
        [school.id, own],
        ...others.map((other) => [other.id, register(other)]),
      ]) as Record<string, Book[]>,
      shelves: plans.map((plan, index) => shelfOf(school, own, plan, index)),
      deleted: deletedBooks(school, own),
      /** The department's day: a test may go on to a later one. */
      today: () => day(),
    };
  },

  open({ ulor, files, of }, data) {
    const registerOf = (school: unknown) => data.registers[String(school)] ?? [];
    const shelved = (BookId: number) =>
      data.shelves
        .flatMap(({ copies }) => copies.filter((row) => row.BookId === BookId))
        .reduce((sum, row) => sum + row.BookCopies, 0);

    const choice = (SchlId: Code, book: Book): ShelfChoice => ({
      BookId: book.BookId,
      BookName: book.name,
      BookGrade: String(book.grade),
      NumBooks: String(book.copies),
      BookCopies: String(book.copies),
      AvailBookCopies: String(book.copies - shelved(book.BookId)),
      ShelfId: null,
      SchlId,
    });

    for (const { id } of of(schools)) {
      // The file is made in the night: it doesn't know what was shelved since.
      const listed = registerOf(id).map((book) => ({ ...choice(id, book), AvailBookCopies: String(book.copies) }));
      files.resource[`lib_list/library_list_schoolwise_${id}_json.json`] = (): LibraryFile => ({
        DateTime: `${data.today()} 02:00:00`,
        Library_list: listed,
      });
    }

    ulor.get('/LibrRecentBooksForShelfCrtn', ({ query }) => {
      const changed = registerOf(query['SchlId']).filter(({ BookId }) => shelved(BookId));
      if (!changed.length) return refuse('No Data Found');
      return ok(
        changed
          .map((book) => choice(query['SchlId'], book))
          .map(({ BookId, AvailBookCopies }): FreeCopies => ({ BookId, AvailBookCopies })),
      );
    });

    ulor.get('/LibrBooksForShelfCrtn', ({ query }) => {
      const free = booksFor(registerOf(query['SchlId']), query['Cls']).filter(
        (book) => book.copies > shelved(book.BookId),
      );
      return ok(pageOf(free, query['Page']).map((book) => choice(query['SchlId'], book)));
    });

    ulor.get('/LibrBooksFrmShelfCntAndDet', ({ query }) => {
      const all = registerOf(query['SchlId']);
      if (!all.length) return refuse('No Data Found');
      const rows = all.map((book): LibraryBookRow => ({
        BookId: book.BookId,
        book_name: book.name,
        book_copies: String(book.copies),
        book_grade: String(book.grade),
        book_genre: book.genre,
        book_remarks: book.remarks,
        InShelf: shelved(book.BookId) ? '1' : '0',
      }));
      const [inShelf, inLibrary] = [
        rows.filter((row) => row.InShelf === '1'),
        rows.filter((row) => row.InShelf === '0'),
      ];
      const answer: LibraryBooks = {
        BooksFrmShelfCount: [
          { TotBookCnt: rows.length, ShelfBkCnt: String(inShelf.length), RemainBkCnt: inLibrary.length },
        ],
        BooksFrmShelfDetails: pageOf(rows, query['Page']),
        NoOfBooksAddedInShelf: pageOf(inShelf, query['Page']),
        NoOfBooksAvailableLibrary: pageOf(inLibrary, query['Page']),
      };
      return ok(answer);
    });

    ulor.get('/LibrBookGenreGet', () =>
      ok([
        ...genres.map((BookGenre, index) => ({ IndxId: index + 1, BookGenre })),
        { IndxId: OTHER_GENRE, BookGenre: 'Others' },
      ]),
    );

    ulor.get('/StudentsListFrmMstr', ({ query }) => {
      const school = findSchool(of(schools), query['schId']);
      const pupils = school ? pupilsOf(school, query['classId'], query['section']) : [];
      return pupils.length ? ok(pupils.map(masterRow)) : refuse('Student list is empty');
    });
  },
});

/** The server hands its lists out by the hundred. */
const pageOf = <T>(rows: readonly T[], page: unknown): T[] => rows.slice((Number(page) - 1) * 100, Number(page) * 100);

/** Gender 1 is a boy and 2 a girl; one pupil of class 6 has another code. */
const masterRow = (pupil: Pupil, place: number): ShelfPupil => ({
  id: pupil.id,
  name: pupil.name,
  gender: pupil.class_studying_id === 6 && place === 4 ? '3' : pupil.gender === 'Male' ? '1' : '2',
  phone_number: pupil.phone_number,
  group_code_id: null,
  unique_id_no: pupil.user_id,
});
