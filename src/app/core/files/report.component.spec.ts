import { paged } from './report.component';

describe('The pages of a report', () => {
  it.each([
    [0, [0]],
    [31, [31]],
    [32, [31, 1]],
    [64, [31, 33]],
    [98, [31, 33, 33, 1]],
  ])('take %i rows as %j', (count, pages) => {
    expect(paged(Array(count).fill(0), [31, 33]).map((page) => page.length)).toEqual(pages);
  });

  it('end with all that is left where there is one cut only', () => {
    expect(paged(Array(120).fill(0), [37, Infinity]).map((page) => page.length)).toEqual([37, 83]);
  });
});
