import { MONTHS } from '../../core/ui/day';
import { AssessmentWindow } from './answers';
import { choices, monthOf, titleCase, weekOf } from './window-choices';

const windows = ['2025-10-06', '2025-12-29', '2025-11-03', '2025-10-13', null].map((start_date, index) => ({
  start_date,
  week_of_term: [2, 10, 3, 2][index],
})) as AssessmentWindow[];

it('Weeks are chosen by month, each offered once and in text order', () => {
  const months = choices(windows, monthOf).map((month) => MONTHS[Number(month)]);
  expect(months).toEqual(['November', 'December', 'October']);
  expect(choices(windows, weekOf)).toEqual(['10', '2', '3']);
  expect(titleCase('FIRST term')).toBe('First Term');
});
