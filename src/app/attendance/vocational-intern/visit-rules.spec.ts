import type { InternshipPupil } from '../../core/api/attendance';
import { AFTERNOON, besideStored, FORENOON, requiredIn, savedPupil, VisitRecord } from './visit-rules';

const ALWAYS = ['visit_idx_id', 'sprwise_idx_id', 'visit_date', 'updated_by'];
const QUESTIONS = ['visit_photo', 'all_participate', 'safety_concern', 'reflect_discuss'];

it.each([
  ['a forenoon without status', FORENOON, {}, ['visit_status_fn']],
  ['a forenoon at the weekend', FORENOON, { visit_status_fn: 2, visit_status_an: 1 }, ['visit_status_fn']],
  ['a cancelled forenoon', FORENOON, { visit_status_fn: '3' }, ['visit_status_fn', 'visit_remark_fn']],
  ['a forenoon that took place', FORENOON, { visit_status_fn: 1 }, ['visit_status_fn', 'visit_photo']],
  ['a cancelled afternoon', AFTERNOON, { visit_status_an: 3 }, ['visit_status_an', 'visit_remark_an']],
  [
    'an afternoon where all was well',
    AFTERNOON,
    { visit_status_an: 1, all_participate: 1, safety_concern: 2, reflect_discuss: 1 },
    ['visit_status_an', ...QUESTIONS],
  ],
  [
    'an afternoon with something to explain',
    AFTERNOON,
    { visit_status_an: '1', all_participate: '2', safety_concern: '1', reflect_discuss: '2' },
    ['visit_status_an', ...QUESTIONS, 'all_participate_remark', 'safety_concern_remark', 'reflect_discuss_remark'],
  ],
])('%s needs these fields', (_, session, record, required) => {
  expect(requiredIn(record, session)).toEqual([...ALWAYS, ...required]);
});

it('a pupil goes with both halves of the day, what is missing as empty texts, and the time of the saved one', () => {
  const pupil = { id: null, name: 'Anbu', student_id: 7, attendance_fn: 1, attendance_an: '2' };
  expect(savedPupil(pupil, AFTERNOON, 'now')).toEqual({
    ...{ id: '', student_id: 7, attendance_fn: 1, attendance_fn_at: '' },
    ...{ attendance_an: '2', attendance_an_at: 'now' },
  });
});

it('the other half of the day goes as another phone has saved it', () => {
  const rows = [
    {
      student_id: '7',
      id: 70,
      visit_id: 9,
      visit_status_fn: 3,
      visit_status_an: 1,
      feedback: 'Good',
      attendance_an: 2,
    },
  ] as unknown as InternshipPupil[];
  const entered = { id: '', visit_status_fn: 1, visit_status_an: '', feedback: '' } as VisitRecord;
  const { record, pupils } = besideStored(
    rows,
    entered,
    [{ name: 'Anbu', student_id: 7, attendance_fn: '1' }],
    FORENOON,
  );
  expect(record).toEqual({ id: 9, visit_status_fn: 1, visit_status_an: 1, feedback: 'Good' });
  expect(pupils).toEqual([{ name: 'Anbu', student_id: 7, id: 70, attendance_fn: '1', attendance_an: 2 }]);
});
