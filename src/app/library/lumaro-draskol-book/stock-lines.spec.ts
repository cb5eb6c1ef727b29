import type { CampaignBookRow } from '../../core/api/library';
import { isFilled, LINE_RULES, problemIn, stockLine, stockRecord } from './stock-lines';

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

it('A typed count goes over the stored one, with its id', () => {
  const line = LINE_RULES.over(typed('6'), stockLine({ ...row, SaveIndxId: 70 }));
  expect(stockRecord(line, 41, 'x')).toEqual({ id: 70, school_id: 41, book_id: 1, stocks: '6', created_by: 'x' });
});
