import { addItem, deleteItem, getAllItems } from './photo-store';

it('Photos of answer sheets are kept in order until they are deleted', async () => {
  const first = await addItem({ imageData: 'first' });
  await addItem({ imageData: 'second' });
  expect((await getAllItems())[0]).toEqual({ id: first, imageData: 'first' });
  await deleteItem(first);
  expect(await getAllItems()).toEqual([{ id: first + 1, imageData: 'second' }]);
});
