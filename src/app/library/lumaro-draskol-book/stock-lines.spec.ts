import type { CampaignBookRow } from '../../core/api/library';
import { isFilled, problemIn, stockLine, stockRecord, withTyped } from './stock-lines';

const row = { BookId: 1, SaveIndxId: 7, Stocks: 5, EditStatus: 0, Validation: 0 } as CampaignBookRow;
const typed = (typed: string, more = {}) => ({ ...stockLine({ ...row, ...more }), typed });

it('A typed zero is sent, a loaded one is not', () => {
  const loaded = [5, 0, '0', '', null, undefined].map((Stocks) => isFilled(stockLine({ ...row, Stocks })));
  expect(loaded).toEqual([true, false, false, false, false, false]);
  expect([typed('0'), typed('')].map(isFilled)).toEqual([true, false]);
});

it('A count is demanded unless it is locked; the other rules hold for all', () => {
  const rules = { Validation: '1', maxLength: 2, Pattern: '[0-9]*', Stocks: '' };
  expect(problemIn(stockLine({ ...row, ...rules }))).toBe('required');
  expect(problemIn(stockLine({ ...row, ...rules, EditStatus: '1' }))).toBeUndefined();
  expect(problemIn(stockLine({ ...row, ...rules, EditStatus: 1, Stocks: '123' }))).toBe('maxLength');
  expect(problemIn(typed('1x', rules))).toBe('pattern');
});

it('Before a save the lines take the ids of the server, and counts that others have told', () => {
  const shown = [typed('6'), { ...typed('8'), book: 2 }, { ...typed('9'), book: 3 }];
  const stored = [
    { ...row, SaveIndxId: 70 },
    { ...row, BookId: '2', Stocks: 12 },
    { ...row, BookId: 3, Stocks: 9 }, // the same count: a save whose answer got lost
  ].map(stockLine);
  const lines = withTyped(stored, shown);
  expect(lines.map((line) => line.typed)).toEqual(['6', undefined, '9']);
  expect(stockRecord(lines[0], 41, 'x')).toEqual({ id: 70, school_id: 41, book_id: 1, stocks: '6', created_by: 'x' });
});
