import { changedTo, fieldsOf } from './edited-fields';

it('a field counts as changed once it was, also when the change is taken back', () => {
  const fields = fieldsOf({ name: 'Anbu', phone: 61 });
  const sent = changedTo({ name: 'Anbu', phone: '62' }, fields);
  expect(sent.map(({ isChanged }) => isChanged)).toEqual([false, true]);
  expect(changedTo({ name: 'Anbu', phone: '61' }, sent)).toMatchObject([{}, { value: '61', isChanged: true }]);
});
