import { breakfastMarks, breakfastRecords, NO, YES } from './breakfast';

const pupils = [{ id: 1 }, { id: 2 }, { id: 3 }];
const saved = [
  { student_id: 1, IndId: 69, status: 1 }, // the latest counts
  { student_id: '2', IndId: 70, status: '1' },
  { student_id: 1, IndId: 71, status: 3 },
];

it('begins with "YES" only while the server refuses the list: else whoever has no mark has no breakfast', () => {
  const begin = (rows: typeof saved | undefined) =>
    breakfastMarks(pupils, rows).map(({ code, isLocked }) => [code, isLocked]);
  expect(begin(undefined)).toEqual(Array(3).fill([YES, false]));
  expect(begin([])).toEqual(Array(3).fill([NO, false]));
  expect(begin(saved)).toEqual([
    [3, false],
    [YES, true],
    [NO, false],
  ]);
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
