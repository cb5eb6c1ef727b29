import { bmiOf } from './bmi';

it.each([
  [150, 45, 20],
  [160, 50, 19.5],
  [200, 17, 4.3],
  [50, 8, 32],
  [200, 120, 30],
  [49.9, 30, undefined],
  [200.5, 30, undefined],
  [150, 7.5, undefined],
  [150, 120.5, undefined],
  [NaN, 30, undefined],
])('%s cm and %s kg give %s', (height, weight, bmi) => {
  expect(bmiOf(height, weight)).toBe(bmi);
});
