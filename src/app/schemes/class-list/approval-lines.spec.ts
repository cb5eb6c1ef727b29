import { Code } from '../../core/http/envelope';
import { applicantsOf, approvalLines } from './approval-lines';

const row = (class_studying_id: Code, class_section: string, total_appli: Code, status: Code) => ({
  class_studying_id,
  class_section,
  total_appli,
  pending_appli_recived: '1',
  status,
});

it('sums up the rows of a class section, which is approved when all of them are', () => {
  const lines = approvalLines([
    row('10', 'A', 2, 2),
    row(9, 'B', 1, '1'),
    row(6, 'A', '3', 2),
    row('6', 'A', 4, 0),
    row(9, 'A', 1, 0),
  ]);
  expect(lines.map(({ classId, section, applied, isApproved }) => [classId, section, applied, isApproved])).toEqual([
    [6, 'A', 7, false],
    [9, 'A', 1, false],
    [9, 'B', 1, true],
    [10, 'A', 2, true],
  ]);
  const applicants = [
    { IndexId: 1, class_studying_id: '6', class_section: 'A' },
    { IndexId: 2, class_studying_id: 6, class_section: 'B' },
  ];
  expect(applicantsOf(lines[0], applicants)).toEqual([applicants[0]]);
});
