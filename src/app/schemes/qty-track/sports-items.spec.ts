import { isFilled, judgeDefective, judgeReceived, problemOf, sportsItems, sportsRecord } from './sports-items';

const item = { place: 0, itemName: 'Ball', received: true, recQty: '4', defecQty: '1', indexId: 1, quantity: 6 };

it('Saved answers are found by name', () => {
  const assigned = [{ equip_list: 'Ball', indexId: 1, quantity: '6' }, { equip_list: '' }, { equip_list: 'Rope' }];
  const saved = [{ itemName: 'Rope' }, { itemName: 'Ball', stockRecYn: '1', recQty: 5, defecQty: 0, indexId: 70 }];
  expect(sportsItems(assigned, saved)).toMatchObject([
    { itemName: 'Ball', received: true, recQty: '5', indexId: 70, quantity: 6 },
    { itemName: 'Rope', received: false, recQty: '0' },
  ]);
});

it('Items of one name are told apart by their id', () => {
  const assigned = [1, 2, 3].map((indexId) => ({ equip_list: 'Ball', indexId }));
  const ball = (indexId: number, recQty: number) => ({ itemName: 'Ball', indexId, recQty });
  const opened = sportsItems(assigned, [ball(3, 30), ball(70, 10)]);
  expect(opened.map(({ recQty }) => recQty)).toEqual(['10', '0', '30']);
});

it.each([
  [judgeReceived, { recQty: '7' }, { recQty: '' }],
  [judgeReceived, { recQty: '0' }, { defecQty: '' }],
  [judgeReceived, { recQty: '6' }, undefined],
  [judgeReceived, { recQty: '1,5' }, undefined], // its field says that it takes digits only
  [judgeDefective, { recQty: '' }, { defecQty: '' }],
  [judgeDefective, { defecQty: '5' }, { defecQty: '' }],
  [judgeDefective, { defecQty: '4' }, undefined],
])('%o after %j', (judge, changes, emptied) => {
  expect(judge({ ...item, ...changes })?.changes).toEqual(emptied);
});

it('An item is sent as received or not, with what is still to come', () => {
  expect(problemOf('0', 1)).toBe('minimum enter 1');
  expect(isFilled({ ...item, recQty: '' })).toBe(false);
  expect(isFilled({ ...item, received: false, recQty: '0' })).toBe(true);
  expect(sportsRecord(item, 5)).toMatchObject({ stockRecYn: 1, toBeDeliv: 2, SchlId: 5 });
  expect(sportsRecord({ ...item, received: false, recQty: '0' }, 5)).toMatchObject({ stockRecYn: 2, toBeDeliv: 6 });
});
