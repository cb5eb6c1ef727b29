import { tilesFor, wayBack } from './tracking-tiles';

it.each([
  [{ usertype: '1', catty_id: 4, cate_id: '7' }, [1, 2]],
  [{ usertype: 1, catty_id: 3, cate_id: 1 }, [4, 5]],
  [{ usertype: 1, catty_id: '5', cate_id: '' }, [1, 2, 4, 5]],
  [{ usertype: 8, catty_id: 5, cate_id: 1 }, [3]],
  [{ usertype: '14', catty_id: 5, cate_id: 1 }, [3]],
  [{ usertype: 27, catty_id: 5, cate_id: 1 }, []],
])('The tiles of %j', (login, types) => {
  expect(tilesFor(login).map(({ type }) => type)).toEqual(types);
});

it.each([
  [{ usertype: 14, class_id: '5', sec: 'B' }, '/tabs/schemes-tracking', { back: '5', cls: '5', sec: 'B' }],
  [{ usertype: 8, class_id: '6', sec: 'A', teachHm: '1' }, '/tabs/hm-teachertracking', { cls: '6', sec: 'A' }],
  [{ usertype: 8, hmTeach: '1' }, '/tabs/hm-teachertracking', undefined],
  [{ usertype: 8 }, '/tabs/schemes-tracking', undefined],
  [{ usertype: 1 }, '/tabs/schemes-tracking', undefined],
])('The way back for %j', (login, path, query) => {
  expect(wayBack(login)).toEqual(query ? { path, query } : { path });
});
