import { ageOn } from './age';
import { merged } from './people.service';
import { RecordForm } from '../../core/questions/record-form';

describe('people', () => {
  it.each([
    ['1996-03-05', 30],
    ['1996-03-06', 29],
    ['1996-02-29', 30],
    ['', ''],
  ])('born on %s are %s years old', (birth, age) => expect(ageOn(birth, '2026-03-05')).toBe(age));

  describe('corrected on two phones', () => {
    const opened = { name: 'Anbu', phone: '61', type: 1 };
    const stored = { name: 'Anbu', phone: '62', type: '1', extra: true };
    const formWith = (values: object) => new RecordForm(Object.entries({ ...opened, ...values }).map(asQuestion));
    const asQuestion = ([control, preset]: [string, any]) => ({ control, preset });

    it('keep both corrections', () => {
      const form = formWith({ name: 'Anbu K' });
      expect(merged(form, [opened], stored)).toEqual({ name: 'Anbu K', phone: '62', type: 1 });
    });

    it('show the other one where both have changed the same, which can be corrected then', () => {
      const form = formWith({ phone: '63' });
      const known = [opened];
      expect(merged(form, known, stored)).toBeUndefined();
      expect(form.value).toEqual({ ...opened, phone: '62' });
      form.patchValue({ phone: '63' });
      expect(merged(form, known, stored)).toEqual({ ...opened, phone: '63' });
    });

    it('take back what was sent without an answer', () => {
      expect(merged(formWith({}), [opened, { ...opened, phone: '62' }], stored)).toEqual(opened);
    });
  });
});
