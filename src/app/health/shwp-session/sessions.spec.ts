import { DURATION, objectionTo, presentStudent, timeFormat } from './sessions';

const planned = { conDate: '2026-03-05', theme: '3', Class: 6, Section: 'A', duration: '2:00' };
const saved = (changes = {}) => ({
  conduct_date: '2026-03-05T00:00:00',
  theme: 1,
  Class: '6',
  Section: 'A',
  duration: '2:00',
  ...changes,
});

describe('A wellness session', () => {
  it.each([
    ['130', '1:30', true],
    ['0:05', '0:05', true],
    ['1:60', '1:60', true],
    ['2:00', '2:00', true],
    ['201', '2:01', false],
    ['0130', '01:30', false],
    ['13', '13', false],
  ])('takes %s as %s', (typed, shown, isValid) => {
    expect(timeFormat(typed)).toBe(shown);
    expect(DURATION.test(shown)).toBe(isValid);
  });

  it.each([
    ['a third one of two hours', [saved(), saved()], {}, undefined],
    [
      'a fourth one that ends at six hours',
      [saved(), saved(), saved({ duration: '1:60' })],
      { duration: '0:00' },
      undefined,
    ],
    ['a minute more', [saved(), saved(), saved()], { duration: '0:01' }, 'Maximum time limit 6:00hrs per day'],
    ['the same day of last year', Array(3).fill(saved({ conduct_date: '2025-03-05', theme: 3 })), {}, undefined],
    ['the same again', [saved({ theme: 3 })], {}, 'Duplicate values'],
    ['the same with another section', [saved({ theme: 3 })], { Section: 'B' }, undefined],
  ])('beside others: %s', (_, others, changes, objection) => {
    expect(objectionTo({ ...planned, ...changes }, others)).toBe(objection);
  });

  it('counts who was present in the section', () => {
    const mark = { CLASS: '6', SECTION: 'A', UDISE_CODE: 33, PRST_ABST: '1', gender: '1' };
    const others = [{ CLASS: 7 }, { SECTION: 'B' }, { UDISE_CODE: 34 }, { PRST_ABST: 2 }];
    const marks = [
      mark,
      { ...mark, gender: 2 },
      { ...mark, gender: null },
      ...others.map((one) => ({ ...mark, ...one })),
    ];
    expect(presentStudent(marks, { udise: '33', classId: 6, section: 'A' })).toEqual({ Total: 3, Girl: 2, Boy: 1 });
  });
});
