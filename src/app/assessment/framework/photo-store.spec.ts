import { addItem, deleteItem, getAllItems } from './photo-store';

it('Photos of answer sheets are kept in order until they are deleted', async () => {
  await addItem({ imageData: 'first' });
  await addItem({ imageData: 'second' });
  const [first] = await getAllItems();
  expect(first['imageData']).toBe('first');
  await deleteItem(first['id']);
  expect(await getAllItems()).toEqual([{ id: first['id'] + 1, imageData: 'second' }]);
});
