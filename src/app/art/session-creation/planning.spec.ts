import {
  artClassTeachers,
  choicesIn,
  groupsInBatch,
  latestGroups,
  newGroups,
  ownArePlaced,
  postsIn,
  savedGroups,
  seenPosts,
  withChoice,
  withFacilitator,
} from './batch-groups';
import { batchesFor } from './batches';

it.each([
  [0, 0, [0, 0, 0]],
  [1, 1, [1, 0, 0]],
  [81, 1, [3, 0, 0]],
  [200, 1, [5, 0, 0]],
  [201, 2, [5, 1, 0]],
  [450, 3, [5, 5, 2]],
  [3500, 15, [5, 5, 5]],
])('%i pupils make %i batches, with %j groups', (pupils, batches, groups) => {
  expect(batchesFor(pupils)).toBe(batches);
  expect([1, 2, 3].map((batch) => groupsInBatch(pupils, batch))).toEqual(groups);
});

it('goes by the first class of a teacher', () => {
  const staff = ['6-A', '10-A,7-B', '9-B,10-A', 0, '', '1-A'].map((taught) => ({ class: taught }));
  expect(artClassTeachers(staff).map((row) => row['class'])).toEqual(['6-A', '9-B,10-A']);
});

it('takes ids from the server, and leaves there what was not chosen here', () => {
  const groups = newGroups(2, 1, 4101).map((group) => withFacilitator(group, 1003));
  const stored = [{ IndxId: 77, GroupName: 'Group 2', ARPid: 7001, ArpAnchor: '1004', ArpArtFacilitator: '1003' }];
  const latest = latestGroups(groups, stored);
  expect(latest.map((group, index) => withChoice(group, index, { ArpAnchor: 1009 }))).toMatchObject([
    { IndxId: '', GroupName: 'Group 1', ArpAnchor: 1009, teacher_id: 1009, ARPid: '' },
    { IndxId: 77, GroupName: 'Group 2', ArpAnchor: 1009, teacher_id: 1009, ARPid: 7001 },
  ]);
});

it('keeps the choices that another phone has not overtaken', () => {
  const groups = newGroups(2, 1, 4101);
  const choices = [{ ArpAnchor: 1009 }, { ArpAnchor: 1010, ARPid: 7001 }];
  const seen = seenPosts();
  seen.show(postsIn(groups));
  const stored = latestGroups(groups, [{ IndxId: 77, GroupName: 'Group 2', ArpAnchor: 1004 }]);
  const { rows, isOvertaken } = seen.beside(postsIn(stored), postsIn(groups, choices));
  expect(isOvertaken).toBe(true);
  expect(choicesIn(rows)).toEqual([{ ArpAnchor: 1009 }, { ARPid: 7001 }]);
});

it("gives a saved group without a facilitator the school's", () => {
  const stored = [{ IndxId: 5, GroupName: 'Group 1', ArpAnchor: 1003, ArpArtFacilitator: null }];
  const [group] = savedGroups(stored).map((row) => withFacilitator(row, 1009));
  expect(latestGroups([group], stored)).toMatchObject([{ IndxId: 5, ArpArtFacilitator: 1009 }]);
});

it('keeps apart two saved groups of one name', () => {
  const stored = [5, 6].map((IndxId) => ({ IndxId, GroupName: 'Group 1', ArpAnchor: 1003, ArpArtFacilitator: 1003 }));
  expect(latestGroups(savedGroups(stored), stored)).toMatchObject([{ IndxId: 5 }, { IndxId: 6 }]);
});

it('opens the list of others once the own art teachers have groups', () => {
  const own = [{ teacher_id: 1017 }];
  expect(ownArePlaced(own, [])).toBe(false);
  expect(ownArePlaced(own, [{ ARPid: '1017' }])).toBe(true);
  expect(ownArePlaced([], [])).toBe(true);
});
