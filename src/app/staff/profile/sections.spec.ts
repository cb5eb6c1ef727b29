import { Code } from '../../core/http/envelope';
import { SECTIONS } from './sections';

const shown = (field: string, value: Code) =>
  SECTIONS.flatMap(({ lines }) => lines).find(([, name]) => name === field)![2]!(value);

it.each<[field: string, value: Code, text: string]>([
  ['gender', '1', 'Male'],
  ['gender', 0, 'Female'],
  ['staff_dob', '2015-06-05', '05/Jun/2015'],
  ['staff_dob', '0', '-'],
  ['doj_presentStation', '2015-06-05', 'Jun 5, 2015'],
  ['disability_type', 6, 'Loco motor'],
  ['disability_type', '', ''],
  ['disability_type', null, ''],
  ['science_upto', '7', 'Ph.D.'],
  ['science_upto', 8, 'Post-Doctoral'],
  ['trng_needed', 0, 'Not required'],
  ['trained_cwsn', 2, 'No'],
])('%s %j is shown as "%s"', (field, value, text) => {
  expect(shown(field, value)).toBe(text);
});
