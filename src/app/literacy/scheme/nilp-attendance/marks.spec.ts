import { NilpAttendanceRecord } from '../../../core/api/literacy';
import { VOLUNTEER } from '../scheme-people.service';
import { batchesOf, marksOf, recordsOf, rollOf } from './marks';

const DAY = '2026-03-05';
const people = [
  { IndexId: 1, VlntrName: 'Valli', Gender: '2' },
  { IndexId: 2, VlntrName: 'Iniyan', Gender: 3 },
  { IndexId: 3, VlntrName: 'Selvam', Gender: 1 },
  { IndexId: 4, VlntrName: 'Anbu', Gender: '1' },
];
const marks = [
  { id: 10, user_id: '1', att_date: DAY, att_status: '2' },
  { id: 11, user_id: '4', att_date: '2026-03-04', att_status: '2' },
  { id: 12, user_id: '3', att_status: 2 },
  { id: 13, user_id: '9', att_date: `${DAY}T09:30:00`, att_status: '1' },
] as NilpAttendanceRecord[];

describe('attendance of a day', () => {
  it('lists men, women, then others, with the marks of the day', () => {
    const roll = rollOf(VOLUNTEER, people, marksOf(DAY, marks));
    expect(roll.map(({ name, isPresent }) => [name, isPresent])).toEqual([
      ['Anbu', true],
      ['Selvam', false],
      ['Valli', false],
      ['Iniyan', true],
    ]);
  });

  it('sends what was tapped here, and what others have marked meanwhile', () => {
    const roll = rollOf(VOLUNTEER, people, []).map((person) => ({
      ...person,
      isPresent: person.key !== 2,
      isTapped: [2, 3].includes(Number(person.key)),
    }));
    const stored = marksOf(DAY, marks);
    const records = recordsOf({ kind: VOLUNTEER, school: 7, day: DAY, roll, stored });
    expect(records.map(({ id, user_id, att_status }) => [id, user_id, att_status])).toEqual([
      ['', 4, '1'],
      [12, 3, '1'],
      [10, 1, '2'],
      ['', 2, '2'],
    ]);
    expect(records[0]).toMatchObject({ school_id: 7, user_type: 1, att_date: DAY });
  });

  it('finds each batch once; who has none is in none', () => {
    expect(batchesOf([{ Batch: 2 }, { Batch: '1' }, { Batch: null }, { Batch: '2' }, {}])).toEqual([2, '1']);
  });
});
