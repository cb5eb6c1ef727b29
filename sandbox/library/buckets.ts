/*
 * Serves the class buckets and the books assigned from them. The starting data is cut from the
 * first school's register in the books room: a range of titles for each of two classes, and one
 * assignment per pupil of 8-A. The routes list lines and assignments by school, class and section,
 * page through the books that suit a class, and take in new lines and assignments. Rows keep class
 * and section as text, since the filter compares them with the query as they are.
 */
import type {
  AssignmentSave,
  BucketBookRow,
  BucketBookSave,
  ClassBook,
  SavedAssignmentRow,
} from '../../src/app/core/api/library.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import { pupilsOf, schools } from '../core/school.ts';
import { newId, ok, refuse, room, save, type Call } from '../department/room.ts';
import { books, booksFor } from './books.ts';

/** With the class section. */
type KeptAssignment = SavedAssignmentRow & { SchlId: Code; Cls: Code; Sec: Code };

/** The older class buckets: books with a quantity each, and what every pupil has had of them. */
export const buckets = room({
  data(of) {
    const [school] = of(schools);
    const register = of(books).registers[school.id];
    // Takes the class first and returns a mapper for books, so `place` is the position within that
    // class's slice. Only the first line of 7-A gets the quantity '2'.
    const line =
      (cls: number, section: string) =>
      (book: (typeof register)[number], place: number): BucketBookRow & { IndxId: Code } => ({
        IndxId: newId(),
        SchlId: school.id,
        TchId: '1003',
        BkId: String(book.BookId),
        BkNme: book.name,
        BkCpy: String(book.copies),
        BkQty: place || cls === 8 ? '1' : '2',
        Cls: String(cls),
        Sec: section,
      });
    // Classes 7 and 8 both fall in grade band 2, so one list serves both. The slices 0 to 15 and
    // 20 to 35 don't overlap.
    const stocked = booksFor(register, 7).filter(({ copies }) => copies > 1);
    const pupils = pupilsOf(school, 8, 'A');
    return {
      /** In 7-A nobody has a book yet; 8-A has one copy less than pupils. */
      lines: [...stocked.slice(0, 16).map(line(7, 'A')), ...stocked.slice(20, 36).map(line(8, 'A'))],
      assignments: pupils.map((pupil, place): KeptAssignment => {
        // The first two pupils get the same title: places 0 and 1 both give index 20, place 2
        // gives 21. With 17 pupils the last one reaches 35, the end of the slice for 8-A.
        const id = String(stocked[20 + Math.max(0, place - 1)].BookId);
        return {
          IndexId: newId(),
          SchlId: school.id,
          Cls: '8',
          Sec: 'A',
          StuId: pupil.id,
          StuName: pupil.name,
          Gender: pupil.gender === 'Male' ? '1' : '2',
          CurBkId: id,
          BkId: id,
        };
      }),
    };
  },

  open({ ulor, of }, data) {
    const ofClass =
      ({ query }: Call) =>
      (row: Pick<KeptAssignment, 'SchlId' | 'Cls' | 'Sec'>) =>
        String(row.SchlId) === query['SchlId'] && row.Cls === query['Cls'] && row.Sec === query['Sec'];
    // An empty list is answered as a refusal, not as an empty success.
    const listed = (rows: object[]) => (rows.length ? ok(rows) : refuse('No Data Found'));

    ulor.get('/BktListCrtGet', (call) => listed(data.lines.filter(ofClass(call))));
    ulor.get('/TchAssBkGet', (call) => listed(data.assignments.filter(ofClass(call))));

    ulor.get('/CrteBuktListByClass', ({ query }) => {
      const own = booksFor(of(books).registers[query['SchlId']] ?? [], query['Class']);
      // `limit` is a page number here, not a size: 1 gives books 0 to 49 and 2 gives 50 to 99.
      // `TtlBks` counts all the suitable books, not those of the page.
      const page = own.slice((Number(query['limit']) - 1) * 50, Number(query['limit']) * 50);
      return ok({
        TtlBks: String(own.length),
        data: page.map(({ BookId, name, copies }): ClassBook => ({
          IndexId: BookId,
          BkName: name,
          BkCopies: String(copies),
        })),
      });
    });

    ulor.post('/BktListCrtCUD', ({ body }) => {
      for (const { BkNam, ...row } of body.records as BucketBookSave[]) {
        // Each record becomes a line of its own, even if the book is already in the bucket. `Cls`
        // must be text here or `ofClass` would not find the line.
        data.lines.push({ ...row, BkId: String(row.BkId), Cls: String(row.Cls), BkNme: BkNam, IndxId: newId() });
      }
      return ok([], { message: 'Bucket Saved Successfully' });
    });

    ulor.post('/TchAssBkCUD', ({ body }) => {
      for (const { IndxId, StuId, BookId, BkId, gender, name } of body.records as AssignmentSave[]) {
        // School, class and section come from the pupil's own entry, not from the record, so
        // `StuId` must belong to a pupil of one of the schools. 'Male' is stored as '1' and
        // 'Female' as '2'; other values stay as they came.
        const pupil = of(schools)
          .flatMap(({ id, pupils }) => pupils.map((own) => ({ ...own, school: id })))
          .find(({ id }) => id === Number(StuId))!;
        save(data.assignments, {
          IndexId: IndxId,
          SchlId: pupil.school,
          Cls: String(pupil.class_studying_id),
          Sec: pupil.class_section,
          ...{ StuId, StuName: name, Gender: { Male: '1', Female: '2' }[gender as string] ?? gender },
          ...{ CurBkId: BookId, BkId },
        });
      }
      return ok([], { message: 'Books Assigned Successfully' });
    });
  },
});
