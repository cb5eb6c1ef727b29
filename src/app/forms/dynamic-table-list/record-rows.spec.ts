import type { FormDefinition } from '../../core/api/forms';
import { FormStatus, mayOpen, recordRows } from './record-rows';

const form = { db_pk: 'id', hide_parameters: 'block', completed: '["5"]' } as FormDefinition;

it('tells what was sent and what was begun, by value, and shows each field in its place', () => {
  const records = [7, 6, 5].map((id) => ({
    id,
    udise_code: 1,
    block: 'x',
    school_name: `S${id}`,
    a: 1,
    b: 2,
    c: null,
  }));
  const rows = recordRows(records, form, ['6']);
  expect(rows.map(({ key, status }) => [key, status])).toEqual([
    [5, 'Completed'],
    [6, 'Pending'],
    [7, 'Not Completed'],
  ]);
  expect(rows[1].headline).toEqual({ label: 'School Name', value: 'S6' });
  expect(rows[1].details).toEqual([
    { label: 'Udise Code', value: 1 },
    { label: 'C', value: '-' },
    { label: 'Form Status', value: 'Pending' },
  ]);
  expect(recordRows(records, { ...form, completed: '{}' }, [])).toEqual([]);
});

it.each<[unknown, unknown, FormStatus[]]>([
  [0, 9, ['Completed', 'Pending', 'Not Completed']],
  [undefined, null, ['Completed', 'Pending', 'Not Completed']],
  ['1', 9, ['Pending', 'Not Completed']],
  ['', 9, ['Pending']],
  ['2', '', ['Pending']],
  [undefined, '', ['Not Completed']],
  [1, 0, ['Not Completed']],
])('a restriction of %j, after the record %j, opens %j', (form_restriction, last, open) => {
  const all: FormStatus[] = ['Completed', 'Pending', 'Not Completed'];
  const restricted = { ...form, form_restriction } as FormDefinition;
  expect(all.filter((status) => mayOpen(status, restricted, last as string))).toEqual(open);
});
