import type { ShelfAssignment } from '../../core/api/library';
import { issuedRows, passedOn, pickedAgain, shufflesLeft, unlockDay, withCopy, withoutCopy } from './issue-list';

const issue = ['A', 'B', 'C', 'D'].map((BookName, index) => ({
  StudentId: index + 1,
  BookId: index + 10,
  BookName,
  ShuffleId: index ? '1' : null, // the first pupil came later
})) as ShelfAssignment[];

it('A shuffle passes each book to the pupil before, and the first to the last', () => {
  const rows = issuedRows(issue);
  expect(shufflesLeft(rows)).toBe(3);
  expect(passedOn(rows).map(({ BookName }) => BookName)).toEqual(['B', 'C', 'D', 'A']);
  expect(issuedRows([{ ...issue[0], BookId: '0' }])[0]).toMatchObject({ BookId: '', BookName: '', isSaved: false });
});

it('A picked copy leaves the choice, and is back when the pick is undone', () => {
  const [row] = issuedRows(issue);
  const free = [
    { BookId: 30, BookName: 'Z', BookCopies: 1 },
    { BookId: '10', BookName: 'A', BookCopies: 2 },
  ];
  const once = withoutCopy(free, 10);
  expect(once[1].BookCopies).toBe(1);
  const twice = withoutCopy(once, 10);
  expect(twice.map(({ BookId }) => BookId)).toEqual([30]);
  expect(withCopy(twice, row)).toEqual([{ BookId: 10, BookName: 'A', BookCopies: 1 }, free[0]]);
  expect(withCopy(once, row)).toEqual(free);
});

it('A pick is made again for a pupil who still has no book, while there are copies', () => {
  const rows = issuedRows(issue.map((row, place) => (place ? { ...row, BookId: 0 } : row)));
  const pick = (id: number, BookId: number) => ({ ...rows[0], id, BookId, isSaved: false });
  const free = [{ BookId: '30', BookName: 'Z', BookCopies: 1 }];
  const again = pickedAgain(rows, free, [pick(1, 30), pick(2, 30), pick(3, 30), pick(4, 31)]);
  expect(again.rows.map(({ BookName }) => BookName)).toEqual(['A', 'Z', '', '']);
  expect(again.free).toEqual([]);
});

it.each([
  ['2024-06-01', '2024-06-15'],
  ['2024-06-01 23:59:00', '2024-06-15'],
  ['2024-06-01T20:30:00.000Z', '2024-06-15'],
  ['Jun 20, 2024 08:00', '2024-07-04'],
  [null, ''],
])('After an issue on %s the next shuffle is due on %s', (date, due) => {
  expect(unlockDay(date)).toBe(due);
});
