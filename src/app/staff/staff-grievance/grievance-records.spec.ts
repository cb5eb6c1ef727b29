import type { ListedGrievance } from '../../core/api/staff';
import { EXISTING, grievanceForm, typeChosen } from './grievance-form';
import { cardsOf, found, levelStatus, logCopy, pendingDays, referenceNumber } from './grievance-records';
import { textsIn } from './grievance-texts';

it.each([
  [5, 17, 'GR/B005/17'],
  ['45', '17', 'GR/B045/17'],
  [123, 17, 'GR/B123/17'],
  [1234, 17, 'GR/B001234/17'],
  ['', 17, 'GR/B000/17'],
])('A grievance of block %j, number %j, is known as %s', (block, number, reference) => {
  expect(referenceNumber(block, number)).toBe(reference);
});

it('An application that waits since the first of the month is pending for the days between', () => {
  vi.useFakeTimers({ now: new Date(2026, 0, 31, 0, 5) });
  expect(pendingDays('2026-01-01')).toBe(30);
  expect(pendingDays('2026-01-31')).toBe(0);
  vi.useRealTimers();
});

describe('The log copy', () => {
  const row = { IndexId: 501, id: 88, GrievanceLevel: '4', GrievanceStatus: 5, Issue: '3', ResolveDoc1: 'r.pdf' };

  it('takes over what the office got to know', () => {
    const level = levelStatus(row as ListedGrievance, 5);
    expect(level).toMatchObject({ IndexId: 88, grId: 501, Level4Sts: 5, Level4Rmks: '' });
    const { Level4Date, ...copy } = logCopy(row, 502, level);
    expect(Level4Date).toMatch(/^\d{4}-\d\d-\d\d$/);
    expect(copy).toEqual({
      IndexId: '',
      grId: 501,
      GrievanceLevel: '4',
      GrievanceStatus: 5,
      Issue: '3',
      ResolveDoc1: 'r.pdf',
      Level4Sts: 5,
      Level4Rmks: '',
    });
  });

  it('has only what was saved', () => {
    const copy = logCopy({ IndexId: 501, TeacherId: 1002, GrievanceStatus: 5, Flag: 1 }, 501);
    expect(copy).toEqual({ IndexId: '', grId: 501, TeacherId: 1002, GrievanceStatus: 5 });
  });
});

describe('The list', () => {
  const rows = [
    { GrNo: 1, GrievanceDate: '2026-01-02', GrievanceStatus: 6 },
    { GrNo: 2, GrievanceDate: '2026-03-05', GrievanceStatus: 4, GrievanceType: 2 },
    { GrNo: '1', GrievanceDate: '2025-12-31', GrievanceStatus: '1' },
  ];
  const cards = cardsOf(rows as ListedGrievance[], 11, textsIn('English'));

  it('runs from the newest, with each grievance once', () => {
    expect(cards.map(({ reference, date, statusLabel }) => [reference, date, statusLabel])).toEqual([
      ['GR/B011/2', '05-03-2026', 'Resolved'],
      ['GR/B011/1', '31-12-2025', 'Submitted'],
    ]);
  });

  it.each([
    ['RESOLVED ', 1],
    ['05-03', 1],
    ['2025-12', 1],
    ['existing', 1],
    ['gr/b', 2],
    ['', 2],
    ['undefined', 0],
  ])('finds %j %i times', (word, count) => {
    expect(found(cards, word).length).toBe(count);
  });
});

it('The form refuses numbers that are none, and asks for the date of an earlier application', () => {
  const form = grievanceForm({ GrievanceType: EXISTING });
  const accepts = (field: 'MblNo' | 'FileNumber', value: string) => {
    form.controls[field].setValue(value);
    return form.controls[field].valid;
  };
  expect(['9876543210', '5876543210', '987654321', '98765 4321'].filter((value) => accepts('MblNo', value))).toEqual([
    '9876543210',
  ]);
  expect(['', 'rc/12-A', 'RC 12'].filter((value) => accepts('FileNumber', value))).toEqual(['', 'rc/12-A']);

  const { GrievanceType, GrievanceDate } = form.controls;
  typeChosen(form);
  expect(GrievanceDate.invalid).toBe(true);
  GrievanceType.setValue('1');
  typeChosen(form);
  expect(GrievanceDate.disabled && GrievanceDate.value).toMatch(/^\d{4}/);
});
