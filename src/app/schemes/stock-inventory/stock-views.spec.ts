import { stockSchemes, totalOf, viewOf } from './stock-views';

it('lists what is kept in stock, by the exact name', () => {
  const names = ['Bag', 'Noon Meal', 'Noon meal', 'Bus Pass', 'Breadwinning'];
  expect(stockSchemes(names.map((name) => ({ name }))).map(({ name }) => name)).toEqual(['Bag', 'Noon meal']);
  expect(viewOf('Footwear').sizes).toEqual(['Size 9', 'Size 10', 'Size 11']);
  expect(viewOf('Crayons').sizes).toEqual(['']);
});

it.each([
  ['5', '2', 7],
  ['', '2', 2],
  ['3.9', 'none', 3],
])('%s good and %s damaged pieces are %i', (good, damage, total) => {
  expect(totalOf({ good, damage })).toBe(total);
});
