import { beside, breakfastMarks, breakfastRecords, NO, YES } from './breakfast';

const pupils = [{ id: 1 }, { id: 2 }, { id: 3 }];
const saved = [
  { student_id: '2', IndId: 70, status: '1' },
  { student_id: 1, IndId: 71, status: 3 },
];

it('begins with "YES" for a class without saved marks, else with the saved ones', () => {
  expect(breakfastMarks(pupils, []).map(({ code, isLocked }) => [code, isLocked])).toEqual([
    [YES, false],
    [YES, false],
    [YES, false],
  ]);
  expect(breakfastMarks(pupils, saved).map(({ code, isLocked }) => [code, isLocked])).toEqual([
    [3, false],
    [YES, true],
    [NO, false],
  ]);
});

it('leaves alone what another phone has saved since, but for what the user has chosen', () => {
  const [first, second, third] = breakfastMarks(pupils, []);
  const chosen = [{ ...first, code: NO, isChosen: true }, { ...second, code: NO, isChosen: true }, third];
  const now = [...saved, { student_id: 3, IndId: 72, status: NO }];
  expect(beside(now, chosen).map(({ code, indexId }) => [code, indexId])).toEqual([
    [NO, 71],
    [YES, 70], // final
    [NO, 72],
  ]);
  expect(beside([], chosen)).toEqual(chosen);
});

it('sends every pupil, with the id of the saved mark', () => {
  const records = breakfastRecords(breakfastMarks(pupils, saved), { school: 5, teacher: 9, year: null });
  expect(records.map(({ IndexId, StudentId, Status }) => [IndexId, StudentId, Status])).toEqual([
    [71, 1, 3],
    [70, 2, YES],
    ['', 3, NO],
  ]);
  expect(records[0]).toMatchObject({ SchoolId: 5, LastAction: 9, AcYear: [], Item: 47, scheme_id: 15, item_id: 47 });
  expect(records[0].IssueDate).toMatch(/^\d{4}\/\d\d\/\d\d$/);
});
