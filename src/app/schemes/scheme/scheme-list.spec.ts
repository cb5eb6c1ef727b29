import { Code } from '../../core/http/envelope';
import { contextOf, offeredSchemes } from './scheme-list';

const schemes = [
  { id: 11, name: 'Noon Meal', class_applicable: '1,2,3,4,5,6,7,8' },
  { id: '15', name: 'Break Fast', class_applicable: '1, 2,3,4,5' },
  { id: 13, name: 'Bus Pass', class_applicable: '6,7' },
  { id: 2, name: 'Bag', class_applicable: '1,2,3' },
];
const town = (manage_cate_id: Code) => ({ urbanrural: '2', manage_cate_id });

it.each([
  ['a teacher of class 6', { isSchool: false, classId: 6 }, ['Noon Meal']],
  ['a teacher of class 2', { isSchool: false, classId: '2' }, ['Break Fast', 'Noon Meal']],
  ['one in a town', { isSchool: false, classId: 2, school: town(3) }, ['Noon Meal']],
  [
    'one in a town, under management 1',
    { isSchool: false, classId: 2, school: town('1') },
    ['Break Fast', 'Noon Meal'],
  ],
  ['one in a village', { isSchool: false, classId: 2, school: { urbanrural: 1 } }, ['Break Fast', 'Noon Meal']],
  ['the school', { isSchool: true, classId: 12 }, ['Bus Pass']],
])('%s gets the schemes of the class', (_, who, names) => {
  expect(offeredSchemes(schemes, who).map(({ name }) => name)).toEqual(names);
});

it('has no section without a class', () => {
  expect(contextOf({ school_key_id: 1, class_id: 0, section: 'A' }).section).toBe('');
  expect(contextOf({ school_key_id: 1, class_id: '6', section: ' A ' }).section).toBe('A');
});
