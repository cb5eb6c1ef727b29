import { ageOn } from './age';
import { merged } from './people.service';

describe('people', () => {
  it.each([
    ['1996-03-05', 30],
    ['1996-03-06', 29],
    ['1996-02-29', 30],
    ['', ''],
  ])('born on %s are %s years old', (birth, age) => expect(ageOn(birth, '2026-03-05')).toBe(age));

  it('keep what two phones have changed', () => {
    const opened = { name: 'Anbu', phone: '61', type: 1 };
    const stored = { name: 'Anbu', phone: '62', type: '1', extra: true };
    expect(merged({ ...opened, name: 'Anbu K' }, [opened], stored)).toEqual({ name: 'Anbu K', phone: '62', type: 1 });
    expect(merged({ ...opened, phone: '63' }, [opened], stored)).toEqual({ name: 'Anbu', phone: '63', type: 1 });
    // Changed and changed back: the save between got no answer.
    expect(merged(opened, [opened, { ...opened, phone: '62' }], stored)).toEqual(opened);
  });
});
