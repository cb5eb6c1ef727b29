import type { CampaignBook } from '../../core/api/library';
import {
  booksOfLevel,
  checkedIds,
  isSameReading,
  largestCount,
  problemOf,
  recordOf,
  withCheck,
} from './reading-record';

const books = [1, 1, 2, 2, 2, 2, 3].map((LevelId, index) => ({ BookId: String(index + 1), LevelId }) as CampaignBook);

it('Three saved books lock the others of the level; fewer lock none', () => {
  const complete = booksOfLevel(books, 2, '3,4, 6');
  expect(complete.map(({ isChecked, isLocked }) => [isChecked, isLocked])).toEqual([
    [true, false],
    [true, false],
    [false, true],
    [true, false],
  ]);
  expect(booksOfLevel(books, 2, '3,1,2').some(({ isLocked }) => isLocked)).toBe(false);
  const fewer = withCheck(complete, '3', false);
  expect(fewer.some(({ isLocked }) => isLocked)).toBe(false);
  expect(checkedIds(withCheck(fewer, '5', true))).toEqual(['4', '5', '6']);
  expect(largestCount(books, 2)).toBe(6);
});

it.each([
  [{ level: undefined }, 'Field is Required'],
  [{ level: 2, count: '' }, 'Field is Required'],
  [{ level: 2, count: '4' }, 'Minimum book count is 5'],
  [{ level: 1, count: '4' }, ''],
  [{ level: 2, count: '10', books: [] }, 'ஏதேனும்  3  புத்தகங்களை கட்டாயமாக தேர்வு செய்ய வேண்டும்'],
  [{ level: 2, count: '10' }, ''],
  [{ level: 5 }, 'Field is Required'],
  [{ level: 5, notApplicable: 11 }, ''],
  [{ level: 5, notApplicable: '20' }, 'Field is Required'],
  [{ level: 5, notApplicable: 20, reason: 'Away' }, ''],
  [{ level: 6, notApplicable: 11 }, 'Field is Required'],
  [{ level: 6, reason: 'Ill' }, ''],
])('%j: "%s"', (entered, problem) => {
  const reading = { count: '', books: booksOfLevel(books, 2, '3,4,5'), reason: '', ...entered };
  expect(problemOf(reading, { level_id: '2', book_count: '5' })).toBe(problem);
});

it('A record has its books or its reasons, and is known again as the server tells it', () => {
  const reading = { level: 2, count: '7', books: booksOfLevel(books, 2, '3,4,5'), notApplicable: 11, reason: 'Ill' };
  expect(recordOf(reading)).toEqual({ level_id: 2, book_count: '7', book_id: '3,4,5', reason: '', not_appli: '' });
  const absent = recordOf({ ...reading, level: 6 });
  expect(absent).toEqual({ level_id: 6, book_count: '', book_id: '', reason: 'Ill', not_appli: 11 });
  expect(isSameReading(absent, { level_id: '6', book_count: 0, book_id: null, reason: 'Ill', not_appli: '11' })).toBe(
    true,
  );
  expect(isSameReading(absent, { level_id: null })).toBe(false);
});
