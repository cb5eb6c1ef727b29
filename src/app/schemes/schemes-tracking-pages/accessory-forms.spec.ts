import { accessoryForm, askFunctional, capFunctional } from './accessory-forms';

it.each([
  [1, 4, 'HeadSetsRec', 20, ['0', '20'], ['21', '05', 'x', '']],
  [1, 5, 'SplittersRec', 20, ['20'], ['21']],
  [2, '4', 'MouseRec', 10, ['11'], ['12']],
  [2, 3, 'CablesRec', 15, ['21'], ['22']],
])('Form %s in a school of category %s: %s', (type, category, name, usual, allowed, refused) => {
  const control = accessoryForm(type, category).controls[name];
  expect(control.value).toBe(usual);
  const isValid = (value: string) => (control.setValue(value), control.valid);
  expect(allowed.map(isValid)).not.toContain(false);
  expect(refused.map(isValid)).not.toContain(true);
});

it('What works is counted while all headphones are connected, and is no more than what came', () => {
  const form = accessoryForm(1, 4, { HtLabs: 1, HeadSetsRec: 12, HeadSetsFunc: 9, SplittersFunc: 3 });
  expect(form.value).toMatchObject({ HeadSetsRec: 12, HeadSetsFunc: 9, SplittersFunc: 3 });
  form.patchValue({ HeadSetsRec: '8' });
  capFunctional(form);
  expect(form.value).toMatchObject({ HeadSetsFunc: '', SplittersFunc: 3 });
  expect(form.valid).toBe(false);
  form.patchValue({ HtLabs: '2' });
  askFunctional(form);
  expect(form.value['SplittersFunc']).toBe('');
  expect(form.valid).toBe(true);
});
