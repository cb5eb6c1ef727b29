/*
 * Runs the reading campaign from data in memory: what pupils read per term, and how many copies of
 * the campaign's books schools report. Book lists are computed from one table of titles, while
 * readings and stocks are kept in the room and changed by the two store routes. The counts per
 * section and the status per term are worked out from the readings on each request, so a saved
 * reading shows in them at once. Ids come as numbers or as text, and lookups go through `same` for
 * that reason.
 */
import type {
  CampaignBook,
  CampaignBookRow,
  CampaignMessage,
  CampaignStock,
  CampaignTerm,
  ClassLevelCounts,
  ClassStatusRow,
  PupilReading,
  PupilReadingRow,
  ReadingRecord,
  TermStatusRow,
} from '../../src/app/core/api/library.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import { ok, refuse, room, save } from '../department/room.ts';
import { findSchool, pupilsOf, schools, type School } from '../core/school.ts';

/**
 * The order matters. The row gives `LevelId`, and the place in the flattened list gives the book
 * ids: 0 to 7 for the first level, 8 to 13 for the second, 14 to 18 for the third and 19 to 22 for
 * the fourth. Moving a title shifts the ids after it and the books that the starting readings
 * point to. Titles are split at a comma and a space, so none may contain that pair.
 */
const titles = [
  ['நுழை', 'பட்டம் பற பற, குட்டி ஆடு, Red Ball, மழை வருது, அம்மாவின் சேலை, My Cat, சிவப்பு மீன், பூ பூத்தது'],
  ['நட', 'சந்தைக்குப் போன முயல், The Rain Tree, ஆற்றங்கரை ஆமை, Paper Boats, பாட்டியின் பூந்தோட்டம், நிலா எங்கே?'],
  ['ஓடு', 'மலை மேல் ஒரு பள்ளி, The Kite Maker, கடல் கடந்த கடிதம், Night Train, தேன் எடுத்த சிறுவர்கள்'],
  ['பற', 'விண்வெளியில் ஒரு வாரம், வரலாறு பேசும் கற்களும் அவற்றைத் தேடிச் சென்ற ஐந்து நண்பர்களும், The Last Lighthouse, காடு'],
] as const;

/** Each class has books of its own under the same titles; the ids of some are texts. */
const booksOf = (classId: number): CampaignBook[] =>
  titles
    .flatMap(([Level, names], index) =>
      names.split(', ').map((NameofBook) => ({ Level, LevelId: index + 1, NameofBook })),
    )
    .map((book, index) => ({ BookId: index % 2 ? classId * 100 + index : String(classId * 100 + index), ...book }));

/** The first term is over; nothing is recorded of the third. Some rows lack what others have. */
const terms = [
  { id: 1, level: 'Term 1', edit_status: null, TimePeriod: 'June - September', TermlyDetials: 'Completed' },
  { id: '2', level: 'Term 2', edit_status: 1, TimePeriod: 'October - December', TermlyDetials: 'Pending' },
  { id: 3, level: 'Term 3', edit_status: '1', TimePeriod: 'January - April', TermlyDetials: 'Not started' },
];

/**
 * Compares ids as text, so 2 equals '2'.
 */
const same = (a: Code, b: Code) => String(a) === String(b);

type KeptReading = PupilReading & Pick<ReadingRecord, 'id' | 'term' | 'student_id'>;

/** What is recorded at the start: most pupils in the first term, some in the second. */
function savedReadings(school: School): KeptReading[] {
  // Patterns handed out in turn. The numbers in `book_id` are places in the flattened list of
  // titles, not finished ids. Levels 5 and 6 stand for not applicable and long absent, as the
  // class counts below show, and carry no books.
  const levels: PupilReading[] = [
    { level_id: '1', book_count: 4, book_id: '0,1,2' },
    { level_id: 2, book_count: '5', book_id: '8,9,10' },
    { level_id: 5, book_count: null, book_id: null, not_appli: 20, reason: 'வெளிநாடு சென்றுள்ளார்' },
    { level_id: '6', book_count: '', book_id: '', not_appli: '', reason: 'Ill since June' },
    { level_id: 3, book_count: 12, book_id: '14,15' },
  ];
  // `every` thins out the pupils: 1 takes all of classes up to 8, 3 takes places 0, 3, 6 and so
  // on. The second index counts only those who are left, so ids run without gaps from 10000 in
  // term 1 and from 20000 in term 2.
  const recorded = (term: number, every: number) =>
    school.pupils
      .filter(({ class_studying_id }) => class_studying_id <= 8)
      .filter((_, index) => index % every === 0)
      .map((pupil, index) => {
        const { book_id, ...level } = levels[index % levels.length];
        // For a pupil of class 7, '8,9,10' becomes '708,709,710', the ids that `booksOf(7)` gives.
        // A null or empty `book_id` passes through unchanged.
        const ids =
          book_id &&
          String(book_id)
            .split(',')
            .map((id: string) => pupil.class_studying_id * 100 + Number(id));
        return { id: term * 10000 + index, term, student_id: pupil.id, ...level, book_id: ids && ids.join(',') };
      });
  return [...recorded(1, 1), ...recorded(2, 3)];
}

/** The reading campaign: what each pupil reads in a term, and the books that schools got for it. */
export const campaign = room({
  data(of) {
    // The sample needs at least two schools: readings belong to the first, and the last stock row
    // to the second.
    const [village, town] = of(schools);
    return {
      readings: savedReadings(village),
      /** How many copies the schools say they have. */
      stocks: [
        { id: 51, school_id: village.id, book_id: 1, stocks: 12 },
        { id: '52', school_id: village.id, book_id: 2, stocks: 0 },
        { id: 53, school_id: village.id, book_id: 3, stocks: '30' },
        { id: 54, school_id: town.id, book_id: 1, stocks: 3 },
      ] as Omit<CampaignStock, 'created_by'>[],
      message: {
        message: 'Reading week: every child reads one book of their own choice by Friday.',
        notapplicable: [
          { id: 11, label: 'Moved to another school' },
          { id: 12, label: 'சிறப்புக் கவனம் தேவைப்படும் மாணவர் (Child with special needs)' },
          { id: 20, label: 'Others' },
        ],
      } as CampaignMessage,
    };
  },

  open({ ulor, files, of }, data) {
    // A function, so the message is taken from the room's data when the file is asked for.
    files.data['lumaro_drasskol_test.json'] = () => data.message;

    const readingOf = (term: Code, pupil: Code) =>
      data.readings.find((row) => same(row.term, term) && same(row.student_id, pupil));

    /** The sections that somebody teaches, each with its pupils' levels in a term. */
    const sectionsOf = (teacher: Code, term: Code) =>
      of(schools).flatMap((school) => {
        const member = school.staff.find(({ teacher_id }) => same(teacher_id, teacher));
        // The staff entry lists sections as pairs joined by commas: '7-A,8-B' gives two. A school
        // without this teacher yields an empty text, whose single empty piece is filtered out
        // below, so it adds no sections.
        const taught = String(member?.class || '').split(',');
        return taught.filter(Boolean).map((pair) => {
          const [class_id, section] = pair.split('-');
          const pupils = pupilsOf(school, class_id, section);
          // Level 0 means that nothing is recorded: a pupil without a reading gives NaN, and a
          // null or empty level gives 0, and both end as 0.
          const levels = pupils.map(({ id }) => Number(readingOf(term, id)?.['level_id']) || 0);
          return {
            class_id,
            section,
            total: pupils.length,
            at: (level: number) => levels.filter((l) => l === level).length,
          };
        });
      });

    ulor.post('/TermMasterApi', () =>
      ok(terms.map(({ id, level, edit_status }): CampaignTerm => ({ id, level, edit_status }))),
    );
    // The columns follow the level numbers: 1 to 4 are the rows of `titles`, 5 and 6 the two cases
    // without reading.
    ulor.post('/ClsTchrWiseStudCount', ({ body }) =>
      ok(
        sectionsOf(body.TchrId, body.Term).map(({ class_id, section, total, at }): ClassLevelCounts => ({
          class_id,
          section,
          TotStudCount: String(total),
          NotUpdated: at(0),
          Enter: at(1),
          Walk: at(2),
          Run: at(3),
          Fly: at(4),
          NotApplicable: at(5),
          LongAbsent: at(6),
        })),
      ),
    );
    // `Updated` is everyone with a level, including those not applicable or long absent: 17 pupils
    // of whom 11 have no reading give '6'. Term 3 has no `UpdateStatus`; its id must stay the
    // number 3 for the strict comparison to match.
    ulor.post('/TermlyUpdateStatus', ({ body }) =>
      ok(
        terms.map(({ id, level, TimePeriod, TermlyDetials }): TermStatusRow => ({
          level,
          TimePeriod,
          TermlyDetials,
          UpdateStatus:
            id === 3
              ? undefined
              : sectionsOf(body.TchrId, id).map(({ class_id, section, total, at }): ClassStatusRow => ({
                  class_id,
                  section,
                  TotStudents: total,
                  Updated: String(total - at(0)),
                  NotApplicable: at(5),
                  LongAbsent: at(6),
                })),
        })),
      ),
    );

    ulor.post('/ClsBookCountList', ({ body }) => {
      const school = findSchool(of(schools), body.schId);
      const pupils = school ? pupilsOf(school, body.classId, body.section) : [];
      if (!pupils.length) return refuse('No Data Found');
      return ok(
        pupils.map(({ id, name }): PupilReadingRow => {
          const saved = readingOf(body.term, id);
          // A pupil without a reading still gets a row, with Status 0 and nulls. Only a class
          // without pupils is refused.
          if (!saved) return { id, name, Status: 0, IndxId: null, level_id: null, book_id: null };
          const { level_id, book_count, book_id, reason, not_appli } = saved;
          return { id, name, Status: '1', IndxId: saved.id, level_id, book_count, book_id, reason, not_appli };
        }),
      );
    });
    ulor.post('/ClassWiseBookListShow', ({ body }) => {
      const classId = Number(body.class_id);
      // A class that isn't a number becomes NaN, fails the comparison and is refused as well.
      return classId <= 12 ? ok(booksOf(classId)) : refuse('No Data Found');
    });
    ulor.post('/LDStudLevelCountStore', ({ body }) => {
      // `records` is a single reading here, while the stock route below gets a list.
      save(data.readings, body.records as ReadingRecord, 'id');
      return ok([], { message: 'Saved Successfully' });
    });

    // Spread into each row except the sixth, which goes out without limits. The last title's own
    // `Pattern` is spread after these and so replaces this one.
    const limits = { MinLength: 1, maxLength: '3', Pattern: '[0-9]*' };
    ulor.post('/LDBookList', ({ body }) => {
      if (!findSchool(of(schools), body.SchlId)) return refuse('No Data Found');
      // Stocks are kept per title and not per class, so only level and name are used from
      // `booksOf(0)`. The id is the place plus 1, which matches `book_id` in the stocks.
      return ok(
        booksOf(0).map(({ Level, LevelId, NameofBook }, index): CampaignBookRow => {
          // Without a stock row the id is '' and `Stocks` is null. A stock of 0, as for the
          // village's second book, stays 0, because `??` replaces only null and undefined.
          const saved = data.stocks.find((row) => same(row.school_id, body.SchlId) && same(row.book_id, index + 1));
          return {
            ...{ BookId: index + 1, Level, LevelId, NameofBook },
            ...{ SaveIndxId: saved?.id ?? '', Stocks: saved?.stocks ?? null },
            // The third one is settled; the fourth must be told; the last one's pattern is broken.
            ...{ EditStatus: index === 2 ? '1' : 0, Validation: index === 3 ? 1 : '0' },
            ...(index === 5 ? {} : limits),
            ...(NameofBook === 'காடு' && { Pattern: '[0-9' }),
          };
        }),
      );
    });
    ulor.post('/LDBookStockListStore', ({ body }) => {
      for (const record of body.records as CampaignStock[]) save(data.stocks, record, 'id');
      return ok([], { message: 'Saved Successfully' });
    });
  },
});
