/*
 * Checks that bucket lines merge by book and that typed quantities outlast a search.
 */
import type { ClassBook } from '../../core/api/library';
import { oncePerBook } from '../common/books';
import { bucketLine, BucketLine, withQuantities } from './bucket-lines';

const owner = { SchlId: 41, TchId: '1003', Cls: '7', Sec: 'A' };
const line = (IndexId: number, BkQty: string): BucketLine => ({
  ...bucketLine({ IndexId } as ClassBook, owner),
  BkQty,
});

// The Map behind `oncePerBook` keeps a key's first place but its last value, so book 1 stays ahead
// with '3'.
it('A book that was added twice stands once, with its last quantity', () => {
  const lines = oncePerBook([line(1, '2'), line(2, '1'), line(1, '3')], 'BkId');
  expect(lines.map(({ BkId, BkQty }) => [BkId, BkQty])).toEqual([
    [1, '3'],
    [2, '1'],
  ]);
});

// Book 9 has no line here yet keeps its 4; emptying book 1 removes its entry.
it('A quantity counts on when a search hides its line, until it is emptied', () => {
  const typed = withQuantities(new Map([['9', 4]]), [line(1, '3'), line(2, '2')], 1);
  expect([...typed.values()]).toEqual([4, 3, 2]);
  expect([...withQuantities(typed, [line(1, ''), line(2, '2')], 1).values()]).toEqual([4, 2]);
});
