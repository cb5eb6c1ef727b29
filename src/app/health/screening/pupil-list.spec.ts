import { stdFilter } from './pupil-list';

const PUPILS = [{ Gendr: 1 }, { Gendr: '2' }, { Gendr: 3 }];

it.each([
  [3, 1, '1 2 3'],
  [5, '2', '1 2 3'],
  [7, 1, '1'],
  [8, '2', '1 2'],
  ['10', 1, '1'],
  [12, 2, '2'],
  [3, 3, ''],
  [13, 2, ''],
])('of class %s a teacher of gender %s screens: %s', (classId, teacher, expected) => {
  const screened = stdFilter(PUPILS, classId, teacher);
  expect(screened.map(({ Gendr }) => Gendr).join(' ')).toBe(expected);
});
