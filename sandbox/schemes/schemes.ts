import type {
  BreakfastRecord,
  NoonMealAttendance,
  NoonMealMark,
  NoonMealQuery,
  PupilSchemeStatus,
  SchemeQuery,
  SchoolPlace,
} from '../../src/app/core/api/schemes.ts';
import { pupilsOf, findSchool, schools, type School } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { ok, refuse, room, save } from '../department/room.ts';

const classes = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i).join(',');

const schemesMaster = [
  { id: 1, name: 'Notebooks', class_applicable: classes(1, 10), icon: 'notebooks' },
  { id: 2, name: 'Bag', class_applicable: classes(1, 12), icon: 'bag' },
  { id: 3, name: 'Uniform', class_applicable: classes(1, 8), icon: 'uniform' },
  { id: 4, name: 'Footwear', class_applicable: classes(1, 10), icon: 'footwear' },
  { id: 5, name: 'Crayons', class_applicable: classes(1, 2), icon: 'crayons' },
  { id: 11, name: 'Noon Meal', class_applicable: classes(1, 8), icon: 'noon-meal' },
  { id: 13, name: 'Bus Pass', class_applicable: classes(6, 12), icon: 'bus-pass' },
  { id: 14, name: 'Breadwinning', class_applicable: classes(1, 12), icon: 'relief' },
  { id: 15, name: 'Break Fast', class_applicable: classes(1, 5), icon: 'breakfast' },
];

/** What the key of a school lies above its id, where a login carries both. */
const KEY = 50000;

/** By its id or its key. */
export const schoolBy = (list: readonly School[], id: unknown) =>
  findSchool(list, id) ?? findSchool(list, Number(id) - KEY);

/** Pupils of the class section that a body asks for. */
export const pupilsAsked = (list: readonly School[], { Schl, Cls, Sec }: Pick<SchemeQuery, 'Schl' | 'Cls' | 'Sec'>) => {
  const school = schoolBy(list, Schl);
  return school ? pupilsOf(school, Number(Cls), Sec) : [];
};

const NOON_MEAL = 44;

type SavedBreakfast = Pick<BreakfastRecord, 'IndexId' | 'StudentId' | 'Status'>;

/** Meals: who gets which, and who ate today. Class 1 A has saved breakfasts, class 5 no noon-meal statuses. */
export const schemes = room({
  data(of) {
    const [village, town] = of(schools);
    const first = pupilsOf(village, 1, 'A');
    const eaten = ['delivered', 'delivered', 'alloted', 'not_received', 'long_absent', 'not_applicable', null];
    return {
      /** A village and a town; one of them sends its codes as text. */
      places: {
        [village.id]: { urbanrural: 1, manage_cate_id: 1 },
        [town.id]: { urbanrural: '2', manage_cate_id: '3' },
      } as Record<string, SchoolPlace>,
      noonMeals: village.pupils
        .filter(({ class_studying_id }) => class_studying_id < 5)
        .map(({ id }, index) => ({ student_id: id, status: eaten[index % eaten.length] })),
      breakfasts: first.slice(0, 15).map(({ id }, index): SavedBreakfast => {
        return { IndexId: 300 + index, StudentId: id, Status: index % 4 ? 1 : 2 };
      }),
      /** Of class 4 A somebody has marked two pupils. */
      mealMarks: pupilsOf(village, 4, 'A')
        .slice(1, 3)
        .map(({ id }, index): NoonMealMark => ({ id: 500 + index, student_id: id, att_date: day(), status: 2 })),
    };
  },
  open({ of, ulor, files }, data) {
    const all = of(schools);
    files.data['schemes_master_stage.json'] = { schemes_master_list: schemesMaster, schemes_item_master: [] };
    // The roster is there under the key, too.
    for (const { id } of all) {
      for (const part of [1, 2]) {
        files.data[`korva_attd_${id + KEY}_${part}.json`] = files.data[`korva_attd_${id}_${part}.json`];
      }
    }

    ulor.get('/BreakFastRuralUrbanGet', ({ query }) => {
      const place = data.places[query['SchlId']];
      return place ? ok([place]) : refuse('No Data Found');
    });

    ulor.post('/SchemeByStudList', ({ body }) => {
      const pupils = pupilsAsked(all, body.records);
      const rows =
        body.records.Item === NOON_MEAL
          ? pupils.flatMap(({ id, name, user_id }): PupilSchemeStatus[] => {
              const meal = data.noonMeals.find(({ student_id }) => student_id === id);
              return meal ? [{ ...meal, name, ULORId: user_id }] : [];
            })
          : pupils.flatMap(({ id, name, user_id }): PupilSchemeStatus[] => {
              const mark = data.breakfasts.find(({ StudentId }) => StudentId === id);
              return mark
                ? [{ student_id: String(id), name, ULORId: user_id, IndId: mark.IndexId, status: `${mark.Status}` }]
                : [];
            });
      return rows.length ? ok(rows) : refuse('No Data Found');
    });

    ulor.post('/SchemeSaveBreakFast', ({ body }) => {
      for (const mark of body.records) save(data.breakfasts, mark);
      return ok();
    });

    ulor.post('/NoonMealAttendanceList', ({ body }) => {
      const { school_id: Schl, class: Cls, sec: Sec, att_date }: NoonMealQuery = body.records;
      const rows = pupilsAsked(all, { Schl, Cls, Sec }).map(({ id, user_id, name }): NoonMealAttendance => {
        const mark = data.mealMarks.find((row) => row.student_id === id && row.att_date === att_date);
        return { id: mark?.id ?? null, StudId: id, user_id, name, status: mark?.status ?? null };
      });
      return rows.length ? ok(rows) : { dataStatus: false, msg: 'No students found', result: [] };
    });

    ulor.post('/NoonMealAttendanceCUD', ({ body }) => {
      for (const mark of body.records) save(data.mealMarks, mark, 'id');
      return ok();
    });
  },
});
